/*
 * Reads and writes floating-point numbers with std::from_chars and Decimal. Parsing demands that
 * the whole trimmed text is one finite number; writing handles NaN and infinity first, since
 * Decimal takes neither.
 */
#include "engine/text/Numbers.h"

#include <cmath>

#include "engine/text/Decimal.h"

namespace engine {
namespace {

template <class Float>
std::optional<Float> Parse(std::string_view text) {
  text = TrimNumber(text);
  Float number;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (end != text.data() + text.size()) return std::nullopt;
  if (error == std::errc::result_out_of_range) {
    // Too near to 0 for the type is 0; too large is an error.
    long double wide = 1;
    // As a float, 1e-50 is 0 and 1e50 is nothing. When even this type can't hold the text, wide
    // stays 1 and the error stands.
    std::from_chars(text.data(), text.data() + text.size(), wide);
    if (std::abs(wide) < 1) return static_cast<Float>(wide);
  }
  // An empty text passes the check of the end and fails here; so do inf and nan, which from_chars
  // accepts.
  if (error != std::errc() || !std::isfinite(number)) return std::nullopt;
  return number;
}

template <class Float>
std::string Write(Float number) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
  return Decimal(number).ToText();
}

} // namespace

// from_chars refuses a leading plus, so it goes: +5 is read as 5.
std::string_view TrimNumber(std::string_view text) {
  text = Trim(text);
  // A sign behind the plus stays and fails.
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  return text;
}

std::optional<float> ParseFloat(std::string_view text) {
  return Parse<float>(text);
}
std::optional<double> ParseDouble(std::string_view text) {
  return Parse<double>(text);
}

std::string ToText(float number) {
  return Write(number);
}
std::string ToText(double number) {
  return Write(number);
}

} // namespace engine
