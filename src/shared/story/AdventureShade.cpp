/*
 * Fills its rectangle with one colour except for a list of rectangular holes. SetHoles keeps the
 * list and marks the mesh as dirty, and OnPopulateMesh builds the quads from it; an equal list
 * changes nothing.
 */
#include "shared/story/AdventureShade.h"

#include <algorithm>

#include "engine/ui/graphics/UiMesh.h"

void AdventureShade::SetHoles(const std::vector<engine::Rect>& holes) {
  if (holes == holes_) return;
  holes_ = holes;
  SetVerticesDirty();
}

// The edges of the holes cut the screen into fields; those outside of all holes are dark.
void AdventureShade::OnPopulateMesh(engine::UiMesh& mesh) {
  const engine::Rect whole = PixelAdjustedRect();
  std::vector<float> xs{whole.Min().x, whole.Max().x}, ys{whole.Min().y, whole.Max().y};
  for (const engine::Rect& hole : holes_) {
    for (const engine::Vector2& corner : {hole.Min(), hole.Max()}) {
      // A hole that reaches over the edge would otherwise add fields outside the rectangle.
      xs.push_back(std::clamp(corner.x, whole.Min().x, whole.Max().x));
      ys.push_back(std::clamp(corner.y, whole.Min().y, whole.Max().y));
    }
  }
  std::ranges::sort(xs);
  std::ranges::sort(ys);
  // One hole inside gives four edges each way and so nine fields, of which eight are drawn.
  for (size_t i = 0; i + 1 < xs.size(); i++) {
    for (size_t j = 0; j + 1 < ys.size(); j++) {
      const engine::Rect field = engine::Rect::FromMinMax({xs[i], ys[j]}, {xs[i + 1], ys[j + 1]});
      // The centre speaks for the whole field, since no edge of a hole runs through the inside of
      // one.
      const auto isLit = [&field](const engine::Rect& hole) { return hole.Contains(field.Center()); };
      if (std::ranges::none_of(holes_, isLit)) mesh.AddQuad(field, {0, 0, 1, 1}, engine::Color32(GetColor()));
    }
  }
}
