/*
 * Small types that the battle code shares. Cond is the one with behaviour: it packs either of two
 * enums into a number and a tag, so that code can handle both kinds alike and ask for the kind
 * when it matters.
 */
#pragma once

#include <cstdint>

#include "records/enums/Battle.h"
#include "records/enums/BattleEffects.h"
#include "records/enums/BattleViews.h"

// What a battle object is. Its id begins with it: see InGameLogic::ObjectIdToType.
enum class ObjectType : int32_t { Object, Player, Card, AssistCard };

namespace InGame {

enum class RuleType : int32_t { Turn, RealTime };
enum class RelativeSide : int32_t { None, Myside, Opponent };
enum class BossIndex : int32_t { None, Boss };
enum class ReplayType : int32_t { None, Normal, DebugBattleSimulator };
enum class LimitActionType : int32_t { None, All, Ally, Enemy, EnemyBoss };
enum class SkillSelectState : int32_t { None, Predict, CanSelect };
// The last entry counts those before it, here 2, so new ones belong in front of it.
enum class Direction : int32_t { None, InstantPacket, sizeof_Direction };

using ::PlayerCharaViewType;

enum class CondType : int32_t { Invalid, Condition, Param };

// A condition or a changed parameter, whichever shows on a character.
struct Cond {
  CondType type{};
  int32_t val = 0;

  constexpr Cond() = default;
  // This constructor and the next are implicit, so either enum can be passed where a Cond is
  // expected, and the tag is set to fit.
  constexpr Cond(BattleConditionType condition) : type(CondType::Condition), val(int32_t(condition)) {}
  constexpr Cond(BattleParamType param) : type(CondType::Param), val(int32_t(param)) {}

  // Neither getter looks at the tag: ask isCondition or isParam first, or a parameter's number is
  // read as a condition.
  constexpr BattleConditionType condition() const { return BattleConditionType(val); }
  constexpr BattleParamType param() const { return BattleParamType(val); }
  constexpr bool isValid() const { return type != CondType::Invalid; }
  constexpr bool isCondition() const { return type == CondType::Condition; }
  constexpr bool isParam() const { return type == CondType::Param; }
  // A default Cond also has val 0 but is Invalid, so it is not None.
  constexpr bool isNone() const { return isValid() && val == 0; }
};

} // namespace InGame
