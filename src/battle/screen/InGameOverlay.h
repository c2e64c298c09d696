#pragma once

#include <cstdint>
#include <string>

#include "battle/stage/InGameCardImageLoadData.h"
#include "engine/base/Callback.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "records/enums/BattleOffers.h"

class InGameCard;
class InGameCharacterObject;

// What lies over the whole battle: cut-ins, telops and covers.
class InGameOverlay : public engine::Component {
 public:
  void SetVisibleWaiting(bool /*isVisible*/) {}
  void PlayGetOrderTpFx(int32_t /*gen_id*/) {}
  void PlayAssistCutin(InGameCardImageLoadData /*image*/, int32_t /*skillid*/) {}
  void PlayAssistCutin(InGameCardImageLoadData /*image*/, const std::string& /*name*/) {}
  bool IsPlayingAssistCutin() const { return false; }
  void PlayPassiveSkillCutin(const std::string& /*name*/, bool /*isFestival*/, InGameCardImageLoadData /*image*/,
                             InGameCardImageLoadData /*subImage*/, bool /*isEnemy*/) {}
  void PushMultiLogCutin(const std::string& /*name*/, InGameCardImageLoadData /*image*/,
                         InGameCardImageLoadData /*assistImage*/, bool /*isTension*/, bool /*isFestival*/) {}
  engine::Task<> DoPlayOfferCutin(BattleOfferMissionRarity /*rarity*/) { return {}; }
  void PlayTriggerScreenFx(bool /*isEnabled*/) {}
  void SetupCEOCutin(const std::vector<InGameCharacterObject*>& /*characters*/) {}
  void PlayCEOCutin() {}
  bool IsPlayingCEOCutin() const { return false; }
  void EndCEOCutin() {}

  // The result of the battle.
  void PlayResult(const engine::Callback<void()>& onFinish) { onFinish(); }

  COMPONENT(InGameOverlay, Component)
};
