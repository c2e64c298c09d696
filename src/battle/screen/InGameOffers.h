#pragma once

#include <cstdint>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "net/action/messages/CommonMsgPackGen.h"

class InGameBattleOffer;

// The offer of a side: its gauge and its missions.
class InGameOffers : public engine::Component {
 public:
  bool isHidden = true;

  void Clear() {}
  void UpdateCeoGauge() {}
  void UpdateSummary() {}
  void UpdateMission(int32_t /*gen_id*/) {}
  void SetupStart(InGameBattleOffer& /*offer*/) {}
  engine::Task<> DoPlayStart() { return {}; }
  engine::Task<> DoPlayStartMission(CommonMsgPackGen::BattleOfferMissionInfo /*mission*/) { return {}; }
  engine::Task<> DoPlayEndMission(int32_t /*gen_id*/) { return {}; }

  COMPONENT(InGameOffers, Component)
};
