#pragma once

#include <climits>
#include <concepts>
#include <cstddef>
#include <type_traits>

namespace engine {
class SceneObject;
}

namespace Kavik::Utility {

// Bit 0 becomes the highest one.
template <std::integral Int>
constexpr Int ReverseBits(Int value) {
  auto bits = static_cast<std::make_unsigned_t<Int>>(value);
  std::make_unsigned_t<Int> reversed = 0;
  for (size_t i = 0; i < sizeof(Int) * CHAR_BIT; i++, bits >>= 1) reversed = reversed << 1 | (bits & 1);
  return static_cast<Int>(reversed);
}

// Tells whether the value changed. The index wraps around at the width of the value.
template <std::integral Int>
constexpr bool SetBit(Int& value, int bitIndex, bool isOn) {
  const Int bit = static_cast<Int>(Int{1} << (bitIndex & (sizeof(Int) * CHAR_BIT - 1)));
  if (((value & bit) != 0) == isOn) return false;
  value ^= bit;
  return true;
}

// For every renderer on the root and below it, inactive ones too.
void SetSortingOrder(const engine::SceneObject& root, int sortingOrder);

} // namespace Kavik::Utility
