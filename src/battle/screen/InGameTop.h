#pragma once

#include <string>

#include "battle/screen/InGameActiveCharacter.h"
#include "battle/screen/InGameHeader.h"
#include "battle/screen/InGameMultiDeck.h"
#include "battle/screen/InGameOffers.h"
#include "battle/screen/InGameOverlay.h"
#include "battle/screen/InGameTargetSelect.h"
#include "battle/screen/InGameTemplates.h"
#include "battle/screen/InGameTimeline.h"

class InGameCard;
class InGameManager;
class InGamePartyStatus;
class InGameTargetMarker;
class InGameTimelineIcon;

// The page of a battle. Any of its parts may be missing. When it has started it tells the server that the battle may
// begin.
class InGameTop : public engine::Component {
 public:
  engine::Ref<InGameManager> manager;
  engine::Ref<InGameActiveCharacter> cmp_ActiveCharacter;
  engine::Ref<InGameTargetSelect> cmp_TargetSelect;
  engine::Ref<InGameHeader> cmp_Header;
  engine::Ref<InGameTimeline> cmp_Timeline;
  engine::Ref<InGameOffers> cmp_Offers;
  engine::Ref<InGameOffers> cmp_OffersRival;
  engine::Ref<InGameMultiDeck> cmp_MultiDeck;
  engine::Ref<InGameOverlay> cmp_Overlay;
  std::unique_ptr<InGameTemplates> templates;
  bool isPageStarted = false;
  int updateSpeed = 0; // the step of the speed that the player chose

  bool isPlayingMajorDirection() const { return playingMajorDirectionNum_ > 0; }
  engine::Task<> DoBattleStartDirection() { return {}; }
  engine::Task<> DoPlayNextWaveDirection();

  void OnEndGame();
  void OnFinishDefence() {}
  void OnSelectTimerOverCount() {}
  void OnSelectActiveCard(InGameCard& /*card*/) {}
  void OnSelectActiveCard2(InGameCard& /*card*/) {}
  void SetUIGroupVisible(bool /*isVisible*/) {}
  void SetVisibleCardsMyside(bool /*isVisible*/) {}
  void SetupPartyStatusActive() {}
  void ResetDefaultCharaPosition() {}
  void CreateEffect(const std::string& /*name*/) {} // in front of the page

  // Null when the page has no place or no template for it.
  InGamePartyStatus* CreatePartyStatus(InGameCard& /*card*/) { return nullptr; }
  InGameTimelineIcon* CreateTimelineIcon(InGameCard& /*card*/) { return nullptr; }
  InGameTargetMarker* CreateTargetMarker(InGameCard& /*card*/) { return nullptr; }

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT(InGameTop, Component)

 private:
  int playingMajorDirectionNum_ = 0;
};
