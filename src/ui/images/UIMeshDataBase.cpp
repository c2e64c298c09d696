/*
 * Appends the built form to a widget's mesh, then moves and tints only the appended vertices, so
 * built_ stays reusable.
 */
#include "ui/images/UIMeshDataBase.h"

#include <algorithm>

namespace {

uint8_t Times(uint8_t channel, float factor) {
  // Clamped because a byte can't hold more: 200 times 1.5 becomes 255.
  return uint8_t(std::clamp(float(channel) * factor, 0.0f, 255.0f));
}

} // namespace

void UIMeshDataBase::AddBuilt(engine::UiMesh& mesh, const engine::Color& color, const engine::Vector2& offset) const {
  const auto first = size_t(mesh.VertexCount());
  mesh.AddVertices(built_.Vertices(), built_.Indices());
  for (engine::UiVertex& vertex : mesh.Vertices().subspan(first)) {
    vertex.position += engine::Vector3(offset, 0);
    const engine::Color32 own = vertex.color;
    vertex.color = {Times(own.r, color.r), Times(own.g, color.g), Times(own.b, color.b), Times(own.a, color.a)};
  }
}
