#pragma once

#include <array>
#include <cstdint>
#include <numbers>
#include <random>
#include <vector>

#include "engine/math/Vectors.h"

namespace stages {

using engine::Vector2;
using engine::Vector3;

inline constexpr float circle = 2 * std::numbers::pi_v<float>; // the whole turn

// A body of triangles before it is placed. Where faces share points, the surface goes on.
struct Solid {
  using Face = std::array<uint32_t, 3>;

  std::vector<Vector3> points;
  std::vector<Face> faces;

  uint32_t Add(const Vector3& point);
  void AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d);
  // Closed ones show their outside, whichever way they were put together.
  void FaceOutwards();
  // Halves longer edges, so that light can change along them.
  void Split(float longestEdge);
  // Posts and beams, which need no corners along their way.
  bool IsThin() const;

 private:
  bool SplitOnce(float longestEdge);
};

// Numbers by chance that stay the same for a stage.
using Chance = std::minstd_rand;
float Any(Chance& chance); // from 0 to 1

// A profile turned around the upright axis: radius and height of each ring.
Solid TurnedSolid(int sides, const std::vector<Vector2>& profile);
Solid BoxSolid(const Vector3& size, const Vector3& bottom);
// An upright outline with a thickness; all of its corners can be seen from its middle.
Solid ExtrudedSolid(const std::vector<Vector2>& outline, float thickness);
std::vector<Vector2> GearOutline(int teeth, float radius, float depth);
Solid BudSolid(float radius, const Vector3& middle); // a ball of eight sides
Solid LumpSolid(float radius, float height, const Vector3& bottom, Chance& chance);
Solid LeavesOnLump(int count, float radius, float height, const Vector3& bottom, Chance& chance);
Solid BladesSolid(int count, float radius, float height, Chance& chance); // grass

} // namespace stages
