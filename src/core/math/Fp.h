#pragma once

#include <compare>
#include <cstdint>
#include <string>

#include "engine/math/Scalars.h"

// A fixed-point number: a 64-bit whole number that counts steps of 1/16384. Its arithmetic gives the same bits on every
// device; it wraps on overflow and never fails. Made from whole numbers, floats or raw steps by name, so that nobody
// mistakes one for the other; from decimal text by FpUtility::ToFp.
class Fp {
 public:
  static constexpr int IntBit = 14;
  static constexpr std::int64_t DecMask = (1 << IntBit) - 1;
  static constexpr std::int64_t IntMask = ~DecMask;

  static const Fp Zero, One, MinusOne, Half, MinusHalf;
  static const Fp MaxValue, MinValue, IntegerMaxValue, IntegerMinValue;

  constexpr Fp() = default;
  static constexpr Fp FromRaw(std::int64_t raw) { return Fp(raw); }
  static constexpr Fp FromInt(std::int64_t n) { return Fp(n << IntBit); }
  static constexpr Fp FromFloat(float v) { return FromDouble(v); }
  // Truncates toward zero; what lies out of range becomes the nearest value, NaN becomes 0.
  static constexpr Fp FromDouble(double v) { return Fp(engine::ToWhole<std::int64_t>(v * (1 << IntBit))); }

  constexpr std::int64_t GetRaw() const { return raw_; }
  static constexpr float ToFloat(Fp v) { return static_cast<float>(v.raw_) / static_cast<float>(One.raw_); }
  static constexpr double ToDouble(Fp v) { return static_cast<double>(v.raw_) / static_cast<double>(One.raw_); }
  // Both round toward minus infinity.
  constexpr int ToInt() const { return static_cast<int>(ToLong()); }
  constexpr std::int64_t ToLong() const { return raw_ >> IntBit; }
  std::string ToString() const;

  constexpr bool isZero() const { return raw_ == 0; }
  constexpr bool isNotZero() const { return raw_ != 0; }
  constexpr void Clear() { raw_ = 0; }
  constexpr int GetHashCode() const { return static_cast<int>(raw_) ^ static_cast<int>(raw_ >> 32); }

  friend constexpr auto operator<=>(Fp, Fp) = default;

  friend constexpr Fp operator+(Fp a, Fp b) { return Fp(a.raw_ + b.raw_); }
  friend constexpr Fp operator-(Fp a, Fp b) { return Fp(a.raw_ - b.raw_); }
  friend constexpr Fp operator*(Fp a, Fp b) { return Fp((a.raw_ * b.raw_) >> IntBit); }
  // Division by zero gives 0, its remainder the dividend.
  friend constexpr Fp operator/(Fp a, Fp b) {
    const std::int64_t numerator = a.raw_ << IntBit;
    if (b.raw_ == -1) return Fp(-numerator); // the processor traps where this quotient overflows
    return b.raw_ == 0 ? Fp() : Fp(numerator / b.raw_);
  }
  friend constexpr Fp operator%(Fp a, Fp b) {
    if (b.raw_ == -1) return Fp();
    return b.raw_ == 0 ? a : Fp(a.raw_ % b.raw_);
  }
  friend constexpr Fp operator|(Fp a, Fp b) { return Fp(a.raw_ | b.raw_); }
  friend constexpr Fp operator^(Fp a, Fp b) { return Fp(a.raw_ ^ b.raw_); }
  friend constexpr Fp operator&(Fp a, Fp b) { return Fp(a.raw_ & b.raw_); }
  friend constexpr Fp operator<<(Fp a, int n) { return Fp(a.raw_ << (n & 63)); }
  friend constexpr Fp operator>>(Fp a, int n) { return Fp(a.raw_ >> (n & 63)); }
  constexpr Fp operator-() const { return Fp(-raw_); }
  constexpr Fp operator~() const { return Fp(~raw_); }

  static constexpr Fp Floor(Fp v) { return Fp(v.raw_ & IntMask); }
  static constexpr Fp Ceil(Fp v) { return Fp((v.raw_ + DecMask) & IntMask); }
  // To the nearest whole number, halves away from zero.
  static constexpr Fp Round(Fp v) { return v.raw_ < 0 ? -Floor(Half - v) : Floor(v + Half); }
  // Toward zero, and away from it.
  static constexpr Fp RoundDown(Fp v) { return v.raw_ < 0 ? -Floor(-v) : Floor(v); }
  static constexpr Fp RoundUp(Fp v) { return v.raw_ < 0 ? -Ceil(-v) : Ceil(v); }
  static constexpr Fp Lerp(Fp a, Fp b, Fp t) { return a + (b - a) * t; }
  static constexpr Fp Clamp(Fp v, Fp min, Fp max) { return v < min ? min : v > max ? max : v; }
  static constexpr Fp Clamp01(Fp v) { return Clamp(v, Zero, One); }

 private:
  explicit constexpr Fp(std::int64_t raw) : raw_(raw) {}

  std::int64_t raw_ = 0;
};

inline constexpr Fp Fp::Zero{};
inline constexpr Fp Fp::One = FromInt(1);
inline constexpr Fp Fp::MinusOne = FromInt(-1);
inline constexpr Fp Fp::Half = FromRaw(1 << (IntBit - 1));
inline constexpr Fp Fp::MinusHalf = -Half;
inline constexpr Fp Fp::MaxValue = FromRaw(INT64_MAX);
inline constexpr Fp Fp::MinValue = FromRaw(INT64_MIN);
inline constexpr Fp Fp::IntegerMaxValue = Floor(MaxValue);
inline constexpr Fp Fp::IntegerMinValue = MinValue;
