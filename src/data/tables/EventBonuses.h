#pragma once

#include <cstdint>

#include "records/data/EventTops.h"

// Events name cards that earn more in them. Client and servers find out alike what a card gives.
namespace EventBonuses {

using Steps = std::vector<cache::EventRewardBonusCache>; // one for each limit break

// A card has one bonus: that of its character, where there is one. Null for none.
const Steps* Of(const cache::EventBonusCache& event, int32_t cardid, int32_t charaid);
const cache::EventRewardBonusCache* At(const Steps& steps, int32_t limitBreak); // null for none

} // namespace EventBonuses
