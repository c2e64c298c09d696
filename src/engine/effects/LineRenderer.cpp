/*
 * Builds a band of triangles along a line of points, turned towards the camera. `Prepare` puts the
 * points into world space, measures the line, and sets two vertices at each point, half the width
 * to either side. How far along the line a point lies decides its width, colour and texture
 * coordinate. The camera's place is remembered, so a call without a camera reuses the last one.
 */
#include "engine/effects/LineRenderer.h"

#include "engine/draw/Camera.h"
#include "engine/objects/SceneObject.h"

namespace engine {

std::vector<Vector3> LineRenderer::PointsInWorld() const {
  std::vector<Vector3> inWorld = points;
  if (!isInWorld) {
    for (Vector3& point : inWorld) point = Object().ToWorld(point);
  }
  // Repeats the first point, so that three points become four and the last segment needs no
  // special case.
  if (isClosed && !inWorld.empty()) inWorld.push_back(inWorld.front());
  return inWorld;
}

Bounds LineRenderer::WorldBounds() const {
  std::vector<Vector3> inWorld = PointsInWorld();
  if (inWorld.empty()) return {Object().Position(), {}};
  Bounds bounds{inWorld[0], {}};
  for (const Vector3& point : inWorld) bounds.Encapsulate(point);
  // Without keys the width counts once, as in `Prepare`.
  float widest = widths.keys.empty() ? 1 : 0;
  for (const CurveKey& key : widths.keys) widest = std::max(widest, std::abs(key.value));
  // The absolute value keeps a negative width from shrinking the box. The band reaches only half
  // its width to a side, so this is twice what the widest key needs.
  bounds.extents += std::abs(width) * widest;
  return bounds;
}

void LineRenderer::Prepare(const Camera* camera) {
  if (camera) {
    Matrix4 viewToWorld = inverse(camera->WorldToView());
    eye_ = viewToWorld[3];
    // Without perspective the lines of sight are parallel, so one direction serves the whole line.
    ahead_ = camera->isOrthographic ? std::optional<Vector3>(viewToWorld[2]) : std::nullopt;
  }
  std::vector<Vector3> line = PointsInWorld();
  float whole = 0;
  for (size_t i = 1; i < line.size(); i++) whole += length(line[i] - line[i - 1]);

  std::vector<MeshVertex> vertices;
  std::vector<uint32_t> indices;
  Vector3 across;
  float gone = 0;
  // A single point has no direction, so fewer than two leave the mesh empty.
  for (size_t i = 0; i < line.size() && line.size() > 1; i++) {
    if (i > 0) gone += length(line[i] - line[i - 1]);
    // Points that all coincide have no length to divide by.
    float share = whole > 0 ? gone / whole : 0;
    // At a closed line's ends the direction goes on round the corner.
    const Vector3& before = i > 0 ? line[i - 1] : isClosed ? line[line.size() - 2] : line[0];
    // A closed line's last point equals its first, so the neighbours are one further in: for A, B,
    // C, A both ends lie between C and B. They get the same direction, and the seam closes.
    const Vector3& behind = i + 1 < line.size() ? line[i + 1] : isClosed ? line[1] : line[i];
    // Perpendicular to both the line of sight and the line itself, which turns the band's flat
    // side to the camera.
    Vector3 found = Normalized(cross(ahead_ ? *ahead_ : line[i] - eye_, behind - before));
    if (found != Vector3(0)) across = found; // one that leads into the eye keeps the last
    Vector3 half = across * (width * (widths.keys.empty() ? 1 : widths.Evaluate(share)) * 0.5f);

    MeshVertex vertex;
    vertex.color = Color32(color.Evaluate(share));
    vertex.position = line[i] - half;
    vertex.uv0 = {share, 0};
    vertices.push_back(vertex);
    vertex.position = line[i] + half;
    vertex.uv0 = {share, 1};
    vertices.push_back(vertex);
    if (i == 0) continue;
    // Point i owns vertices 2i and 2i + 1. For i = 1 the triangles are 0, 1, 3 and 0, 3, 2,
    // joining it to the point before.
    auto next = uint32_t(i) * 2;
    for (uint32_t index : {next - 2, next - 1, next + 1, next - 2, next + 1, next}) indices.push_back(index);
  }
  if (!mesh_) mesh_ = std::make_unique<Mesh>(MeshUse::Changes);
  mesh_->SetVertices(vertices);
  mesh_->SetIndices(indices);
}

} // namespace engine
