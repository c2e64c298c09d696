#pragma once

#include "engine/math/Vectors.h"

namespace figures {

// The form that every head has, 0.39 m high. Face and hair are laid on it.
class Skull {
 public:
  static constexpr engine::Vector3 middle{0, 1.332f, 0};
  static constexpr float bottom = -0.190f, top = 0.2f; // above the middle

  // So far off the surface. The angle counts from the nose to the right, in degrees.
  static engine::Vector3 At(float degrees, float y, float outside);
  // The same by the distance from the middle of the face.
  static engine::Vector3 InFront(float x, float y, float outside);
  // Where the face looks there.
  static engine::Vector3 NormalInFront(float x, float y);
  // Hair hangs straight down from the widest place.
  static engine::Vector3 HairAt(float degrees, float y, float outside);
};

} // namespace figures
