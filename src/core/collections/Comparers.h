/*
 * Provides three-way comparers, and one ready instance of each for the common number types and for
 * text. Reverse is built on Forward, so a change to the order of a type reaches both directions.
 */
#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <string_view>

#include "engine/text/Collator.h"

namespace Kavik::Collections::Comparers {

// Below, at or above 0 as the first number is smaller, equal or larger; what is no number comes first.
template <class T>
struct Forward {
  constexpr int operator()(const T& a, const T& b) const {
    if constexpr (std::floating_point<T>) {
      // NaN is neither smaller nor larger than a number, so the comparison below would call it
      // equal to all of them and spoil a sort. Here NaN against 1 gives 0 - 1 = -1, and two NaNs
      // give 0.
      if (std::isnan(a) || std::isnan(b)) return std::isnan(b) - std::isnan(a);
    }
    // A plain a - b could overflow or wrap around.
    return (a > b) - (a < b);
  }
};

// Texts in the order of the language.
template <>
struct Forward<std::string_view> {
  int operator()(std::string_view a, std::string_view b) const { return engine::Collator::Japanese().Compare(a, b); }
};

template <class T>
struct Reverse {
  // Swaps the arguments instead of negating the result; NaN therefore comes last.
  constexpr int operator()(const T& a, const T& b) const { return Forward<T>()(b, a); }
};

inline constexpr Forward<int8_t> sbyteForward;
inline constexpr Reverse<int8_t> sbyteReverse;
inline constexpr Forward<uint8_t> byteForward;
inline constexpr Reverse<uint8_t> byteReverse;
inline constexpr Forward<int16_t> shortForward;
inline constexpr Reverse<int16_t> shortReverse;
inline constexpr Forward<uint16_t> ushortForward;
inline constexpr Reverse<uint16_t> ushortReverse;
inline constexpr Forward<int32_t> intForward;
inline constexpr Reverse<int32_t> intReverse;
inline constexpr Forward<uint32_t> uintForward;
inline constexpr Reverse<uint32_t> uintReverse;
inline constexpr Forward<float> floatForward;
inline constexpr Reverse<float> floatReverse;
inline constexpr Forward<double> doubleForward;
inline constexpr Reverse<double> doubleReverse;
inline constexpr Forward<std::string_view> stringForward;
inline constexpr Reverse<std::string_view> stringReverse;

} // namespace Kavik::Collections::Comparers
