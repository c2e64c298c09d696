#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Numbers as people read them. Nothing comes back for a pattern that is none.
//
//   (empty)     as short as possible          1234.5
//   N0, N2      groups of three, places       1,234.50
//   F1          places                        1234.5
//   P1          per cent, places              0.125 gives 12.5%
//   D, D3       whole numbers, least digits   007
//   X, X2       whole numbers in hexadecimal  0F, in lower case with x
//   0.00  #,0   0 is a digit, # one that is left out when it says nothing, "," groups, "%" is per cent;
//               all else stands for itself
//   0 h;;now    what 0 reads as stands behind two semicolons
//
// Rounds halves away from zero, on the decimal digits.
std::optional<std::string> FormatNumber(int64_t number, std::string_view pattern);
std::optional<std::string> FormatNumber(uint64_t number, std::string_view pattern);
std::optional<std::string> FormatNumber(float number, std::string_view pattern);
std::optional<std::string> FormatNumber(double number, std::string_view pattern);

template <std::integral Whole>
std::optional<std::string> FormatNumber(Whole number, std::string_view pattern) {
  if constexpr (std::unsigned_integral<Whole>) {
    return FormatNumber(static_cast<uint64_t>(number), pattern);
  } else {
    return FormatNumber(static_cast<int64_t>(number), pattern);
  }
}

} // namespace engine
