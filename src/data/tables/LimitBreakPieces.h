#pragma once

#include <cstdint>

#include "data/tables/CardGrowTables.h"

namespace proto {
struct ServerConstInfo;
}

// The pieces that break a card's limits: how many it needs, and what the shop takes for them. Client and servers reckon
// alike.
namespace LimitBreakPieces {

constexpr int32_t LastLimit = 6; // a card that has reached it needs no more

// From the limit that it has reached, 1 at first, up to the last one.
int32_t Needed(const CardLimitBreakCostContainer& costs, Rarity rarity, int32_t limitBreak);

// The price of a piece rises with how many were bought for the same card.
struct PriceStep {
  int32_t price = 0;
  int32_t left = 0; // so many more cost the same
};
PriceStep PriceAfter(const proto::ServerConstInfo& constants, int32_t bought);

} // namespace LimitBreakPieces
