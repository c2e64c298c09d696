/*
 * Copies the triangles of a mesh into a tree of boxes and answers how much sun, sky and lamplight
 * reaches a vertex by sending rays through it. The constructor builds the whole tree; afterwards
 * the queries only read it. Each of them starts its rays a little off the surface and asks
 * IsHidden, which skips boxes the ray misses and tests the triangles in the rest.
 */
#include "LightRays.h"

#include <algorithm>
#include <cmath>

namespace stages {
namespace {

// From just outside of the surface, past what lies flat on it.
Vector3 StartOf(const StageMesh::Vertex& vertex) {
  return vertex.position + vertex.normal * 0.1f + Vector3(0, 0.05f, 0);
}

// Two directions at right angles to one, and to each other.
std::array<Vector3, 2> Across(const Vector3& way) {
  // Crossing with Up would give almost nothing for an upright direction, so those use Right. `way`
  // must have length 1 for the second direction to have it too.
  const Vector3 side = engine::Normalized(cross(std::abs(way.y) < 0.9f ? engine::Up : engine::Right, way));
  return {side, cross(way, side)};
}

} // namespace

// The lamps are kept by reference, so the mesh has to outlive this object; the triangles are
// copied.
LightRays::LightRays(const StageMesh& mesh) : lamps_(mesh.lamps) {
  for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
    const auto corner = [&](size_t k) -> const StageMesh::Vertex& { return mesh.vertices[mesh.indices[i + k]]; };
    if (corner(0).color.a > 0) continue; // light passes lamps and windows
    triangles_.push_back({corner(0).position, corner(1).position, corner(2).position});
  }
  nodes_.push_back({.first = 0, .count = uint32_t(triangles_.size())});
  Divide(0);
}

void LightRays::Divide(uint32_t index) {
  // A copy, because the push_back calls below may move nodes_ and leave a reference dangling. It
  // is written back before the recursion.
  Node node = nodes_[index];
  node.low = Vector3(1e9f);
  node.high = Vector3(-1e9f);
  for (uint32_t i = node.first; i < node.first + node.count; i++) {
    for (const Vector3& corner : triangles_[i]) {
      node.low = min(node.low, corner);
      node.high = max(node.high, corner);
    }
  }
  constexpr uint32_t few = 6;
  if (node.count <= few) {
    nodes_[index] = node;
    return;
  }
  const Vector3 size = node.high - node.low;
  const int axis = size.x > size.y && size.x > size.z ? 0 : size.y > size.z ? 1 : 2;
  const auto first = triangles_.begin() + node.first;
  const uint32_t half = node.count / 2;
  // Sorts by the sum of the corners, which orders like the centres. Only this node's own range is
  // rearranged, so the ranges of other nodes stay right. 20 triangles become 10 and 10, then four
  // leaves of 5.
  std::nth_element(first, first + half, first + node.count, [axis](const Triangle& a, const Triangle& b) {
    return a[0][axis] + a[1][axis] + a[2][axis] < b[0][axis] + b[1][axis] + b[2][axis];
  });
  const auto halves = uint32_t(nodes_.size());
  // Both halves are added before either is divided, so they lie side by side and one index is
  // enough to find them.
  nodes_.push_back({.first = node.first, .count = half});
  nodes_.push_back({.first = node.first + half, .count = node.count - half});
  node.first = halves;
  node.count = 0;
  nodes_[index] = node;
  Divide(halves);
  Divide(halves + 1);
}

bool LightRays::Hits(const Triangle& triangle, const Vector3& from, const Vector3& way, float distance) {
  const auto& [p, q, r] = triangle;
  const Vector3 e1 = q - p, e2 = r - p, h = cross(way, e2);
  // Near zero when the ray runs along the triangle or the triangle has no area. The sign is not
  // looked at, so triangles block from both sides.
  const float size = dot(e1, h);
  if (std::abs(size) < 1e-9f) return false;
  const Vector3 s = (from - p) / size;
  const float u = dot(s, h);
  if (u < 0 || u > 1) return false;
  const Vector3 k = cross(s, e1);
  const float v = dot(way, k), t = dot(e2, k);
  // t counts in lengths of `way`, which must therefore be 1 long for `distance` to be in the units
  // of the mesh.
  return v >= 0 && u + v <= 1 && t > 1e-4f && t < distance;
}

