/*
 * Turns a designed shape into vertices at a widget's size. Scale comes first: it places the
 * vertices and empties malformed index lists, on which the later steps rely. CalcVertexUV then
 * stretches or tiles the picture, where tiling may replace edge and centre parts by new quads.
 * CalcVertexGradientColor colours the vertices there are by then, and ExcludeTriangle drops
 * triangles which that left invisible. The caller passes one outline for all shapes, so that
 * picture and gradient run on across them.
 */
#include "ui/images/UIMeshUtility.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "engine/math/Scalars.h"

using engine::Rect;
using engine::UiVertex;
using engine::Vector2;
using engine::Vector4;

namespace {

using Sprite = UIMeshStaticDraw::SpriteEx;

const Sprite* SpriteOf(const UIMeshStaticDraw& draw) {
  return draw.spriteExs.empty() ? nullptr : &draw.spriteExs[0];
}

// Leaves what lies inside the border: 100 by 60 with borders 10, 5, 10, 5 gives a tile of 80 by
// 50. It can be zero or less, which callers check.
Vector2 TileOf(const Sprite& sprite) {
  return sprite.size - Vector2(sprite.border) - Vector2(sprite.border.z, sprite.border.w);
}

// The texture coordinates at a share of the inner part.
Vector2 InnerUv(const Vector4& inner, const Vector2& share) {
  return Vector2(inner) + (Vector2(inner.z, inner.w) - Vector2(inner)) * share;
}

Vector2 ShareOf(const UiVertex& vertex, const Rect& bounds) {
  return (Vector2(vertex.position) - bounds.Min()) / max(bounds.Size(), Vector2(1e-6f));
}

// Where the picture begins to repeat, towards each side of the form, and how large a tile is.
struct Tiling {
  // Equal on an axis where all tiles count from one point, different where they come from both
  // sides.
  Vector2 low, high;
  Vector2 tile;
  Vector4 inner;
};

// One of the nine parts: its column from the left and its row from the top.
struct Place {
  int column, row;
};

// A stretch along one axis, the point from which its tiles are counted, and the tiles that it touches.
struct Stretch {
  float start, end;
  float origin;
  float tile;

