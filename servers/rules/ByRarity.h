#pragma once

#include <array>
#include <cstdint>

#include "records/enums/Rewards.h"

namespace servers {

// One of the server's constants that end in _n, _r, _sr, _ssr and _ur, given in this order. 0 without a rarity.
constexpr int32_t ByRarity(Rarity rarity, const std::array<int32_t, 5>& constants) {
  const size_t place = size_t(rarity) - size_t(Rarity::N);
  return place < constants.size() ? constants[place] : 0;
}

} // namespace servers
