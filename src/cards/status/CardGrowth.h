#pragma once

#include <cstdint>
#include <vector>

namespace proto {
struct UserAssistCardInfo;
struct UserBattleCardInfo;
} // namespace proto

// How far a card has grown: what the records of battle and assist cards have in common. Both turn into it by
// themselves.
struct CardGrowth {
  int32_t cardId = 0;
  int64_t uniqueId = 0;
  int32_t level = 0;
  int32_t exp = 0;
  int32_t powerLv = 0;
  int8_t limitBreak = 0;
  int32_t limitBreakBuyTotal = 0;
  int32_t skillRank1 = 0;
  int8_t openRuneSlot = 0; // assist cards have none
  std::vector<int32_t> uniqueSkillTags;

  CardGrowth() = default;
  CardGrowth(const proto::UserBattleCardInfo& record);
  CardGrowth(const proto::UserAssistCardInfo& record);
};
