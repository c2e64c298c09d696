#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

// What the screen shows of a card: its gauges, conditions and the skill that it will use.
class InGamePartyStatus : public engine::Component {
 public:
  bool selected = false; // as the target of a skill

  void OnChangedActive(bool /*isActive*/) {}
  void UpdateHp() {}
  void UpdateSp() {}
  void UpdateBreak() {}
  void PlayBreakDownStart() {}
  void PlayBreakDownRecovery() {}
  void UpdateStatusIcons() {}
  void UpdateSubName() {}
  void UpdateTotalDamage(int64_t /*total*/) {}
  void OnDeadPre() {}
  void OnDead() {}
  void OnChangePredictSkill(int32_t /*iconid*/) {}

  COMPONENT(InGamePartyStatus, Component)
};
