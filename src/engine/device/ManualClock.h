#pragma once

#include "engine/base/Hold.h"
#include "engine/device/Clock.h"

namespace engine {

// The clock of tests: while it stands everybody asks it, and time passes only by hand. It starts in the first frame.
class ManualClock final : public Clock {
 public:
  explicit ManualClock(double unixTime = 1'700'000'000) : unixTime(unixTime) { BeginFrame(); }

  void Pass(double seconds) {
    realTime += seconds;
    unixTime += seconds;
  }
  // Passes the seconds and begins the next frame.
  void Step(double seconds) {
    Pass(seconds);
    BeginFrame();
  }

  double RealTime() const override { return realTime; }
  double UnixTime() const override { return unixTime; }
  int ZoneOffset(double) const override { return zoneOffset; }

  double realTime = 0;
  double unixTime;
  int zoneOffset = 0;

 private:
  ScopedValue<Clock*> used_{replacement, this};
};

} // namespace engine
