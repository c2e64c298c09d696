#pragma once

#include <charconv>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/text/Strings.h"

namespace engine {

// Numbers as data, the same in every country: "." is the decimal point, nothing groups the digits.

// Without the blanks and the plus sign that a number may have around it.
std::string_view TrimNumber(std::string_view text);

// Nothing when the text is not wholly a number or does not fit the type.
template <std::integral Whole = int32_t>
std::optional<Whole> ParseInt(std::string_view text) {
  text = TrimNumber(text);
  Whole number;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

// Takes an exponent too. Nothing for infinity and NaN.
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// The shortest text that reads back as the same number; very large and very small ones with an exponent.
std::string ToText(float number);
std::string ToText(double number);
std::string ToText(std::integral auto number) {
  return std::to_string(number);
}

} // namespace engine
