/*
 * Moves a value from one setting to another over time. Play finds the blending function for the
 * value's type and resets the state with Init; Update advances the time, turns it into a factor,
 * bends that by the curve and blends before it calls Apply. While Apply and the end callback run,
 * current names this tween. Reset and ApplyDelayed apply the value without advancing the time.
 */
#include "ui/tweens/Tween.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"
#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"

using engine::ScopedValue;

namespace {

template <int Count, float (*Blend)(float from, float to, float factor)>
void BlendEach(Tween& tween, float factor) {
  constexpr float Float4::*components[] = {&Float4::x, &Float4::y, &Float4::z, &Float4::w};
  for (int i = 0; i < Count; i++) {
    float Float4::*component = components[i];
    tween.value.*component = Blend(tween.from.*component, tween.to.*component, factor);
  }
}

float Linear(float from, float to, float factor) {
  // Unclamped, so a curve may overshoot: from 0 to 10 a factor of 1.2 gives 12.
  return engine::LerpUnclamped(from, to, factor);
}

float Clamped(float from, float to, float factor) {
  // The result is clamped, not the factor.
  return engine::Clamp01(Linear(from, to, factor));
}

void BlendRotations(Tween& tween, float factor) {
  tween.value = engine::Slerp(tween.from.Quaternion(), tween.to.Quaternion(), factor);
}

void BlendEulerAngles(Tween& tween, float factor) {
  tween.value = engine::Slerp(engine::FromEuler(tween.from.Vector3()), engine::FromEuler(tween.to.Vector3()), factor);
}

void BlendKeyColors(Tween& tween, float factor) {
  // Here the end value holds the times of the four keys. With 0, 0.5, 0.8 and 1 a factor of 0.65
  // lies halfway between the second and third colour.
  const float times[] = {tween.to.x, tween.to.y, tween.to.z, tween.to.w};
  if (factor < times[0] || tween.keyColors.size() < std::size(times)) return;
  size_t next = 1;
  while (next < std::size(times) && factor >= times[next]) next++;
  const engine::Color& before = tween.keyColors[next - 1];
  if (next == std::size(times)) {
    tween.value = before;
  } else {
    // The key before is at or below the factor and the next one above it, so the divisor is
    // positive even where keys share a time.
    const float share = (factor - times[next - 1]) / (times[next] - times[next - 1]);
    tween.value = engine::Lerp(before, tween.keyColors[next], share);
  }
}

} // namespace

Tween::Tween(ValueType type, const Float4& from, const Float4& to, float duration, float delay) : Tween(type) {
  Tween::Play(from, to, duration, delay);
}

Tween::ValueFunction Tween::FunctionOf(ValueType type) {
  constexpr std::pair<ValueType, ValueFunction> functions[] = {
      {ValueType::Float, BlendEach<1, Linear>},
      {ValueType::Vector2, BlendEach<2, Linear>},
      {ValueType::Vector3, BlendEach<3, Linear>},
      {ValueType::Vector4, BlendEach<4, Linear>},
      {ValueType::Quaternion, BlendRotations},
      {ValueType::EulerAnglesSlerp, BlendEulerAngles},
      {ValueType::Angle1, BlendEach<1, engine::LerpAngle>},
      {ValueType::Angle2, BlendEach<2, engine::LerpAngle>},
      {ValueType::Angle3, BlendEach<3, engine::LerpAngle>},
      {ValueType::Clamp01_1, BlendEach<1, Clamped>},
      {ValueType::Clamp01_2, BlendEach<2, Clamped>},
      {ValueType::Clamp01_3, BlendEach<3, Clamped>},
      {ValueType::Clamp01_4, BlendEach<4, Clamped>},
      {ValueType::FourKeyColor32, BlendKeyColors},
  };
  const auto* found = std::ranges::find(functions, type, &std::pair<ValueType, ValueFunction>::first);
  return found == std::end(functions) ? nullptr : found->second;
}

