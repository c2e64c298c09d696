/*
 * Gathers bodies into one triangle mesh, and later works out how much light reaches each vertex. A
 * body is split finer near the middle, moved to its place, and given vertices that neighbouring
 * faces share where their normals agree. Light reads the finished vertices and writes only the
 * light values, so it has to run after the last Add and before ToRecord, which copies what is
 * there.
 */
#include "StageMesh.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "LightRays.h"

namespace stages {
namespace {

// Corners this near to the middle are looked at closely, so light changes finely there.
constexpr float nearMiddle = 14, finestEdge = 1.1f;

struct Surface {
  std::vector<Vector3> faceNormals;         // as long as the faces are large
  std::vector<std::vector<uint32_t>> faces; // around each point

  explicit Surface(const Solid& solid) : faces(solid.points.size()) {
    for (const auto& [a, b, c] : solid.faces) {
      for (const uint32_t point : {a, b, c}) faces[point].push_back(uint32_t(faceNormals.size()));
      // The cross product is twice as long as the triangle is large, so big faces weigh more when
      // normals are summed.
      faceNormals.push_back(cross(solid.points[b] - solid.points[a], solid.points[c] - solid.points[a]));
    }
  }

  // Of a point on one of its faces: faces beyond a sharp edge don't count.
  Vector3 NormalAt(uint32_t point, uint32_t face, float leastCosine) const {
    const Vector3 own = engine::Normalized(faceNormals[face]);
    Vector3 normal(0);
    for (const uint32_t other : faces[point]) {
      // The lengths count in the sum but not in the comparison. At 40 degrees the cosine is about
      // .77, so the sides of a box keep apart.
      if (dot(own, engine::Normalized(faceNormals[other])) >= leastCosine) normal += faceNormals[other];
    }
    return engine::Normalized(normal);
  }
};

} // namespace

void StageMesh::Add(Solid solid, const Matrix4& place, const Paint& paint, float sharpness) {
  solid.FaceOutwards();
  const auto [low, high] = std::ranges::minmax(solid.points, {}, &Vector3::y);
  const float bottom = low.y, height = high.y - low.y;
  // A flat body has no height to divide by and takes the low colour throughout.
  const auto color = [&](const Vector3& point) { return paint.At(height > 0 ? (point.y - bottom) / height : 0); };
  Add(std::move(solid), place, {.color = color, .glows = paint.glows, .sharpness = sharpness});
}

void StageMesh::Add(Solid solid, const Matrix4& place, const Look& look) {
  const Vector3 middle(place[3]);
  const float distance = length(Vector2(middle.x, middle.z)), size = length(Vector3(place[1]));
  // The edge is measured in the body's own units: at a scale of 2, .55 becomes 1.1 once placed.
  if (distance > 0 && distance < nearMiddle && !look.glows && !solid.IsThin()) solid.Split(finestEdge / size);
  // Copied after the split, so that indices match, and before placing, since colours go by the
  // body's own places.
  const std::vector<Vector3> own = solid.points;
  for (Vector3& point : solid.points) point = Vector3(place * engine::Vector4(point, 1));

  const Surface surface(solid);
  const float leastCosine = std::cos(glm::radians(look.sharpness));
  std::map<std::array<int, 4>, uint32_t> made; // by point and normal
  for (uint32_t face = 0; face < solid.faces.size(); face++) {
    // A face without area has no direction to normalize.
    if (dot(surface.faceNormals[face], surface.faceNormals[face]) < 1e-14f) continue;
    for (const uint32_t point : solid.faces[face]) {
      const Vector3 normal =
          look.lit ? engine::Normalized(solid.points[point] - Vector3(place * engine::Vector4(*look.lit, 1)))
                   : surface.NormalAt(point, face, leastCosine);
      // Steps of 1/60 let normals that differ only by rounding share a vertex.
      const glm::ivec3 rounded(round(normal * 60.0f));
      const auto [index, isNew] =
          made.try_emplace({int(point), rounded.x, rounded.y, rounded.z}, uint32_t(vertices.size()));
      if (isNew) {
        Color color = look.color(own[point]);
        color.a = look.glows ? 1 : 0;
        vertices.push_back({.position = solid.points[point], .normal = normal, .color = color});
      }
      indices.push_back(index->second);
    }
  }
}

void StageMesh::Light(const Vector3& towardsSun, const StageMesh& around) {
  const LightRays rays(around);
  for (Vertex& vertex : vertices) {
    vertex.sunAndSky = {rays.SunAt(vertex, towardsSun), rays.SkyAt(vertex)};
    vertex.lamps = rays.LampsAt(vertex);
  }
}

MeshRecord StageMesh::ToRecord() const {
  MeshRecord record;
  for (const Vertex& vertex : vertices) {
    record.positions.push_back(vertex.position);
    record.normals.push_back(vertex.normal);
    const engine::Color32 color(vertex.color);
    record.colors.insert(record.colors.end(), {color.r, color.g, color.b, color.a});
    record.uv0.push_back(vertex.sunAndSky);
    record.uv1.push_back({vertex.lamps, 0});
  }
  record.indices = indices;
  return record;
}

} // namespace stages
