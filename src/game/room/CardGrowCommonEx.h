#pragma once

#include <cstdint>

// How the office-work skill of an assist card grows with its broken limits. Its rank is 0 until it is unlocked.
namespace CardGrowCommonEx {

int32_t GetOfficeWorkSkillRank(int32_t limit_break);
int32_t GetOfficeWorkSkillMaxRank();
// How many limits must be broken for it; -1 when that is never enough.
int32_t GetOfficeWorkSkillUnlockLimitBreakCount();
// And for the next rank.
int32_t GetOfficeWorkSkillRankUpNextLimitBreakCount(int32_t limitBreakCount);

} // namespace CardGrowCommonEx
