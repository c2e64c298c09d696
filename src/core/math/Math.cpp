/*
 * Free functions without shared state. Normalize rests on the estimate of RSqrt, Distance works in
 * whole numbers instead of taking a root, and CalcWayOfSpline prepares the control point that
 * CalcSpline takes.
 */
#include "core/math/Math.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace Kavik::Math {

using engine::LerpUnclamped;
using engine::Vector2;
using engine::Vector3;

bool NearEqual(const Vector3& p, const Vector3& q, float r) {
  const Vector3 difference = p - q;
  return dot(difference, difference) <= r * r;
}

float RSqrt(float f) {
  // Shifting the bits halves the exponent and subtracting negates it, a rough guess that one
  // Newton step then refines. For 0 the guess stays finite, which is why Normalize keeps a zero
  // vector at zero.
  const float estimate = std::bit_cast<float>(0x5F3759DF - (std::bit_cast<std::int32_t>(f) >> 1));
  return estimate * (1.5f - 0.5f * f * estimate * estimate);
}

void Normalize(Vector3& v) {
  v *= RSqrt(dot(v, v));
}

float Distance(const Vector3& p, const Vector3& q) {
  // The length of (a, b) by the octagon around it, in 1/256.
  const auto estimate = [](std::int64_t a, std::int64_t b) {
    // For 3 and 4 this is (984 + 306) >> 8 = 5.
    return (246 * std::max(a, b) + 102 * std::min(a, b)) >> 8;
  };
  const auto steps = [](float difference) { return engine::ToWhole(std::abs(difference) * 100000); };
  return static_cast<float>(estimate(estimate(steps(p.x - q.x), steps(p.y - q.y)), steps(p.z - q.z))) * 0.00001f;
}

engine::Rect Lerp(const engine::Rect& a, const engine::Rect& b, float t) {
  return engine::Rect::FromCenter(LerpUnclamped(a.Center(), b.Center(), t), LerpUnclamped(a.Size(), b.Size(), t));
}

engine::Bounds Lerp(const engine::Bounds& a, const engine::Bounds& b, float t) {
  return {LerpUnclamped(a.center, b.center, t), LerpUnclamped(a.extents, b.extents, t)};
}

void CalcWayOfSpline(Vector3& out, const Vector3& begin, const Vector3& middle, const Vector3& end) {
  const Vector3 halfway = LerpUnclamped(begin, end, 0.5f);
  // Going twice as far as middle offsets the pull of the ends. From 0 to 10 through 8, halfway is
  // 5 and the result 11; CalcSpline at 0.5 then gives 5.5 + 2.5 = 8.
  out = LerpUnclamped(halfway, middle, 2);
}

void CalcSpline(Vector3& out, const Vector3& begin, const Vector3& middle, const Vector3& end, float t) {
  const float rest = 1 - t;
  out = rest * rest * begin + 2 * t * rest * middle + t * t * end;
}

float CalcAngle(const Vector2& p, const Vector2& q) {
  // Rounding may bring the cosine of parallel vectors above 1.
  const float angle = std::acos(std::clamp(dot(p, q) / (length(p) * length(q)), -1.0f, 1.0f));
  // The arc cosine only covers 0 to π, so the sign of the cross product tells the side.
  const bool isCounterclockwise = p.x * q.y - p.y * q.x > 0;
  return isCounterclockwise ? 2 * std::numbers::pi_v<float> - angle : angle;
}

} // namespace Kavik::Math
