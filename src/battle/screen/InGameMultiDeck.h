#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameCard;
class InGameManager;
class InGamePlayer;
class InGamePredictSkill;
class InGameStampBalloonTarget;

// The others of the own side, in battles of several players. It opens and closes.
class InGameMultiDeck : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Anim; // has the motions "Open" and "Close"
  engine::Ref<engine::SceneObject> go_Player01;
  engine::Ref<engine::SceneObject> go_Icons01; // its children are the places for the cards
  engine::Ref<TextEx> txt_Name01;
  engine::Ref<InGameStampBalloonTarget> cmp_StampBalloonTarget01;
  engine::Ref<InGamePredictSkill> cmp_PredictSkill01;
  engine::Ref<engine::SceneObject> go_Player02;
  engine::Ref<engine::SceneObject> go_Icons02;
  engine::Ref<TextEx> txt_Name02;
  engine::Ref<InGameStampBalloonTarget> cmp_StampBalloonTarget02;
  engine::Ref<InGamePredictSkill> cmp_PredictSkill02;
  engine::Ref<InGameStampBalloonTarget> cmp_StampBalloonTarget00; // of the own player, while the panel is closed

  void Initialize(InGameManager& battle);
  void OnInitializeAfter();
  void SetupPlayer(InGamePlayer& player);
  // The places for a teammate's cards.
  std::vector<engine::Ref<engine::SceneObject>> GetPartyStatus(int32_t teammateNumber) const;
  void OnUpdatePredictSkill(InGameCard& card, int32_t iconid);
  bool OnEvent(PageEvent& ev); // true when it was for the panel

  COMPONENT_CLASS(InGameMultiDeck, Component)

 private:
  struct Slot {
    engine::Ref<engine::SceneObject> player;
    engine::Ref<engine::SceneObject> icons;
    engine::Ref<TextEx> name;
    engine::Ref<InGamePredictSkill> predictSkill;
  };
  Slot SlotOf(int32_t teammateNumber) const;

  engine::Ref<InGameManager> manager_;
  bool isClosed_ = true;
};
