#pragma once

#include <cstdint>

#include "battle/state/InGameCard.h"
#include "engine/tasks/Task.h"
#include "records/enums/BattleCards.h"

// Shows on stage and screen what a card does and what happens to it. The functions that begin with Do are directions:
// tasks of the battle. Those for a skill and for guts hold back all later messages meanwhile.
//
// InGameCardDirections.cpp shows hits and conditions, InGameSkillDirections.cpp skills.
namespace InGameCardDirections {

using ActionSkill = InGameCard::ActionSkill;

struct Defence {
  int32_t dmg = 0;
  bool is_critical = false;
  bool is_add_damage = false;
  ElementResult element_result{};
  bool is_contains_other = false; // another hit follows in this action; it shows the rest
  bool is_break = false;
  bool is_damage_zero = false;
  int32_t atker_objid = 0; // 0 without an attacker
};

// The card whose model shows it; without one the card itself, which then has none either.
InGameCard& ActorOf(InGameCard& card);
// Without a model all is over at once.
bool IsEndDirection(const InGameCard& card);
bool IsEndAction(const InGameCard& card);
bool isBusyDirection(const InGameCard& card);

void OnRecvActionHeal(InGameCard& card, int32_t heal);
void OnRecvActionDamageBreakGauge(InGameCard& card);
void OnRecvActionDefence(InGameCard& card, const Defence& defence);
void OnRecvActionConditionDotDefence(InGameCard& card, int32_t dmg, BattleConditionType condition, int32_t func_id,
                                     bool is_contains_other);

engine::Task<> DoOnRecvActionSkill(InGameCard& card, ActionSkill skill);
engine::Task<> DoOnRecvActionTeammateSpecial(InGameCard& card, ActionSkill skill);
engine::Task<> DoOnRecvActionCEO(InGameCard& card, int32_t skill_rank);
engine::Task<> DoOnRecvActionGuts(InGameCard& card);
engine::Task<> DoActionParamDirection(InGameCard& card, BattleParamType type, int32_t value, int32_t func_id);
engine::Task<> DoOnRecvActionCondition(InGameCard& card, BattleConditionType type, int32_t func_id);
engine::Task<> DoOnRecvActionConditionErase(InGameCard& card, BattleConditionType type);
engine::Task<> DoOnRecvActionConditionAllErase(InGameCard& card);

} // namespace InGameCardDirections
