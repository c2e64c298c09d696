/*
 * Draws a form from plain per-vertex lists. Draw builds the mesh on first use and after Dirty,
 * then hands it to AddBuilt for the colour; the widget's rectangle is ignored, so its size never
 * causes a rebuild.
 */
#include "ui/images/UIMeshPrimitiveData.h"

#include <algorithm>
#include <utility>

#include "core/objects/SettingsClass.h"

using engine::UiVertex;

namespace {

const SettingsClass<UIMeshPrimitiveData> registeredUIMeshPrimitiveData;

template <class T, class Set>
void Spread(std::span<UiVertex> vertices, const std::vector<T>& values, Set set) {
  // An empty list leaves the vertices at their defaults.
  if (values.empty()) return;
  // With four vertices and two values the first vertex takes value 0, the other three value 1.
  for (size_t i = 0; i < vertices.size(); i++) set(vertices[i], values[std::min(i, values.size() - 1)]);
}

} // namespace

void UIMeshPrimitiveData::Draw(engine::UiMesh& mesh, const engine::Color& color, const engine::RectTransform&) {
  if (!IsValid()) return;
  // Clears the flag as it reads it, so one change costs one build however many widgets share the
  // form.
  if (std::exchange(isDirty_, false)) Build();
  AddBuilt(mesh, color, {0, 0});
}

void UIMeshPrimitiveData::Build() {
  using engine::Vector2, engine::Vector4;
  std::vector<UiVertex> vertices(positions.size());
  Spread(vertices, positions, [](UiVertex& vertex, const Vector2& at) { vertex.position = {at, 0}; });
  Spread(vertices, colors, [](UiVertex& vertex, const engine::Color& color) { vertex.color = engine::Color32(color); });
  Spread(vertices, normals, [](UiVertex& vertex, const engine::Vector3& normal) { vertex.normal = normal; });
  Spread(vertices, tangents, [](UiVertex& vertex, const Vector4& tangent) { vertex.tangent = tangent; });
  Spread(vertices, uv0s, [](UiVertex& vertex, const Vector2& uv) { vertex.uv0 = {uv, 0, 0}; });
  Spread(vertices, uv1s, [](UiVertex& vertex, const Vector2& uv) { vertex.uv1 = {uv, 0, 0}; });
  Spread(vertices, uv2s, [](UiVertex& vertex, const Vector2& uv) { vertex.uv2 = {uv, 0, 0}; });
  Spread(vertices, uv3s, [](UiVertex& vertex, const Vector2& uv) { vertex.uv3 = {uv, 0, 0}; });
  built_.Clear();
  built_.AddVertices(vertices, indexList);
}
