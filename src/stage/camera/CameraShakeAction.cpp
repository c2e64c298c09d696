/*
 * Moves the camera in straight lines between random places, while step_ runs from 0 to shakeNum_.
 * Advance counts the time and starts the next step; BeginStep draws the end of that step from a
 * range that shrinks to 0 at the last one.
 */
#include "stage/camera/CameraShakeAction.h"

#include "engine/math/Random.h"
#include "engine/math/Scalars.h"

// A shakeNum of 0 or less becomes -1, so that IsOver holds from the start and nothing divides by
// 0.
CameraShakeAction::CameraShakeAction(float duration, float shakeVal, int shakeNum, float delay, float interval_constant)
    : duration_(duration),
      shakeVal_(shakeVal),
      shakeNum_(shakeNum > 0 ? shakeNum : -1),
      delay_(delay),
      intervalConstant_(interval_constant) {
  BeginStep();
}

engine::Vector3 CameraShakeAction::Advance(float dt) {
  if (IsOver()) return {};
  time_ += dt;
  if (delay_ > 0) {
    if (time_ < delay_) return {};
    time_ = delay_ = 0;
  }
  const float share = interval_ > 0 ? time_ / interval_ : 1;
  const engine::Vector3 place = engine::Lerp(start_, end_, share);
  if (share >= 1) {
    time_ = 0;
    step_++;
    BeginStep();
  }
  return place;
}

void CameraShakeAction::BeginStep() {
  if (IsOver()) return;
  const float amplitude = shakeVal_ * float(shakeNum_ - step_) / float(shakeNum_);
  start_ = end_;
  end_.x = engine::Random::instance().Float(-1, 1) * amplitude;
  end_.y = engine::Random::instance().Float(-1, 1) * amplitude;
  interval_ = duration_ / float(shakeNum_) * CalcIntervalRate(intervalConstant_, step_, shakeNum_);
}

// With k = 0.5 and shakeNum = 4, the steps 0 to 4 get the rates 0.5, 0.75, 1, 1.25 and 1.5.
float CameraShakeAction::CalcIntervalRate(float k, int i, int shakeNum) {
  const int half = shakeNum / 2;
  if (half == 0) return 1;
  return i < half ? 1 + float(i) / float(half) * k - k : 1 + k - float(shakeNum - i) / float(half) * k;
}
