#pragma once

#include "engine/base/Replaceable.h"
#include "engine/math/Rect.h"

namespace engine {

// What the picture is shown on, in pixels counted from the lower left corner. The event pump keeps it up to date;
// without a window it stays as it was set.
struct Screen : Replaceable<Screen> {
  int width = 1280;
  int height = 720;
  float density = 0;                 // pixels an inch; 0 when the device tells none
  Rect safeArea = {0, 0, 1280, 720}; // free of notches and rounded corners

  Vector2 Size() const { return {width, height}; }
  // A new size whose whole area is safe.
  void Resize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    safeArea = {0, 0, float(width), float(height)};
  }
};

} // namespace engine
