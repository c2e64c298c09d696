#pragma once

#include "engine/describe/Description.h"
#include "engine/math/Vectors.h"

namespace engine {

// An upright rectangle: its least corner and its size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  static Rect FromMinMax(const Vector2& min, const Vector2& max) {
    return {min.x, min.y, max.x - min.x, max.y - min.y};
  }
  static Rect FromCenter(const Vector2& center, const Vector2& size) {
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
  }

  Vector2 Min() const { return {x, y}; }
  Vector2 Max() const { return {x + width, y + height}; }
  Vector2 Size() const { return {width, height}; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }

  // The lower edges belong to it, the upper ones don't: of two neighbours only one has a point.
  bool Contains(const Vector2& point) const {
    return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
  }
  bool Overlaps(const Rect& other) const {
    return other.x < x + width && x < other.x + other.width && other.y < y + height && y < other.y + other.height;
  }

  friend bool operator==(const Rect&, const Rect&) = default;
  DESCRIBE(Rect, x, y, width, height)
};

} // namespace engine