bool LightRays::IsHidden(const Vector3& from, const Vector3& way, float distance) const {
  const Vector3 inverted = 1.0f / way;
  uint32_t open[64] = {0}; // nodes are halved, so that many are never open at once
  int count = 1;
  while (count > 0) {
    const Node& node = nodes_[open[--count]];
    const Vector3 a = (node.low - from) * inverted, b = (node.high - from) * inverted;
    const Vector3 in = min(a, b), out = max(a, b);
    // The ray misses the box if it enters along one axis only after it has left along another, or
    // beyond `distance`.
    if (std::max({in.x, in.y, in.z, 0.0f}) > std::min({out.x, out.y, out.z, distance})) continue;
    // A mesh without triangles leaves a root with both numbers 0, which has no halves to open.
    // Halves never start at node 0, so first > 0 tells a divided node.
    if (node.count == 0 && node.first > 0) {
      open[count++] = node.first;
      open[count++] = node.first + 1;
      continue;
    }
    for (uint32_t i = node.first; i < node.first + node.count; i++) {
      if (Hits(triangles_[i], from, way, distance)) return true;
    }
  }
  return false;
}

// Four rays, so that the shadow has a soft edge.
float LightRays::SunAt(const StageMesh::Vertex& vertex, const Vector3& towardsSun) const {
  // Surfaces turned slightly away still get sun. The angle doesn't weaken the result; it only
  // decides whether rays are sent.
  if (dot(vertex.normal, towardsSun) <= -0.2f) return 0;
  const auto [side, up] = Across(towardsSun);
  float sun = 0;
  for (const Vector2& offset : {Vector2(1, 1), Vector2(-1, 1), Vector2(1, -1), Vector2(-1, -1)}) {
    const Vector3 way = engine::Normalized(towardsSun + (side * offset.x + up * offset.y) * 0.02f);
    if (!IsHidden(StartOf(vertex), way, 80)) sun += 0.25f;
  }
  return sun;
}

// Rays in all directions, more of them upright, as light counts.
float LightRays::SkyAt(const StageMesh::Vertex& vertex) const {
  constexpr int rays = 28;
  constexpr float goldenAngle = 2.39996f;
  const auto [x, z] = Across(vertex.normal);
  int open = 0;
  for (int i = 0; i < rays; i++) {
    // The square root spreads points evenly over a disc; raising them onto the half ball around
    // the normal then crowds the rays towards the normal.
    const float angle = goldenAngle * float(i), radius = std::sqrt((float(i) + 0.5f) / rays);
    const Vector3 way = x * (std::cos(angle) * radius) + z * (std::sin(angle) * radius) +
                        vertex.normal * std::sqrt(1 - radius * radius);
    // What comes from below is light of the ground, unless that is very near.
    if (!IsHidden(StartOf(vertex), way, way.y < -0.05f ? 0.2f : 9)) open++;
  }
  // With 14 of the 28 rays open this gives 0.7.
  return 0.4f + 0.6f * float(open) / rays; // light finds its way into every corner
}

float LightRays::LampsAt(const StageMesh::Vertex& vertex) const {
  const Vector3 from = StartOf(vertex);
  float light = 0;
  for (const StageMesh::Lamp& lamp : lamps_) {
    const Vector3 way = lamp.place - from;
    const float distance = length(way), rest = 1 - distance / lamp.reach;
    if (rest <= 0) continue;
    // Falls with the square of the rest, and a quarter reaches surfaces that face away. At half
    // the reach, that is 0.25 facing the lamp and 0.0625 turned from it.
    const float strength = rest * rest * (0.25f + 0.75f * std::max(dot(vertex.normal, way / distance), 0.0f));
    // Weak light is dropped before the costly ray. The ray stops 0.2 short, so that what lies
    // right around the lamp doesn't block it.
    if (strength > 0.01f && !IsHidden(from, way / distance, distance - 0.2f)) light += strength;
  }
  return light;
}

} // namespace stages
