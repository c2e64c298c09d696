#pragma once

#include <array>
#include <vector>

#include "StageMesh.h"

namespace stages {

// Finds out how much light reaches a place of a stage past all that stands there.
class LightRays {
 public:
  explicit LightRays(const StageMesh& mesh);

  // Each from 0 to 1; lamps may add up to more.
  float SunAt(const StageMesh::Vertex& vertex, const Vector3& towardsSun) const;
  float SkyAt(const StageMesh::Vertex& vertex) const;
  float LampsAt(const StageMesh::Vertex& vertex) const;

 private:
  using Triangle = std::array<Vector3, 3>;
  struct Node { // a box around triangles, halved as long as there are many
    Vector3 low, high;
    uint32_t first = 0; // triangle, or the first of two nodes when `count` is 0
    uint32_t count = 0;
  };

  void Divide(uint32_t index);
  bool IsHidden(const Vector3& from, const Vector3& way, float distance) const;
  static bool Hits(const Triangle& triangle, const Vector3& from, const Vector3& way, float distance);

  const std::vector<StageMesh::Lamp>& lamps_;
  std::vector<Triangle> triangles_;
  std::vector<Node> nodes_;
};

} // namespace stages
