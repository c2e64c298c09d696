/*
 * Measures the processor time that a thread spends in each frame between the signals onInput and
 * onLayout. Begin notes the thread's clock, End adds the difference to the sums, and Report makes
 * a text of them. Both have to run on the same thread, since the clock counts only the time of the
 * one that asks.
 */
#include "app/debug/FrameMeter.h"

#include <algorithm>
#include <ctime>

#include "engine/device/Clock.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"

namespace {

constexpr double longFrame = 0.005; // beyond it a player may feel the frame

double WorkOfThisThread() {
  // Time in which the thread sleeps or waits isn't counted, so a limit on the frame rate doesn't
  // make frames look long.
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

} // namespace

FrameMeter::FrameMeter()
    : begins_(engine::World::Current().onInput.Connect({this, &FrameMeter::Begin})),
      ends_(engine::World::Current().onLayout.Connect({this, &FrameMeter::End})),
      start_(engine::Clock::Current().RealTime()) {}

void FrameMeter::Begin() {
  begin_ = WorkOfThisThread();
}

void FrameMeter::End() {
  if (begin_ == 0) return; // made in the middle of a frame
  const double work = WorkOfThisThread() - begin_;
  frames_++;
  sum_ += work;
  longest_ = std::max(longest_, work);
  if (work > longFrame) longFrames_++;
}

std::string FrameMeter::Report() const {
  constexpr double ms = 1000;
  const double passed = engine::Clock::Current().RealTime() - start_;
  // The rate goes by real time, the rest by processor time: 600 frames in 10 seconds with 0.12
  // seconds of work are 60 a second and 0.20 ms each. The conditions avoid a division by zero
  // before the first frame.
  return engine::Format("{0} frames, {1:F0} a second, {2:F2} ms each, {3} above {4:F0} ms, {5:F1} ms at most", frames_,
                        passed > 0 ? frames_ / passed : 0, frames_ > 0 ? sum_ / frames_ * ms : 0, longFrames_,
                        longFrame * ms, longest_ * ms);
}
