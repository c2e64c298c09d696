#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <numbers>
#include <type_traits>

namespace engine {

inline constexpr float DegreesToRadians = std::numbers::pi_v<float> / 180;
inline constexpr float RadiansToDegrees = 180 / std::numbers::pi_v<float>;

// Equal but for the noise of single precision.
inline bool Approximately(float a, float b) {
  constexpr float relative = 1e-6f;
  constexpr float absolute = std::numeric_limits<float>::epsilon() * 8;
  return std::abs(b - a) < std::max(relative * std::max(std::abs(a), std::abs(b)), absolute);
}

// The one way from a floating-point number to a whole one: drops the fraction, stops at the ends of the
// whole type's range, and gives 0 for NaN.
template <std::integral Whole = int32_t>
constexpr Whole ToWhole(double value) {
  using Limits = std::numeric_limits<Whole>;
  // 2 to the number of value bits: exact as a double, and the first value above the range.
  constexpr double end = 2.0 * static_cast<double>(Whole{1} << (Limits::digits - 1));
  if (value != value) return 0;
  if (value >= end) return Limits::max();
  if (value <= static_cast<double>(Limits::min())) return Limits::min();
  return static_cast<Whole>(value);
}

constexpr float Clamp01(float value) {
  return value > 0 ? std::min(value, 1.0f) : 0;
}

// Blends anything that has + - and a product with a float: numbers, vectors, colours.
template <class T>
  requires(!std::integral<T>)
constexpr T LerpUnclamped(const T& from, const std::type_identity_t<T>& to, float t) {
  return from + (to - from) * t;
}

template <class T>
  requires(!std::integral<T>)
constexpr T Lerp(const T& from, const std::type_identity_t<T>& to, float t) {
  return LerpUnclamped(from, to, Clamp01(t));
}

// Where the value lies between the two, 0 to 1; 0 when they are equal.
constexpr float InverseLerp(float from, float to, float value) {
  return from == to ? 0 : Clamp01((value - from) / (to - from));
}

constexpr float MoveTowards(float current, float target, float maxDistance) {
  if (std::abs(target - current) <= maxDistance) return target;
  return current + (target > current ? maxDistance : -maxDistance);
}

// Wraps into 0 to length; a negative value comes in from the upper end.
inline float Repeat(float value, float length) {
  return std::clamp(value - std::floor(value / length) * length, 0.0f, length);
}

// Runs up to length and back again.
inline float PingPong(float value, float length) {
  return length - std::abs(Repeat(value, length * 2) - length);
}

// The shorter turn from one angle to the other, in degrees above -180 up to 180.
inline float DeltaAngle(float from, float to) {
  float turn = Repeat(to - from, 360);
  return turn > 180 ? turn - 360 : turn;
}

inline float LerpAngle(float from, float to, float t) {
  return from + DeltaAngle(from, to) * Clamp01(t);
}

} // namespace engine
