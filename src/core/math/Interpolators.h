/*
 * Blends one or more start and end pairs by a single clock. Each update asks the clock for
 * progress, hands that same number to every pair, and leaves the results to be read through the
 * value accessors until the next update.
 */
#pragma once

#include <tuple>

#include "core/math/InterpolatorTime.h"
#include "engine/math/Scalars.h"
#include "engine/math/Vectors.h"

// A number or a vector on its way from start to end.
template <class T>
struct InterpolatorValue {
  T startValue{};
  T endValue{};
  T nowValue{};

  InterpolatorValue() = default;
  InterpolatorValue(const T& start, const T& end) { Initialize(start, end); }
  void Initialize(const T& start, const T& end) {
    // The current value is readable before the first update and equals the start.
    startValue = nowValue = start;
    endValue = end;
  }

  // Follows the line past both ends when t leaves 0 to 1; Update doesn't use it directly.
  T CalculateUnclamped(float t) const { return engine::LerpUnclamped(startValue, endValue, t); }
  // Exactly the end from 1 on.
  T CalculateClamped(float t) const { return t <= 0 ? startValue : t >= 1 ? endValue : CalculateUnclamped(t); }
  // Clamping turns the -1 of the delay into the start. It also cuts off a curve that swings below
  // 0 or above 1, so such a curve can't overshoot here.
  const T& Update(float t) { return nowValue = CalculateClamped(t); }
};

// Moves one to three values together from their starts to their ends:
//
//   FloatInterpolator alpha(0, 1, 0.5f, &Curves::easeOut());
//   Float5Interpolator placeAndSize({fromPlace, toPlace}, {fromSize, toSize}, 0.5f);
//   if (alpha.Update(dt)) Show(alpha.value());
template <class... Values>
class Interpolator {
  using First = std::tuple_element_t<0, std::tuple<Values...>>;

 public:
  using LoopType = InterpolatorTime::LoopType;

  // Initializing only this restarts the time but leaves the current values as they are until the
  // next update.
  InterpolatorTime t;

  // Counts as finished from the outset: the pass has no length and normalizedTime is 0, not NaN.
  // Update therefore returns false until Initialize has run.
  Interpolator() = default;
  Interpolator(const InterpolatorValue<Values>&... values, float time, const engine::Curve* curve = nullptr,
               LoopType loopType = LoopType::Once, float delay = 0) {
    Initialize(values..., time, curve, loopType, delay);
  }
  void Initialize(const InterpolatorValue<Values>&... values, float time, const engine::Curve* curve = nullptr,
                  LoopType loopType = LoopType::Once, float delay = 0) {
    values_ = {values...};
    t.Initialize(time, curve, loopType, delay);
  }

  // The same for a single value.
  Interpolator(const First& start, const First& end, float time, const engine::Curve* curve = nullptr,
               LoopType loopType = LoopType::Once, float delay = 0)
    requires(sizeof...(Values) == 1)
  {
    Initialize(start, end, time, curve, loopType, delay);
  }
  void Initialize(const First& start, const First& end, float time, const engine::Curve* curve = nullptr,
                  LoopType loopType = LoopType::Once, float delay = 0)
    requires(sizeof...(Values) == 1)
  {
    // The inner braces form the one InterpolatorValue, which leads to the overload above.
    Initialize({start, end}, time, curve, loopType, delay);
  }

  bool isInterpolating() const { return t.isInterpolating(); }
  // False when the end was reached before; nothing changes then.
  bool Update(float dt) {
    // Asked before the step, so the update that reaches the end still returns true and its final
    // value gets used. A blend of 0.5 stepped by 0.2 without a curve gives 0.4, 0.8 and 1, each
    // with true; the fourth call gives false.
    if (!isInterpolating()) return false;
    const float progress = t.Update(dt);
    std::apply([&](auto&... values) { (values.Update(progress), ...); }, values_);
    return true;
  }

  const First& value() const
    requires(sizeof...(Values) == 1)
  {
    return value0();
  }
  const First& value0() const { return std::get<0>(values_).nowValue; }
  // The return type is deduced, so the body is instantiated only when called. That lets an
  // interpolator with fewer values compile as long as nobody asks for the ones it lacks.
  const auto& value1() const { return std::get<1>(values_).nowValue; }
  const auto& value2() const { return std::get<2>(values_).nowValue; }

 private:
  std::tuple<InterpolatorValue<Values>...> values_;
};

using FloatInterpolator = Interpolator<float>;
using Vector2Interpolator = Interpolator<engine::Vector2>;
using Vector3Interpolator = Interpolator<engine::Vector3>;
using Vector4Interpolator = Interpolator<engine::Vector4>;
using Float5Interpolator = Interpolator<engine::Vector3, engine::Vector2>;
using Float6Interpolator = Interpolator<engine::Vector3, engine::Vector3>;
using Float7Interpolator = Interpolator<engine::Vector4, engine::Vector3>;
using Float8Interpolator = Interpolator<engine::Vector4, engine::Vector4>;
using Float9Interpolator = Interpolator<engine::Vector3, engine::Vector3, engine::Vector3>;
