#pragma once

#include <string>
#include <vector>

#include "Fighter.h"
#include "data/tables/RowTables.h"
#include "net/action/messages/CommonMsgPackGen.h"

namespace servers {

// What players see of a change in battle.
struct ChangeKind {
  int32_t key = 0; // of its icon, and in messages
  BattleParamType param{};
  BattleConditionType condition{};
  std::string name;
  std::string description;
  DESCRIBE(ChangeKind, key, param, condition, name, description)

  static constexpr int32_t FirstBadKey = 4000;
  bool IsBad() const { return key >= FirstBadKey; }
  bool Is(const Fighter::Change& change) const {
    if (param != change.param || condition != change.condition) return false;
    return param == BattleParamType::None || IsBad() == (change.value < 0);
  }
};
using ChangeKindContainer = IntKeyContainerBase<ChangeKind>;

// As clients are told before the battle.
std::vector<CommonMsgPackGen::SkillCustomFuncCsvInfo> Introduce(const std::vector<ChangeKind>& kinds);

} // namespace servers
