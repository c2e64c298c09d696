/*
 * Moves a value in a straight line to a target, as far as Pass is told that time went by.
 */
#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

// A value that takes its time to change.
class Ramp {
 public:
  explicit Ramp(float value) : value_(value), target_(value) {}

  float Value() const { return value_; }
  float Target() const { return target_; }
  bool IsThere() const { return value_ == target_; }

  void Go(float target, float seconds) {
    target_ = target;
    speed_ = seconds > 0 ? std::abs(target - value_) / seconds : 0;
    // Without time or distance it arrives at once.
    if (speed_ == 0) value_ = target;
  }
  void Pass(float seconds) {
    const float way = speed_ * seconds;
    // Stops right on the target, as IsThere compares exactly.
    value_ = value_ < target_ ? std::min(value_ + way, target_) : std::max(value_ - way, target_);
  }

 private:
  float value_, target_, speed_ = 0;
};

} // namespace engine
