#include "engine/ui/graphics/SpriteShapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/math/Scalars.h"
#include "engine/ui/graphics/UiMesh.h"

namespace engine {
namespace {

// A stretch of an axis, with the texture coordinates at its ends.
struct Strip {
  float start, end;
  float uvStart, uvEnd;
  bool isBorder;
};

// The strips between two places, each as long as a tile; the last one is cut.
void AddTiles(std::vector<Strip>& strips, const Strip& whole, float tile) {
  constexpr float mostTiles = 128; // of a single pixel each there would be thousands
  float length = whole.end - whole.start;
  if (length <= 0) return;
  if (tile <= 0) tile = length;
  tile = std::max(tile, length / mostTiles);
  for (float start = whole.start; start < whole.end - tile * 0.001f; start += tile) {
    float share = std::min((whole.end - start) / tile, 1.0f);
    strips.push_back({start, start + tile * share, whole.uvStart, Lerp(whole.uvStart, whole.uvEnd, share), false});
  }
}

// How a bordered sprite lies along one axis.
std::vector<Strip> StripsAlong(int axis, const Sprite& sprite, const Rect& rect, bool isTiled) {
  Vector4 outer = sprite.OuterUv(), inner = sprite.InnerUv();
  Vector4 border = max(sprite.Border(), sprite.Padding()) / sprite.pixelsPerUnit;
  Vector4 padding = sprite.Padding() / sprite.pixelsPerUnit;
  float start = rect.Min()[axis], end = rect.Max()[axis];
  float tile = sprite.Size()[axis] / sprite.pixelsPerUnit - border[axis] - border[axis + 2];
  float shrink = std::min((end - start) / std::max(border[axis] + border[axis + 2], 0.001f), 1.0f);
  border *= shrink;
  padding *= shrink;

  // Where the padding is as wide as the border, the inner part begins with the picture.
  bool hasLower = border[axis] > padding[axis], hasUpper = border[axis + 2] > padding[axis + 2];
  Strip middle = {start + border[axis], end - border[axis + 2], hasLower ? inner[axis] : outer[axis],
                  hasUpper ? inner[axis + 2] : outer[axis + 2], false};
  std::vector<Strip> strips;
  if (hasLower) strips.push_back({start + padding[axis], middle.start, outer[axis], middle.uvStart, true});
  AddTiles(strips, middle, isTiled ? tile : 0);
  if (hasUpper) strips.push_back({middle.end, end - padding[axis + 2], middle.uvEnd, outer[axis + 2], true});
  return strips;
}

// The part of a rectangle between two points, which are shares of its size.
void AddPart(UiMesh& mesh, const Rect& place, const Vector4& uv, const Color32& color, Vector2 from, Vector2 to) {
  Vector2 uvMin(uv), uvSize = Vector2(uv.z, uv.w) - uvMin;
  mesh.AddQuad(Rect::FromMinMax(place.Min() + place.Size() * from, place.Min() + place.Size() * to),
               Vector4(uvMin + uvSize * from, uvMin + uvSize * to), color);
}

// In the unit square.
Vector2 PointOf(FillOrigin origin) {
  static constexpr Vector2 points[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}, {0, 0}, {0, 1}, {1, 1}, {1, 0}};
  return points[std::clamp(int(origin), 0, 7)];
}

// Where a ray from a point of the unit square leaves it.
Vector2 EdgeOfSquare(const Vector2& from, float angle) {
  Vector2 direction(std::cos(angle), std::sin(angle));
  float length = 2;
  for (int axis = 0; axis < 2; axis++) {
    if (std::abs(direction[axis]) < 1e-6f) continue;
    float room = direction[axis] > 0 ? 1 - from[axis] : -from[axis];
    length = std::min(length, room / direction[axis]);
  }
  return from + direction * length;
}

// What a hand that turns around the center sweeps over in the unit square: its corners, beginning at the center.
std::vector<Vector2> SweptArea(const Filling& filling) {
  constexpr float pi = std::numbers::pi_v<float>;
  Vector2 origin = PointOf(filling.origin);
  bool isCorner = filling.origin >= FillOrigin::LowerLeft;
  if (isCorner != (filling.method == FillMethod::Radial90)) origin = isCorner ? Vector2(0.5f, 0) : Vector2(0, 0);
  Vector2 inward = Vector2(0.5f) - origin;
  Vector2 center = filling.method == FillMethod::Radial360 ? Vector2(0.5f) : origin;
  float whole = filling.method == FillMethod::Radial90 ? pi / 2 : filling.method == FillMethod::Radial180 ? pi : 2 * pi;
  float turn = filling.clockwise ? -1 : 1;
  float start = std::atan2(inward.y, inward.x) - turn * whole / 2, sweep = whole * filling.amount;

  struct Corner {
    float turned; // from the start
    Vector2 point;
  };
  std::vector<Corner> corners = {{0, EdgeOfSquare(center, start)}, {sweep, EdgeOfSquare(center, start + turn * sweep)}};
  for (Vector2 point : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    Vector2 way = point - center;
    if (way == Vector2(0)) continue;
    float turned = Repeat((std::atan2(way.y, way.x) - start) * turn, 2 * pi);
    if (turned > 0 && turned < sweep) corners.push_back({turned, point});
  }
  std::ranges::stable_sort(corners, {}, &Corner::turned);
  std::vector<Vector2> area = {center};
  for (const Corner& corner : corners) area.push_back(corner.point);
  return area;
}

void AddSwept(UiMesh& mesh, const Rect& place, const Vector4& uv, const Color32& color, const Filling& filling) {
  int32_t first = mesh.VertexCount();
  Vector2 uvMin(uv), uvSize = Vector2(uv.z, uv.w) - uvMin;
  for (const Vector2& point : SweptArea(filling)) {
    UiVertex vertex;
    vertex.position = Vector3(place.Min() + place.Size() * point, 0);
    vertex.uv0 = Vector4(uvMin + uvSize * point, 0, 0);
    vertex.color = color;
    mesh.AddVertex(vertex);
  }
  for (int32_t i = first + 2; i < mesh.VertexCount(); i++) mesh.AddTriangle(first, i - 1, i);
}

} // namespace

