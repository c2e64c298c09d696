/*
 * Copies the ranks of the skill from the server constants into an array indexed by broken limits,
 * which the functions then read or search. Without constants the entries are all 0, so ranks come
 * out as 0 and the searches as -1. The counts returned are totals, not how many limits are still
 * to be broken.
 */
#include "game/room/CardGrowCommonEx.h"

#include <algorithm>
#include <array>

#include "data/player/ServerConstants.h"
#include "records/player/ServerConst.h"

namespace {

constexpr int32_t MaxLimitBreak = 6;

// By the count of broken limits.
std::array<int32_t, MaxLimitBreak + 1> Ranks() {
  const auto* constants = ServerConstants();
  if (!constants) return {};
  const auto& c = *constants;
  return {c.card_office_work_skill_rank_limit_break_1, c.card_office_work_skill_rank_limit_break_1,
          c.card_office_work_skill_rank_limit_break_2, c.card_office_work_skill_rank_limit_break_3,
          c.card_office_work_skill_rank_limit_break_4, c.card_office_work_skill_rank_limit_break_5,
          c.card_office_work_skill_rank_limit_break_6};
}

} // namespace

int32_t CardGrowCommonEx::GetOfficeWorkSkillRank(int32_t limit_break) {
  // The clamp keeps a count below 0 or above 6 inside the array.
  return Ranks()[size_t(std::clamp(limit_break, 0, MaxLimitBreak))];
}

int32_t CardGrowCommonEx::GetOfficeWorkSkillMaxRank() {
  return Ranks().back();
}

int32_t CardGrowCommonEx::GetOfficeWorkSkillUnlockLimitBreakCount() {
  const auto ranks = Ranks();
  const auto found = std::find_if(ranks.begin() + 1, ranks.end(), [](int32_t rank) { return rank > 0; });
  return found != ranks.end() ? int32_t(found - ranks.begin()) : -1;
}

int32_t CardGrowCommonEx::GetOfficeWorkSkillRankUpNextLimitBreakCount(int32_t limitBreakCount) {
  if (limitBreakCount > MaxLimitBreak) return -1;
  const auto ranks = Ranks();
  // Entry 0 repeats entry 1, so the search starts at 1 or later. With ranks 0, 0, 0, 1, 1, 2, 3 a
  // count of 3 gives 5, and a count of 0 gives 3.
  const auto now = ranks.begin() + std::max(limitBreakCount, 1);
  const auto found = std::find_if(now, ranks.end(), [now](int32_t rank) { return rank > *now; });
  return found != ranks.end() ? int32_t(found - ranks.begin()) : -1;
}
