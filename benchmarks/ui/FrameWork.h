#pragma once

#include <algorithm>
#include <ctime>
#include <utility>

#include "engine/base/Signal.h"
#include "engine/objects/World.h"

// Measures what frames cost from their input to the end of their layout: the client's own work, without the drawing.
// Made when all canvases are there. Only this thread counts: others may use the machine as well.
class FrameWork : public engine::Tracked {
 public:
  explicit FrameWork(engine::World& world)
      : world_(world),
        begun_(world.onInput.Connect({this, [this] { start_ = Now(); }})),
        laidOut_(world.onLayout.Connect({this, [this] {
                                           last_ = Now() - start_;
                                           longest_ = std::max(longest_, last_);
                                           total_ += last_;
                                         }})) {}

  // Runs a frame and gives its seconds.
  double Frame() {
    world_.Frame();
    return last_;
  }
  double Last() const { return last_; }
  // Of all frames since the last time, whoever ran them.
  double TakeLongest() { return std::exchange(longest_, 0); }
  double TakeTotal() { return std::exchange(total_, 0); }

 private:
  static double Now() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
  }

  engine::World& world_;
  engine::Connection begun_;
  engine::Connection laidOut_;
  double start_ = 0;
  double last_ = 0;
  double longest_ = 0;
  double total_ = 0;
};
