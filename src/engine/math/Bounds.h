#pragma once

#include "engine/math/Vectors.h"

namespace engine {

// A box along the axes: its centre and half its size.
struct Bounds {
  Vector3 center;
  Vector3 extents;

  static Bounds FromMinMax(const Vector3& min, const Vector3& max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }

  Vector3 Min() const { return center - extents; }
  Vector3 Max() const { return center + extents; }
  Vector3 Size() const { return extents * 2.0f; }

  bool Contains(const Vector3& point) const { return glm::all(glm::lessThanEqual(glm::abs(point - center), extents)); }
  bool Intersects(const Bounds& other) const {
    return glm::all(glm::lessThanEqual(glm::abs(other.center - center), extents + other.extents));
  }
  // The box that holds this one after it was moved, turned or stretched.
  Bounds Transformed(const Matrix4& by) const {
    glm::mat3 reach(glm::abs(Vector3(by[0])), glm::abs(Vector3(by[1])), glm::abs(Vector3(by[2])));
    return {Vector3(by * Vector4(center, 1)), reach * extents};
  }
  // Grows just enough to hold the point.
  void Encapsulate(const Vector3& point) { *this = FromMinMax(glm::min(Min(), point), glm::max(Max(), point)); }
  void Encapsulate(const Bounds& other) {
    Encapsulate(other.Min());
    Encapsulate(other.Max());
  }

  friend bool operator==(const Bounds&, const Bounds&) = default;
};

} // namespace engine
