/*
 * Converts between decimal text and Fp with whole-number arithmetic alone, so no float rounding
 * enters. Both directions treat the whole part and the fraction separately and the sign on its
 * own.
 */
#include "core/math/FpUtility.h"

#include <algorithm>

namespace FpUtility {

namespace {

// One step of Fp is a decimal fraction of 14 digits: 10^14 / 2^14 units of its last one.
constexpr int StepDigits = Fp::IntBit;
// Equal to 5^14: a half, raw 8192, gives 50000000000000, which is 14 digits.
constexpr std::int64_t StepUnits = 6103515625;

} // namespace

Fp ToFp(const VariousCodeReader& reader, int index, int length) {
  const int total = reader.length();
  if (index < 0 || index >= total) return Fp::Zero;
  // Limiting the length first keeps index + length from overflowing.
  const int end = length > 0 ? index + std::min(length, total - index) : total;

  const auto readDigit = [&](int& digit) {
    if (index >= end) return false;
    digit = reader.GetByte(index) - '0';
    if (digit < 0 || digit > 9) return false;
    ++index;
    return true;
  };

  const bool isNegative = reader.GetByte(index) == '-';
  if (isNegative) ++index;

  int digit = 0;
  std::int64_t whole = 0;
  while (readDigit(digit)) whole = whole * 10 + digit;

  std::int64_t fraction = 0;
  std::int64_t divisor = 1;
  if (index < end && reader.GetByte(index) == '.') {
    ++index;
    // Every step ends within 14 digits, so later ones cannot change the truncated result.
    for (int i = 0; i < StepDigits && readDigit(digit); ++i) {
      fraction = fraction * 10 + digit;
      divisor *= 10;
    }
  }
  // For "0.75" this is (75 << 14) / 100 = 12288 steps. Fourteen digits shifted by 14 bits still
  // fit into 64.
  const Fp value = Fp::FromInt(whole) + Fp::FromRaw((fraction << Fp::IntBit) / divisor);
  return isNegative ? -value : value;
}

Fp ToFp(std::string_view text, int index, int length, int key) {
  return ToFp(VariousCodeReader(text, key), index, length);
}

std::string ToString(std::int64_t raw) {
  if ((raw & Fp::DecMask) == 0) return std::to_string(raw >> Fp::IntBit);

  // Shifting a negative raw value would round down and turn -1.5 into -2 and a fraction.
  const std::int64_t magnitude = raw < 0 ? -raw : raw;
  std::string fraction = std::to_string((magnitude & Fp::DecMask) * StepUnits);
  // One step gives only ten digits, 6103515625, and needs four zeros in front.
  fraction.insert(0, StepDigits - fraction.size(), '0');
  fraction.erase(fraction.find_last_not_of('0') + 1);
  return (raw < 0 ? "-" : "") + std::to_string(magnitude >> Fp::IntBit) + "." + fraction;
}

} // namespace FpUtility
