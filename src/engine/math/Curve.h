#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"

namespace engine {

// A tangent is the slope beside the key; an infinite one holds the value until the next key.
struct CurveKey {
  float time = 0;
  float value = 0;
  float inTangent = 0;
  float outTangent = 0;

  friend bool operator==(const CurveKey&, const CurveKey&) = default;
  DESCRIBE(CurveKey, time, value, inTangent, outTangent)
};

// What a curve does before its first and after its last key.
enum class CurveWrap : int32_t { Clamp, Loop, PingPong };
ENUM_NAMES(CurveWrap, Clamp, Loop, PingPong)

// Values over time, cubic Hermite between keys; they may swing beyond those of the keys.
// Whoever fills the keys without the constructor keeps them in the order of their times.
struct Curve {
  std::vector<CurveKey> keys;
  CurveWrap before = CurveWrap::Clamp;
  CurveWrap after = CurveWrap::Clamp;

  Curve() = default;
  explicit Curve(std::vector<CurveKey> unordered, CurveWrap before = CurveWrap::Clamp,
                 CurveWrap after = CurveWrap::Clamp);

  static Curve Linear(float startTime, float startValue, float endTime, float endValue);
  // Flat at both ends.
  static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);

  // 0 without keys.
  float Evaluate(float time) const;

  friend bool operator==(const Curve&, const Curve&) = default;
  DESCRIBE(Curve, keys, before, after)

 private:
  float Wrap(float time) const;
};

} // namespace engine
