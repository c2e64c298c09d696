#pragma once

#include <ctime>

#include "engine/base/Signal.h"
#include "engine/objects/World.h"

// Measures what a frame costs from its input to the end of its layout: the client's own work, without the drawing.
// Made when all canvases are there. Only this thread counts: others may use the machine as well.
class FrameWork : public engine::Tracked {
 public:
  explicit FrameWork(engine::World& world)
      : world_(world), laidOut_(world.onLayout.Connect({this, [this] { end_ = Now(); }})) {}

  // Runs a frame and gives its seconds.
  double Frame() {
    const double start = Now();
    world_.Frame();
    return end_ - start;
  }

 private:
  static double Now() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
  }

  engine::World& world_;
  engine::Connection laidOut_;
  double end_ = 0;
};
