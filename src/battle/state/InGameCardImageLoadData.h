#pragma once

#include <cstdint>

// Which picture of a card to load.
struct InGameCardImageLoadData {
  int32_t imageid = 0; // 0 for none
  bool isLimitBreakMax = false;

  constexpr InGameCardImageLoadData() = default;
  // The lowest rarity has no picture of its own for a card that has broken all its limits.
  constexpr InGameCardImageLoadData(int32_t imageid, int32_t rarity, bool isLimitBreakMax)
      : imageid(imageid), isLimitBreakMax(isLimitBreakMax && rarity > 1) {}

  constexpr bool isValid() const { return imageid != 0; }
  constexpr bool operator==(const InGameCardImageLoadData&) const = default;
};
