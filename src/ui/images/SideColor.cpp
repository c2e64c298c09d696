/*
 * Multiplies vertex colours by a horizontal and a vertical blend. ModifyMesh picks the area,
 * either the widget's bounds or each quad's own, and Tint places the vertices within it. Meshes
 * without four vertices and six indices per quad stay untouched.
 */
#include "ui/images/SideColor.h"

#include "engine/math/Scalars.h"
#include "engine/ui/graphics/UiMesh.h"
#include "ui/root/UIUtility.h"

using engine::Lerp;
using engine::Vector2;

void SideColor::ModifyMesh(engine::UiMesh& mesh) {
  const std::span<engine::UiVertex> vertices = mesh.Vertices();
  if (vertices.size() % 4 != 0 || mesh.Indices().size() != vertices.size() / 4 * 6) return; // not made of quads
  if (rangeType == RangeType::Rect) {
    const engine::Bounds bounds = UIUtility::CalculateRelativeRectTransformBounds(Object(), Object());
    return Tint(vertices, engine::Rect::FromMinMax(Vector2(bounds.Min()), Vector2(bounds.Max())));
  }
  for (size_t i = 0; i < vertices.size(); i += 4) {
    const std::span<engine::UiVertex> quad = vertices.subspan(i, 4);
    Vector2 min(quad[0].position), max = min;
    for (const engine::UiVertex& corner : quad) {
      min = glm::min(min, Vector2(corner.position));
      max = glm::max(max, Vector2(corner.position));
    }
    Tint(quad, engine::Rect::FromMinMax(min, max));
  }
}

void SideColor::Tint(std::span<engine::UiVertex> vertices, const engine::Rect& range) const {
  // A flat area has no sides to blend between, and the division below would be by zero.
  if (range.width <= 0 || range.height <= 0) return;
  for (engine::UiVertex& vertex : vertices) {
    const Vector2 place = (Vector2(vertex.position) - range.Min()) / range.Size();
    // A vertex at 0.25 of the width with a shift of 0.25 takes the even mix of left and right.
    const engine::Color across = Lerp(left, right, place.x + shiftHorizontal);
    const engine::Color up = Lerp(bottom, top, place.y + shiftVertical);
    vertex.color = engine::Color32(engine::Color(vertex.color) * across * up);
  }
}
