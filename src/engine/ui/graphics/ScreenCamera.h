#pragma once

namespace engine {

class Camera;

// Draws the canvases that have no camera, after all others: a pixel of the screen is a unit of the world.
class ScreenCamera {
 public:
  // Makes it when there is none yet.
  static void Need();
  static const Camera* Current(); // null while nobody needs it
};

} // namespace engine
