#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vectors.h"

namespace engine {

// A corner of what a widget draws. Shaders get its position, colour and uv0; the rest is there for mesh effects.
struct UiVertex {
  Vector3 position;
  Vector3 normal{0, 0, -1};
  Vector4 tangent{1, 0, 0, -1};
  Color32 color{255, 255, 255};
  Vector4 uv0; // of the widget's texture, or of the glyph atlas when z is ShowsGlyph
  Vector4 uv1;
  Vector4 uv2;
  Vector4 uv3;

  static constexpr float ShowsGlyph = 1;
};

// The triangles of a widget while they are built: by the widget first, then by the mesh effects beside it.
class UiMesh {
 public:
  void Clear();
  bool IsEmpty() const { return vertices_.empty(); }
  int VertexCount() const { return int(vertices_.size()); }
  std::span<UiVertex> Vertices() { return vertices_; }
  std::span<const UiVertex> Vertices() const { return vertices_; }
  std::span<const int32_t> Indices() const { return indices_; } // three a triangle

  void AddVertex(const UiVertex& vertex) { vertices_.push_back(vertex); }
  void AddTriangle(int32_t a, int32_t b, int32_t c) { indices_.insert(indices_.end(), {a, b, c}); }
  // The indices count from the first of these vertices.
  void AddVertices(std::span<const UiVertex> vertices, std::span<const int32_t> indices);

  // Each four vertices are a quad: the triangles of their corners 0, 1, 2 and 2, 3, 0.
  void AddQuads(std::span<const UiVertex> corners);
  // An upright one. Its texture coordinates are left, bottom, right, top.
  void AddQuad(const Rect& place, const Vector4& uv, const Color32& color);

  // As a stream: three vertices for each triangle, which share none.
  void AddTriangleStream(std::span<const UiVertex> corners);
  void GetTriangleStream(std::vector<UiVertex>& corners) const; // adds to the list

 private:
  std::vector<UiVertex> vertices_;
  std::vector<int32_t> indices_;
};

} // namespace engine