  // The small tolerance, here and in Last, keeps rounding from adding a sliver of a tile: an end
  // at 3.00001 tiles gives 2 as the last number, just as 2.5 does.
  int First() const { return engine::ToWhole(std::floor((start - origin) / tile + 0.0001f)); }
  int Last() const { return std::max(First(), engine::ToWhole(std::ceil((end - origin) / tile - 0.0001f)) - 1); }
  float StartOf(int number) const { return std::max(start, origin + float(number) * tile); }
  float EndOf(int number) const { return std::min(end, origin + float(number + 1) * tile); }
  // Tiles that are counted downwards are mirrored.
  float ShareAt(float position, int number) const {
    const float share = engine::Clamp01((position - origin) / tile - float(number));
    // A quarter tile below the origin lies in tile -1 at 0.75, which mirrored becomes 0.25.
    return number < 0 ? 1 - share : share;
  }
};

// The middle parts are tiled from both sides and meet half way, unless both count from the same point.
std::vector<Stretch> StretchesAlong(int axis, int third, const Rect& area, const Tiling& tiling) {
  constexpr float mostTiles = 128; // of a single pixel each there would be thousands
  const float start = area.Min()[axis], end = area.Max()[axis], middle = (start + end) / 2;
  const float low = tiling.low[axis], high = tiling.high[axis];
  // Larger tiles replace too many small ones: a length of 1280 with tiles of 1 uses tiles of 10.
  const float tile = std::max(tiling.tile[axis], (end - start) / mostTiles);
  if (third == 0 || low == high) return {{start, end, low, tile}};
  if (third == 2) return {{start, end, high, tile}};
  // From 30 to 130 with origins 0 and 160 and a tile of 32, the halves meet at 80 and hold tiles 0
  // to 2 and -3 to -1.
  return {{start, middle, low, tile}, {middle, end, high, tile}};
}

// Of a part with four corners.
struct Corners {
  Vector2 upperLeft, upperRight, lowerLeft, lowerRight;
};

// Counts indices, not positions, and gives up unless exactly four differ. Upright parts are split
// into upper and lower pairs first, others into left and right, so that a slant of the remaining
// two edges doesn't confuse the order.
std::optional<Corners> FindCorners(const UIMeshDraw& draw, const std::vector<int32_t>& indices, bool isUpright) {
  std::vector<int32_t> distinct;
  for (const int32_t index : indices) {
    if (std::ranges::find(distinct, index) == distinct.end()) distinct.push_back(index);
  }
  if (distinct.size() != 4) return std::nullopt;
  std::array<Vector2, 4> points;
  for (size_t i = 0; i < 4; i++) points[i] = Vector2(draw.vertexList[size_t(distinct[i])].position);
  const auto byX = [](const Vector2& a, const Vector2& b) { return a.x < b.x; };
  const auto byHeight = [](const Vector2& a, const Vector2& b) { return a.y > b.y; };
  if (isUpright) {
    std::stable_sort(points.begin(), points.end(), byHeight);
    if (byX(points[1], points[0])) std::swap(points[0], points[1]);
    if (byX(points[3], points[2])) std::swap(points[2], points[3]);
    return Corners{points[0], points[1], points[2], points[3]};
  }
  std::stable_sort(points.begin(), points.end(), byX);
  if (byHeight(points[1], points[0])) std::swap(points[0], points[1]);
  if (byHeight(points[3], points[2])) std::swap(points[2], points[3]);
  return Corners{points[0], points[2], points[1], points[3]};
}

// Moves a point along an axis onto a slanted edge.
void MoveOnto(Vector2& point, int axis, const Vector2& from, const Vector2& to) {
  const int other = 1 - axis;
  if (from[axis] == to[axis] || from[other] == to[other]) return;
  // On an edge from (0, 0) to (10, 100) a point at height 50 gets x 5.
  point[axis] = engine::Lerp(from[axis], to[axis], (point[other] - from[other]) / (to[other] - from[other]));
}

// Replaces the triangles of a part by tiles.
void AddTiles(UIMeshDraw& draw, UIMeshStaticDraw::Part& part, const Place& place, const Corners& corners,
              const Tiling& tiling) {
  const auto [ul, ur, ll, lr] = corners;
  const Rect area = Rect::FromMinMax(min(min(ul, ur), min(ll, lr)), max(max(ul, ur), max(ll, lr)));
  // The old vertices stay in the list, as neighbouring parts may still index them.
  part.indexList.clear();
  // Rows count from the top but heights grow upwards, so row 0 becomes third 2.
  for (const Stretch& up : StretchesAlong(1, 2 - place.row, area, tiling)) {
    for (const Stretch& across : StretchesAlong(0, place.column, area, tiling)) {
      for (int y = up.First(); y <= up.Last(); y++) {
        for (int x = across.First(); x <= across.Last(); x++) {
          const float left = across.StartOf(x), right = across.EndOf(x), bottom = up.StartOf(y), top = up.EndOf(y);
          Vector2 points[] = {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
          // Parts above and below the centre may slant along their upper and lower edges, side
          // parts along left and right. Only the outermost tiles reach these edges, and that axis
          // has a single stretch here, so First and Last identify them.
          if (place.column == 1 && place.row != 1) {
            if (y == up.Last()) MoveOnto(points[0], 1, ul, ur), MoveOnto(points[1], 1, ul, ur);
            if (y == up.First()) MoveOnto(points[2], 1, ll, lr), MoveOnto(points[3], 1, ll, lr);
          } else if (place.column != 1) {
            if (x == across.First()) MoveOnto(points[0], 0, ll, ul), MoveOnto(points[3], 0, ll, ul);
            if (x == across.Last()) MoveOnto(points[1], 0, lr, ur), MoveOnto(points[2], 0, lr, ur);
          }
          // Each tile gets four vertices of its own, because at a shared border one tile's picture
          // ends where the next begins.
          const auto first = int32_t(draw.vertexList.size());
          for (const Vector2& point : points) {
            UiVertex vertex;
            vertex.position = {point, 0};
            // Taken after the move, so a slanted edge cuts the picture instead of squeezing it.
            vertex.uv0 = {InnerUv(tiling.inner, {across.ShareAt(point.x, x), up.ShareAt(point.y, y)}), 0, 0};
            draw.vertexList.push_back(vertex);
          }
          part.indexList.insert(part.indexList.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
      }
    }
  }
}

// A vertex that stays: at the far end of a tile the picture ends, it doesn't begin anew.
void MapVertex(UiVertex& vertex, const Vector2& origin, const Tiling& tiling) {
  const Vector2 tiles = abs((Vector2(vertex.position) - origin) / tiling.tile);
  // At 2 tiles from the origin, ended is 1 and the share 1; at 2.25 ended is 2 and the share 0.25.
  const Vector2 ended = max(ceil(tiles - 0.0001f) - 1.0f, Vector2(0));
  vertex.uv0 = {InnerUv(tiling.inner, tiles - ended), 0, 0};
}

void MapTiles(UIMeshDraw& draw, const Tiling& tiling) {
  if (draw.parts.size() != 9) {
    if (tiling.low != tiling.high) return; // nothing tells its corners apart
    for (UiVertex& vertex : draw.vertexList) MapVertex(vertex, tiling.low, tiling);
    return;
  }
  for (int i = 0; i < 9; i++) {
    UIMeshStaticDraw::Part& part = draw.parts[size_t(i)];
    const Place place{i % 3, i / 3};
    // Corners keep their vertices and are mapped, not tiled; so are parts in which FindCorners
    // doesn't find four.
    const bool isCorner = place.column != 1 && place.row != 1;
    const auto corners = isCorner ? std::nullopt : FindCorners(draw, part.indexList, place.column != 1);
    if (corners) {
      AddTiles(draw, part, place, *corners, tiling);
      continue;
    }
    // Counts from the side on which the part lies; for types without mirroring both are the same
    // point.
    const Vector2 origin(place.column == 2 ? tiling.high.x : tiling.low.x,
                         place.row == 0 ? tiling.high.y : tiling.low.y);
    for (const int32_t index : part.indexList) MapVertex(draw.vertexList[size_t(index)], origin, tiling);
  }
}

// Takes a size at which no tile is cut off, where the form allows that.
Vector2 CalcUVSnapSize(const Sprite& sprite, const Rect& designed, Vector2 size) {
  const Vector2 tile = TileOf(sprite), end = designed.Max();
  for (int axis = 0; axis < 2; axis++) {
    if (tile[axis] <= 0 || end[axis] > tile[axis]) continue;
    const float length = std::max(size[axis], designed.Size()[axis]);
    const float tiles = std::trunc(length / tile[axis]);
    // A cut means that a tile border falls inside the far corner. With a tile of 50 and a corner
    // of 20, a length of 160 has a border at 150 and grows to 170, while 150 and 180 stay.
    const bool isCut = tiles != std::trunc((length - end[axis]) / tile[axis]) && tiles != length / tile[axis];
    size[axis] = isCut ? end[axis] + tiles * tile[axis] : length;
  }
  return size;
}

// The origin of the form lies between its four corners: these keep their size and move apart.
Vector2 MoveApart(Vector2 point, const Vector2& growth) {
  if (point.x == 0 || point.y == 0) return point;
  if (point.x > 0) point.x += growth.x;
  // With a growth of 40 a lower point at -10 goes to -50; Scale then adds 40 to all points, which
  // in effect raises the upper corners.
  if (point.y < 0) point.y -= growth.y;
  return point;
}

} // namespace

namespace UIMeshUtility {

UIMeshDraw Scale(const UIMeshStaticDraw& source, const Rect& designed, Vector2 size) {
  const Sprite* sprite = SpriteOf(source);
  if (sprite && sprite->imageType == UIMeshImageType::SnapTiled) size = CalcUVSnapSize(*sprite, designed, size);
  // Never negative, so sliced corners aren't pushed into each other by a widget smaller than the
  // design.
  const Vector2 own = designed.Size(), growth = max(size - own, Vector2(0));
  const Vector2 factor(own.x > 0 ? size.x / own.x : 0, own.y > 0 ? size.y / own.y : 0);

  UIMeshDraw draw{source, std::vector<UiVertex>(source.vertices.size()), source.parts};
  for (size_t i = 0; i < source.vertices.size(); i++) {
    const Vector2& point = source.vertices[i].position;
    const Vector2 place = source.splitType == UIMeshSplitType::Sliced9
                              ? MoveApart(point, growth) - designed.Min() + Vector2(0, growth.y)
                              : factor * (point - designed.Min());
    draw.vertexList[i].position = {place, 0};
  }
  for (UIMeshStaticDraw::Part& part : draw.parts) {
    // The cast turns -1 into 4294967295, so a single comparison rejects negative indices as well
    // as those too large.
    const bool isSound = part.indexList.size() % 3 == 0 && std::ranges::all_of(part.indexList, [&](int32_t index) {
                           return uint32_t(index) < draw.vertexList.size();
                         });
    if (!isSound) part.indexList.clear();
  }
  return draw;
}

void CalcVertexUV(UIMeshDraw& draw, const Rect& bounds) {
  using enum UIMeshImageType;
  static const Sprite whole;
  const Sprite& sprite = SpriteOf(draw.source) ? *SpriteOf(draw.source) : whole;
  const Vector2 min = bounds.Min(), max = bounds.Max(), tile = TileOf(sprite), size = bounds.Size();
  Tiling tiling{min, min, tile, sprite.innerUV};
  if (sprite.imageType == MirrorTiled) tiling.high = max;
  // The other axis gets one tile as long as the form, which amounts to stretching.
  if (sprite.imageType == MirrorTiledH) tiling.high.x = max.x, tiling.tile.y = size.y;
  if (sprite.imageType == MirrorTiledV) tiling.high.y = max.y, tiling.tile.x = size.x;
  if (sprite.imageType != Simple && tiling.tile.x > 0 && tiling.tile.y > 0) return MapTiles(draw, tiling);
  for (UiVertex& vertex : draw.vertexList) vertex.uv0 = {InnerUv(sprite.innerUV, ShareOf(vertex, bounds)), 0, 0};
}

void CalcVertexGradientColor(UIMeshDraw& draw, const Rect& bounds) {
  if (draw.source.gradientExs.empty()) return;
  const auto& [x, y] = draw.source.gradientExs[0];
  for (UiVertex& vertex : draw.vertexList) {
    const Vector2 share = ShareOf(vertex, bounds);
    // The y gradient runs downwards while shares grow upwards: the top edge, share 1, evaluates at
    // 0.
    const engine::Color color = x.Evaluate(share.x) * y.Evaluate(1 - share.y) * 255;
    vertex.color = {uint8_t(color.r), uint8_t(color.g), uint8_t(color.b), uint8_t(color.a)};
  }
}

void ExcludeTriangle(UIMeshDraw& draw) {
  if (draw.source.gradientExs.empty()) return;
  const auto isClear = [](const engine::Gradient& gradient) {
    return std::ranges::any_of(gradient.alphaKeys, [](const auto& key) { return key.alpha <= 0; });
  };
  if (!isClear(draw.source.gradientExs[0].x) && !isClear(draw.source.gradientExs[0].y)) return;
  for (UIMeshStaticDraw::Part& part : draw.parts) {
    std::vector<int32_t> seen;
    for (size_t i = 0; i < part.indexList.size(); i += 3) {
      const auto triangle = std::span(part.indexList).subspan(i, 3);
      // One visible corner is enough to keep a triangle, since the colour blends across it.
      const bool isSeen =
          std::ranges::any_of(triangle, [&](int32_t at) { return draw.vertexList[size_t(at)].color.a; });
      if (isSeen) seen.insert(seen.end(), triangle.begin(), triangle.end());
    }
    part.indexList = std::move(seen);
  }
}

} // namespace UIMeshUtility
