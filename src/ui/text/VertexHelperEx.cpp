/*
 * Takes four vertices as one quad, whose first and third are opposite corners; they tell whether
 * it shows and how far it reaches.
 */
#include "ui/text/VertexHelperEx.h"

#include <algorithm>

using engine::Rect;
using engine::UiVertex;
using engine::Vector2;

namespace VertexHelperEx {

bool IsSeen(std::span<const UiVertex> vertices, size_t quad) {
  return vertices[quad * 4].position != vertices[quad * 4 + 2].position;
}

std::optional<Rect> GetRect(std::span<const UiVertex> vertices, size_t begin, size_t end) {
  std::optional<Rect> box;
  // Cut to the whole quads there are, so the end may lie beyond the mesh.
  for (size_t quad = begin; quad < std::min(end, vertices.size() / 4); quad++) {
    if (!IsSeen(vertices, quad)) continue;
    const Vector2 upperLeft(vertices[quad * 4].position), lowerRight(vertices[quad * 4 + 2].position);
    // With y upwards, corners (2, 9) and (6, 4) give the least point (2, 4) and the most (6, 9).
    const Vector2 least(upperLeft.x, lowerRight.y), most(lowerRight.x, upperLeft.y);
    box = box ? Rect::FromMinMax(min(box->Min(), least), max(box->Max(), most)) : Rect::FromMinMax(least, most);
  }
  return box;
}

void Move(std::span<UiVertex> vertices, const Vector2& way) {
  for (UiVertex& vertex : vertices) vertex.position += engine::Vector3(way, 0);
}

} // namespace VertexHelperEx
