#pragma once

#include <optional>

#include "engine/math/Vectors.h"

namespace engine {

// Where a moving shape meets another one.
struct Contact {
  float distance = 0; // 0: they overlapped from the start
  Vector3 point;      // on the surface of the shape that was met; somewhere in it for an overlap
  Vector3 normal;     // away from that surface; against the movement for an overlap
};

// A box, a sphere or a capsule somewhere in the world, ready to be tested against others.
class CollisionShape {
 public:
  // A point.
  CollisionShape() = default;
  static CollisionShape Box(const Vector3& center, const Quaternion& rotation, const Vector3& size);
  static CollisionShape Sphere(const Vector3& center, float radius);
  // By the centres of its two round ends.
  static CollisionShape Capsule(const Vector3& end1, const Vector3& end2, float radius);
  // Upright along the y of its rotation; the height includes the round ends.
  static CollisionShape Capsule(const Vector3& center, const Quaternion& rotation, float radius, float height);

  bool Overlaps(const CollisionShape& other) const;
  // Moves this sphere or capsule (not a box) along the direction until it meets the target.
  std::optional<Contact> Cast(const Vector3& direction, float maxDistance, const CollisionShape& target) const;

 private:
  using Point = glm::dvec3; // single precision would show in long casts

  struct Gap {
    Point from, to;
  };

  // From this shape's core (a line, or a point) to the other's; equal points where the cores meet.
  Gap GapTo(const CollisionShape& other, const Point& moved) const;
  bool BoxesOverlap(const CollisionShape& other) const;
  bool PassesNear(const Point& unitDirection, double maxDistance, const CollisionShape& target) const;

  bool isBox_ = false;
  double radius_ = 0;
  double reach_ = 0; // the radius of a sphere around all of it
  Point center_{0};
  Point half_{0};      // half the line of a capsule, from its centre; half the size of a box
  glm::dmat3 axes_{1}; // the directions of a box
};

} // namespace engine
