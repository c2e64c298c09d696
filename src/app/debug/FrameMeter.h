#pragma once

#include <string>

#include "engine/base/Signal.h"

// What the client itself does in each frame, from its input to the end of its layout, while this exists. Other threads
// and the drawing don't count.
class FrameMeter : public engine::Tracked {
 public:
  FrameMeter(); // once all canvases are there

  std::string Report() const; // "600 frames, 58 a second, 0.21 ms each, 3 above 5 ms, 7.9 ms at most"

 private:
  void Begin();
  void End();

  engine::Connection begins_, ends_;
  double start_; // real time
  double begin_ = 0;
  int frames_ = 0, longFrames_ = 0;
  double sum_ = 0, longest_ = 0; // seconds
};
