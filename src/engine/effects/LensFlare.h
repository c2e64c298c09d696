#pragma once

#include "engine/draw/Renderer.h"

namespace engine {

// A spot of a flare. They lie on the line from the light through the middle of the picture.
struct FlareSpot {
  float place = 0;   // 0 at the light, 1 in the middle, 2 as far beyond it
  float size = 0.1f; // to the height of the picture
  Color color{1, 1, 1, 1};
  Vector2 corner{0, 0}; // its part of the texture
  Vector2 extent{1, 1};
  DESCRIBE(FlareSpot, place, size, color, corner, extent)
};

// What a bright light makes in a lens: it shines against its object's forward direction, from far away. Fades away
// while the light is outside of the picture, or a collider lies between it and the camera, triggers too. Its material
// should not test the depth, and come last.
class LensFlare : public Renderer {
 public:
  std::vector<FlareSpot> spots;
  float brightness = 1;
  float fadeSpeed = 3; // how much of it comes or goes in a second

  LensFlare() { castsShadow = ShadowCasting::Off; }

  const Mesh* ShownMesh() const override { return shown_ > 0 ? mesh_.get() : nullptr; }
  Bounds WorldBounds() const override { return {{0, 0, 0}, Vector3(1e6f)}; } // wherever the camera is
  void Prepare(const Camera* camera) override;

 protected:
  Matrix4 MeshToWorld() const override { return Matrix4(1); }

 private:
  bool IsLightSeen(const Camera& camera) const;

  std::unique_ptr<Mesh> mesh_;
  float shown_ = 0; // 0 to 1
  int fadedInFrame_ = -1;

  COMPONENT(LensFlare, Renderer, spots, brightness, fadeSpeed)
};

} // namespace engine