Rect PlaceOfSprite(const Sprite& sprite, bool preserveAspect, const Vector2& pivot, Rect rect) {
  Vector2 size = sprite.Size();
  if (size.x <= 0 || size.y <= 0) return rect;
  if (preserveAspect && rect.width > 0 && rect.height > 0) {
    Vector2 fitting = size * std::min(rect.width / size.x, rect.height / size.y);
    Vector2 corner = rect.Min() + (rect.Size() - fitting) * pivot;
    rect = Rect::FromMinMax(corner, corner + fitting);
  }
  const Vector4& padding = sprite.Padding();
  Vector2 from = Vector2(padding.x, padding.y) / size, to = 1.0f - Vector2(padding.z, padding.w) / size;
  return Rect::FromMinMax(rect.Min() + rect.Size() * from, rect.Min() + rect.Size() * to);
}

void AddBorderedSprite(UiMesh& mesh, const Sprite& sprite, const Rect& rect, const Color32& color, bool isTiled,
                       bool hasCenter) {
  std::vector<Strip> columns = StripsAlong(0, sprite, rect, isTiled), rows = StripsAlong(1, sprite, rect, isTiled);
  for (const Strip& row : rows) {
    for (const Strip& column : columns) {
      if (!hasCenter && !row.isBorder && !column.isBorder) continue;
      mesh.AddQuad(Rect::FromMinMax({column.start, row.start}, {column.end, row.end}),
                   {column.uvStart, row.uvStart, column.uvEnd, row.uvEnd}, color);
    }
  }
}

void AddFilled(UiMesh& mesh, const Rect& place, const Vector4& uv, const Color32& color, const Filling& filling) {
  float amount = filling.amount;
  if (amount <= 0) return;
  if (amount >= 1) {
    mesh.AddQuad(place, uv, color);
  } else if (filling.method == FillMethod::Horizontal) {
    bool fromRight = filling.origin == FillOrigin::Right;
    AddPart(mesh, place, uv, color, {fromRight ? 1 - amount : 0, 0}, {fromRight ? 1 : amount, 1});
  } else if (filling.method == FillMethod::Vertical) {
    bool fromTop = filling.origin == FillOrigin::Top;
    AddPart(mesh, place, uv, color, {0, fromTop ? 1 - amount : 0}, {1, fromTop ? 1 : amount});
  } else {
    AddSwept(mesh, place, uv, color, filling);
  }
}

} // namespace engine