void Tween::SetValueType(ValueType type) {
  // The same type again leaves a running tween alone; a new one resets it.
  if (type == valueType_ && calcFunc_) return;
  valueType_ = type;
  calcFunc_ = FunctionOf(type);
  Init();
}

// A new type also stops this tween; callbacks stay its own, and the curve is shared with the
// source.
void Tween::CopyParams(const Tween& source) {
  SetValueType(source.valueType_);
  active = source.active;
  from = source.from;
  to = source.to;
  keyColors = source.keyColors;
  duration = source.duration;
  delay = source.delay;
  animType = source.animType;
  animationCurve = source.animationCurve;
  realTime = source.realTime;
}

// Play and stop

void Tween::Init() {
  isPlaying_ = false;
  isForward_ = true;
  time_ = 0;
  value = StartValue();
}

// In the form that the value has: angles have become a rotation, keys a colour.
Float4 Tween::StartValue() const {
  if (valueType_ == ValueType::EulerAnglesSlerp) return engine::FromEuler(from.Vector3());
  if (valueType_ == ValueType::FourKeyColor32) return keyColors.empty() ? Float4() : Float4(keyColors.front());
  return from;
}

void Tween::Play() {
  calcFunc_ = FunctionOf(valueType_);
  Init();
  isPlaying_ = true;
}

void Tween::Play(const Float4& newFrom, const Float4& newTo, float newDuration, float newDelay,
                 const engine::Curve* curve, const Action& completeAction, const Action& updateAction) {
  from = newFrom;
  to = newTo;
  duration = newDuration;
  delay = newDelay;
  // The copy lets the caller's curve go. A null curve or an empty callback keeps the former one.
  if (curve) animationCurve = std::make_shared<engine::Curve>(*curve);
  if (completeAction) onComplete = completeAction;
  if (updateAction) onUpdate = updateAction;
  Play();
}

void Tween::Reset(bool applyDelayed) {
  calcFunc_ = FunctionOf(valueType_);
  Init();
  if (applyDelayed) return ApplyDelayed();
  const ScopedValue running(current, this);
  Apply();
}

void Tween::ApplyDelayed() {
  // Apply sees no delay during this call; afterwards the real one is back.
  const ScopedValue noDelay(delay, 0);
  const ScopedValue running(current, this);
  Apply();
}

// Time

void Tween::Update() {
  const engine::Clock& clock = engine::Clock::Current();
  Update(realTime ? clock.UnscaledFrameTime() : clock.FrameTime());
}

void Tween::Update(float dt) {
  if (!calcFunc_ || !isPlaying_ || !active) return;
  // Guards the division by the duration below.
  if (duration <= 0) {
    isPlaying_ = false;
    return;
  }
  const float end = delay + duration;
  Advance(speed * dt, end);
  if (time_ < delay) return;

  // A delay of 1 and a duration of 2 give 0.5 at time 2.
  float factor = (time_ - delay) / duration;
  if (animationCurve && animationCurve->keys.size() > 1) factor = animationCurve->Evaluate(factor);
  const ScopedValue running(current, this);
  calcFunc_(*this, factor);
  Apply();
  // The exact comparison works, as Advance cuts the time to this same end.
  if (time_ != end || animType != AnimType::Once) return;
  // Comes before the callback, which may play the tween again.
  isPlaying_ = false;
  onComplete();
}

void Tween::Advance(float step, float end) {
  // The end of a pass is shown for a frame; only then the next one begins.
  if (animType != AnimType::Once) {
    if (!isForward_ && time_ <= delay) {
      isForward_ = true;
      time_ = delay;
    } else if (isForward_ && time_ >= end) {
      isForward_ = animType == AnimType::Loop;
      time_ = isForward_ ? delay : end;
      // Key colours leave the value untouched before their first time, so the last colour of the
      // former pass would stay.
      if (isForward_) value = StartValue();
    }
  }
  // What a step has beyond the end is lost: with a delay of 0.5 and an end of 1.5, time 1.4 and a
  // step of 0.2 give 1.5, and the next frame of a loop 0.7.
  time_ = isForward_ ? std::min(time_ + step, end) : std::max(time_ - step, delay);
}
