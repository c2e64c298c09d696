#include "engine/device/Clock.h"

#include <algorithm>
#include <cmath>
#include <ctime>

namespace engine {
namespace {

double Read(clockid_t clock) {
  timespec now;
  clock_gettime(clock, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

double ReadWithoutSuspendGaps() {
#ifdef CLOCK_BOOTTIME
  return Read(CLOCK_BOOTTIME);
#else
  return Read(CLOCK_MONOTONIC);
#endif
}

} // namespace

Clock::Clock() : started_(ReadWithoutSuspendGaps()) {}

double Clock::RealTime() const {
  return ReadWithoutSuspendGaps() - started_;
}
double Clock::UnixTime() const {
  return Read(CLOCK_REALTIME);
}

int Clock::ZoneOffset(double unixTime) const {
  time_t seconds = time_t(unixTime);
  tm local;
  return localtime_r(&seconds, &local) ? int(local.tm_gmtoff) : 0;
}

void Clock::BeginFrame() {
  double now = RealTime();
  double passed = frameNumber_ == 0 ? 0 : now - frameBegan_;
  frameBegan_ = now;
  frameNumber_++;

  unscaledFrameTime_ = float(passed);
  unscaledGameTime_ += passed;

  float counted = std::min(unscaledFrameTime_, LongestFrame);
  steadyFrameTime_ = steadyFrameTime_ == 0 ? counted : steadyFrameTime_ + (counted - steadyFrameTime_) * 0.2f;
  smoothedFrameTime_ = steadyFrameTime_ * timeScale_;
  frameTime_ = counted * timeScale_;
  gameTime_ += frameTime_;

  // What is over the limit is dropped: catching up later would only make those frames long as well.
  physicsTime_ += frameTime_;
  constexpr double rounding = 1e-4;
  double due = std::floor(physicsTime_ / fixedStep_ + rounding);
  physicsSteps_ = int(std::min<double>(due, MostPhysicsSteps));
  physicsTime_ -= due * fixedStep_;
}

void Clock::SetTimeScale(float scale) {
  timeScale_ = scale > 0 ? std::min(scale, 100.0f) : 0;
}

void Clock::SetFixedStep(float seconds) {
  fixedStep_ = seconds > 0.0001f ? seconds : 0.0001f;
}

double Clock::RestOfFrame() const {
  if (targetFrameRate_ <= 0) return 0;
  return std::max(0.0, frameBegan_ + 1.0 / targetFrameRate_ - RealTime());
}

} // namespace engine
