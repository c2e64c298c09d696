#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "battle/state/InGameCardImageLoadData.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "records/enums/BattleOffers.h"
#include "stage/effect/EffectCtrl.h"
#include "ui/navigation/PageEvent.h"
#include "ui/root/CanvasItem.h"

class InGameAssistCutin;
class InGameCEOCutin;
class InGameConfigs;
class InGameFade;
class InGameGetOrderTpFx;
class InGameManager;
class InGameMultiLogCutin;
class InGameOfferCutin;
class InGamePassiveSkillCutin;
class InGameResultCutin;
class InGameStampBalloonTarget;
class InGameTelop;
class InGameTextLogBreak;
class InGameTriggerScreenFx;
class InGameWave;
class StampBalloonPool;

// What lies over the whole battle: cut-ins, telops and covers, the buttons for speed and auto play, the stamps of the
// players. It stands on a canvas of its own in front of the page, which gets the events of its buttons.
class InGameOverlay : public engine::Component, public PageEvent::IReceiver {
 public:
  engine::Ref<InGameConfigs> cmp_Configs;
  engine::Ref<InGameAssistCutin> cmp_AssistCutin;
  engine::Ref<engine::SceneObject> go_PassiveSkillCutin;
  std::vector<engine::Ref<InGamePassiveSkillCutin>> cmp_PassiveSkillCutin; // of the own side, and of the other
  engine::Ref<InGameTelop> cmp_BattleStart;
  engine::Ref<InGameWave> cmp_Wave;
  engine::Ref<InGameMultiLogCutin> cmp_MultiLogCutin;
  engine::Ref<InGameTextLogBreak> cmp_BossBreak;
  engine::Ref<InGameResultCutin> cmp_ResultCutin;
  engine::Ref<InGameTelop> cmp_Caution;
  engine::Ref<InGameOfferCutin> cmp_OfferCutin;
  engine::Ref<InGameFade> cmp_Fade;
  engine::Ref<engine::SceneObject> go_ReplayOverlay;
  engine::Ref<InGameTriggerScreenFx> cmp_TriggerScreenFx;
  engine::Ref<InGameGetOrderTpFx> cmp_GetOrderTpFx;
  engine::Ref<engine::SceneObject> go_ResultCutinLoopDummy; // where the result stands while its page is open
  engine::Ref<engine::SceneObject> go_Waiting;
  engine::Vector2 stampBalloonPoolMove{0, 0};

  void SetParentCanvasItem(const CanvasItem& canvas);
  bool Initialize(InGameManager& battle); // false when the speed buttons don't fit the settings
  void OnInitializeAfter();
  void OnFinalize();

  engine::Task<> DoFade(bool isFadeOut);
  engine::Task<> DoPlayWave(int32_t now, int32_t max);
  void PlayBossBreak(bool isBreak);
  void SetVisibleWaiting(bool isVisible); // that others are waited for
  void SetEnabledReplay(bool isEnabled);
  void PlayGetOrderTpFx(int32_t gen_id);
  void PlayAssistCutin(InGameCardImageLoadData image, int32_t skillid);
  void PlayAssistCutin(InGameCardImageLoadData image, const std::string& name);
  bool IsPlayingAssistCutin() const;
  void PlayPassiveSkillCutin(const std::string& name, bool isFestival, InGameCardImageLoadData image,
                             InGameCardImageLoadData subImage, bool isEnemy);
  void PushMultiLogCutin(const std::string& name, InGameCardImageLoadData image, InGameCardImageLoadData assistImage,
                         bool isTension, bool isFestival);
  engine::Task<> DoPlayOfferCutin(BattleOfferMissionRarity rarity);
  void PlayTriggerScreenFx(bool isEnabled);
  // Null where the page has no template for it.
  InGameCEOCutin* ceoCutin() const { return ceoCutin_.Get(); }
  // Below the parent, or the overlay itself; null for an effect that isn't loaded.
  engine::Ref<EffectCtrl> PlayScreenFx(const std::string& name, engine::SceneObject* parent, int32_t sortingOffset);

  // The result of the battle. The callback runs when nothing is open any more that would be in the way of a page.
  void PlayResult(const engine::Callback<void()>& onFinish);
  void PlayResultDirectOnly(const engine::Callback<void()>& onFinish); // on the page of results; it stays

  bool OnEventStamp(PageEvent& ev); // true when it was a stamp
  void OnUpdateStampBalloon(const InGameStampBalloonTarget& target);
  void SetStampBalloonCanvasSortingOrder(int32_t sortingOrder);

  void OnReceive(PageEvent& ev) override;
  void OnLateFrame() override;

  COMPONENT_CLASS(InGameOverlay, Component)

 private:
  // The balloons of one player. They stand at the most important of the places that are seen for them.
  struct StampBalloonInfo {
    engine::Ref<StampBalloonPool> pool;
    int32_t priority;
  };

  engine::Task<> DoPlayResult(engine::Callback<void()> onFinish);
  engine::Task<> DoWaitPageManager(engine::Callback<void()> onFinish);
  void CreateCEOCutin();
  void InitializeStampBalloonCanvas();
  void ResetStampBalloons();

  engine::Ref<InGameManager> manager_;
  engine::Ref<engine::Canvas> canvas_;
  engine::Ref<InGameCEOCutin> ceoCutin_;
  CanvasItem stampBalloonCanvas_;
  std::array<StampBalloonInfo, 3> stampBalloons_{}; // by InGamePlayer::GetStampViewIndex
};
