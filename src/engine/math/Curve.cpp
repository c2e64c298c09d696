/*
 * Builds curves and reads them. Evaluate folds the time into the span of the keys, finds the two
 * keys around it by binary search and blends these by value and slope. The search relies on the
 * order that the constructor gives the keys.
 */
#include "engine/math/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

float Hermite(const CurveKey& left, const CurveKey& right, float time) {
  if (std::isinf(left.outTangent) || std::isinf(right.inTangent)) return left.value;
  // Never 0 for Evaluate's pair: the left key lies at or before the time, the right one strictly
  // after it.
  float length = right.time - left.time;
  float t = (time - left.time) / length;
  float t2 = t * t, t3 = t2 * t;
  // Tangents are slopes per unit of time while t runs from 0 to 1, hence the factor length.
  return (2 * t3 - 3 * t2 + 1) * left.value + (t3 - 2 * t2 + t) * length * left.outTangent +
         (t3 - t2) * length * right.inTangent + (3 * t2 - 2 * t3) * right.value;
}

} // namespace

Curve::Curve(std::vector<CurveKey> unordered, CurveWrap before, CurveWrap after)
    : keys(std::move(unordered)), before(before), after(after) {
  // Stable, so of several keys at one time the last given decides the value there.
  std::ranges::stable_sort(keys, {}, &CurveKey::time);
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
  float slope = startTime == endTime ? 0 : (endValue - startValue) / (endTime - startTime);
  return Curve({{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}});
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
  return Curve({{startTime, startValue}, {endTime, endValue}});
}

float Curve::Wrap(float time) const {
  float start = keys.front().time, end = keys.back().time;
  if (time >= start && time <= end) return time;
  CurveWrap wrap = time < start ? before : after;
  // Clamped times stay outside, where Evaluate takes the end key. Keys all at one time leave a
  // length of 0, by which Repeat would divide.
  if (wrap == CurveWrap::Clamp || start == end) return time;
  float length = end - start;
  return start + (wrap == CurveWrap::Loop ? Repeat(time - start, length) : PingPong(time - start, length));
}

float Curve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  time = Wrap(time);
  auto right = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
  if (right == keys.begin()) return keys.front().value;
  if (right == keys.end()) return keys.back().value;
  return Hermite(right[-1], *right, time);
}

} // namespace engine
