#pragma once

#include <cstdint>
#include <memory>

#include "engine/draw/RenderTexture.h"
#include "engine/math/Vectors.h"

namespace engine {

// What a light sees of the things that cast shadows: how far away each is. Shaders ask it by LightAt.
class ShadowMap {
 public:
  // Once a frame, around all renderers of these layers that cast shadows; for further cameras it only hands it to the
  // shaders again. False when nothing casts any.
  bool Draw(const Quaternion& direction, uint32_t layers, int resolution);
  // A length along the light, as the map counts it.
  float DepthOf(float length) const { return depth_ > 0 ? length / depth_ : 0; }

 private:
  std::unique_ptr<RenderTexture> texture_;
  Matrix4 worldToMap_;
  float depth_ = 0; // metres
  int drawnInFrame_ = -1;
};

} // namespace engine
