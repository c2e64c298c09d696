#include "engine/ui/graphics/UiMesh.h"

#include <algorithm>

namespace engine {

void UiMesh::Clear() {
  vertices_.clear();
  indices_.clear();
}

void UiMesh::AddVertices(std::span<const UiVertex> vertices, std::span<const int32_t> indices) {
  int32_t first = VertexCount();
  vertices_.insert(vertices_.end(), vertices.begin(), vertices.end());
  for (int32_t index : indices) indices_.push_back(first + index);
}

void UiMesh::AddQuads(std::span<const UiVertex> corners) {
  int32_t first = VertexCount(), end = first + int32_t(corners.size() / 4 * 4);
  vertices_.insert(vertices_.end(), corners.begin(), corners.begin() + (end - first));
  for (int32_t n = first; n < end; n += 4) indices_.insert(indices_.end(), {n, n + 1, n + 2, n + 2, n + 3, n});
}

void UiMesh::AddQuad(const Rect& place, const Vector4& uv, const Color32& color) {
  Vector2 min = place.Min(), max = place.Max();
  UiVertex corners[4];
  for (UiVertex& corner : corners) corner.color = color;
  corners[0].position = {min, 0};
  corners[0].uv0 = {uv.x, uv.y, 0, 0};
  corners[1].position = {min.x, max.y, 0};
  corners[1].uv0 = {uv.x, uv.w, 0, 0};
  corners[2].position = {max, 0};
  corners[2].uv0 = {uv.z, uv.w, 0, 0};
  corners[3].position = {max.x, min.y, 0};
  corners[3].uv0 = {uv.z, uv.y, 0, 0};
  AddQuads(corners);
}

void UiMesh::AddTriangleStream(std::span<const UiVertex> corners) {
  int32_t first = VertexCount(), count = int32_t(corners.size() / 3 * 3);
  vertices_.insert(vertices_.end(), corners.begin(), corners.begin() + count);
  for (int32_t i = 0; i < count; i++) indices_.push_back(first + i);
}

void UiMesh::GetTriangleStream(std::vector<UiVertex>& corners) const {
  corners.reserve(corners.size() + indices_.size());
  for (size_t i = 0; i + 2 < indices_.size(); i += 3) {
    auto triangle = std::span(indices_).subspan(i, 3);
    bool isThere = std::ranges::all_of(triangle, [&](int32_t index) { return uint32_t(index) < vertices_.size(); });
    if (!isThere) continue;
    for (int32_t index : triangle) corners.push_back(vertices_[size_t(index)]);
  }
}

} // namespace engine
