#pragma once

#include <cstdint>

namespace StatusCalculatorUtility {

// The share of a value, such as 50 of 1000.
constexpr double CalcRate(double base_value, int32_t rate, int32_t rate_max) {
  return static_cast<double>(rate) * base_value / static_cast<double>(rate_max);
}

} // namespace StatusCalculatorUtility
