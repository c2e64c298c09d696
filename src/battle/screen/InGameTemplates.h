#pragma once

#include <cstdint>
#include <string>

#include "engine/tasks/Task.h"
#include "records/enums/BattleCards.h"
#include "records/enums/BattleEffects.h"

class InGameCard;

// The numbers and texts that fly up from the cards.
class InGameTemplates {
 public:
  enum class StateType { Normal, Buff, Debuff, Heal };

  void PopDamageNum(InGameCard& /*card*/, int32_t /*value*/, bool /*isCritical*/, ElementResult /*result*/,
                    int32_t /*number*/) {}
  void PopHealNum(InGameCard& /*card*/, int32_t /*heal*/, bool /*isCritical*/, int32_t /*number*/) {}
  void PopDamageZero(InGameCard& /*card*/, BattleConditionType /*condition*/, int32_t /*number*/) {}
  engine::Task<> DoPlayState(InGameCard* /*card*/, std::string /*text*/, StateType /*type*/) {
    return {};
  } // above the card, until it has gone
};
