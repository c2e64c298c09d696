#pragma once

#include <optional>

#include "engine/draw/Renderer.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"

namespace engine {

// Draws a line through points as a band that always shows its whole width to the camera. Along it uv0.x goes from 0
// to 1.
class LineRenderer : public Renderer {
 public:
  std::vector<Vector3> points;
  bool isInWorld = true; // else the points go with the object
  bool isClosed = false; // goes on from the last point to the first
  float width = 0.1f;
  Curve widths;   // times this along the line; without keys it stays
  Gradient color; // along the line

  LineRenderer() { castsShadow = ShadowCasting::Off; }

  const Mesh* ShownMesh() const override { return mesh_.get(); }
  Bounds WorldBounds() const override;
  void Prepare(const Camera* camera) override;

 protected:
  Matrix4 MeshToWorld() const override { return Matrix4(1); }

 private:
  std::vector<Vector3> PointsInWorld() const;

  std::unique_ptr<Mesh> mesh_;
  Vector3 eye_;                  // of the camera that saw it last
  std::optional<Vector3> ahead_; // instead, for one without perspective

  COMPONENT(LineRenderer, Renderer, points, isInWorld, isClosed, width, widths, color)
};

} // namespace engine
