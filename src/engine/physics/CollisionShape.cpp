#include "engine/physics/CollisionShape.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {
namespace {

using Point = glm::dvec3;

// Shapes nearer than this touch.
constexpr double Touching = 1e-9;

// The place from 0 to 1 on a line that lies nearest to a point; 0 for a line without length.
double NearestPlace(const Point& start, const Point& way, const Point& point) {
  double square = dot(way, way);
  return square > 0 ? std::clamp(dot(point - start, way) / square, 0.0, 1.0) : 0;
}

// The places of two lines that lie nearest to each other. Each is the nearest to the other; where an end cuts off
// one of them, the other one follows.
std::pair<double, double> NearestPlaces(const Point& start1, const Point& way1, const Point& start2,
                                        const Point& way2) {
  Point between = start1 - start2;
  double square1 = dot(way1, way1), square2 = dot(way2, way2), product = dot(way1, way2);
  double determinant = square1 * square2 - product * product;
  double place1 = 0; // any place will do on parallel lines
  if (determinant > 1e-12 * square1 * square2) {
    place1 = (product * dot(way2, between) - square2 * dot(way1, between)) / determinant;
    place1 = std::clamp(place1, 0.0, 1.0);
  }
  double place2 = NearestPlace(start2, way2, start1 + way1 * place1);
  return {NearestPlace(start1, way1, start2 + way2 * place2), place2};
}

// The place of a line that lies nearest to a box around the origin. The slope of the squared distance rises along the
// line in straight pieces, which bend where the line passes a side of the box; wanted is where it reaches 0.
double NearestPlaceToBox(const Point& start, const Point& way, const Point& halfSize) {
  auto slopeAt = [&](double place) {
    Point point = start + way * place;
    return dot(way, point - glm::clamp(point, -halfSize, halfSize));
  };
  double from = 0, slopeFrom = slopeAt(0);
  if (slopeFrom >= 0) return 0;

  std::array<double, 7> bends;
  size_t count = 0;
  for (int axis = 0; axis < 3; axis++) {
    for (double side : {-halfSize[axis], halfSize[axis]}) {
      double place = (side - start[axis]) / way[axis];
      if (place > 0 && place < 1) bends[count++] = place;
    }
  }
  bends[count++] = 1;
  std::sort(bends.begin(), bends.begin() + count);
  for (size_t i = 0; i < count; i++) {
    double slope = slopeAt(bends[i]);
    if (slope >= 0) return from + (bends[i] - from) * slopeFrom / (slopeFrom - slope);
    from = bends[i];
    slopeFrom = slope;
  }
  return 1;
}

} // namespace

CollisionShape CollisionShape::Box(const Vector3& center, const Quaternion& rotation, const Vector3& size) {
  CollisionShape shape;
  shape.isBox_ = true;
  shape.center_ = center;
  shape.half_ = abs(Point(size)) * 0.5;
  shape.axes_ = glm::mat3_cast(normalize(glm::dquat(rotation)));
  shape.reach_ = length(shape.half_);
  return shape;
}

CollisionShape CollisionShape::Sphere(const Vector3& center, float radius) {
  return Capsule(center, center, radius);
}

CollisionShape CollisionShape::Capsule(const Vector3& end1, const Vector3& end2, float radius) {
  CollisionShape shape;
  shape.center_ = (Point(end1) + Point(end2)) * 0.5;
  shape.half_ = (Point(end2) - Point(end1)) * 0.5;
  shape.radius_ = std::abs(radius);
  shape.reach_ = length(shape.half_) + shape.radius_;
  return shape;
}

CollisionShape CollisionShape::Capsule(const Vector3& center, const Quaternion& rotation, float radius, float height) {
  Vector3 half = rotation * Up * std::max(height / 2 - radius, 0.0f);
  return Capsule(center - half, center + half, radius);
}

CollisionShape::Gap CollisionShape::GapTo(const CollisionShape& other, const Point& moved) const {
  Point start = center_ + moved - half_, way = half_ * 2.0;
  if (!other.isBox_) {
    Point otherStart = other.center_ - other.half_, otherWay = other.half_ * 2.0;
    auto [place, otherPlace] = NearestPlaces(start, way, otherStart, otherWay);
    return {start + way * place, otherStart + otherWay * otherPlace};
  }
  // A row vector times the axes: seen from the box.
  Point startInBox = (start - other.center_) * other.axes_, wayInBox = way * other.axes_;
  Point point = startInBox + wayInBox * NearestPlaceToBox(startInBox, wayInBox, other.half_);
  Point onBox = glm::clamp(point, -other.half_, other.half_);
  return {other.center_ + other.axes_ * point, other.center_ + other.axes_ * onBox};
}

// Two boxes are apart when their shadows are, on a side of either or on a line across an edge of each.
bool CollisionShape::BoxesOverlap(const CollisionShape& other) const {
  Point between = other.center_ - center_;
  auto apartAlong = [&](const Point& line) {
    Point extent = abs(line * axes_) * half_ + abs(line * other.axes_) * other.half_;
    return std::abs(dot(between, line)) > extent.x + extent.y + extent.z + Touching;
  };
  for (int i = 0; i < 3; i++) {
    if (apartAlong(axes_[i]) || apartAlong(other.axes_[i])) return false;
    for (int j = 0; j < 3; j++) {
      if (apartAlong(cross(axes_[i], other.axes_[j]))) return false;
    }
  }
  return true;
}

bool CollisionShape::Overlaps(const CollisionShape& other) const {
  // Written so that a place that is no number overlaps nothing.
  if (!(length(other.center_ - center_) <= reach_ + other.reach_ + Touching)) return false;
  if (isBox_) return other.isBox_ ? BoxesOverlap(other) : other.Overlaps(*this);
  Gap gap = GapTo(other, Point(0));
  return length(gap.from - gap.to) <= radius_ + other.radius_ + Touching;
}

bool CollisionShape::PassesNear(const Point& unitDirection, double maxDistance, const CollisionShape& target) const {
  Point way = target.center_ - center_;
  double nearest = std::clamp(dot(way, unitDirection), 0.0, maxDistance);
  return length(way - unitDirection * nearest) <= reach_ + target.reach_ + Touching;
}

// The gap between two such shapes is a convex function of the distance moved. Newton's method, started before the
// meeting, comes ever nearer to it and never runs past it.
std::optional<Contact> CollisionShape::Cast(const Vector3& direction, float maxDistance,
                                            const CollisionShape& target) const {
  double speed = length(Point(direction));
  Point unitDirection = speed > 0 ? Point(direction) / speed : Point(0);
  if (!PassesNear(unitDirection, std::max(maxDistance, 0.0f), target)) return std::nullopt;

  constexpr int mostSteps = 64; // nearly all take less than 8, grazing hits some more
  double moved = 0;
  Point normal = -unitDirection;
  for (int step = 0; step < mostSteps; step++) {
    Gap gap = GapTo(target, unitDirection * moved);
    Point apart = gap.from - gap.to;
    double coreDistance = length(apart);
    double distance = coreDistance - radius_ - target.radius_;
    if (step > 0 && coreDistance > Touching) normal = apart / coreDistance;
    if (distance <= Touching) {
      return Contact{static_cast<float>(moved), gap.to + normal * target.radius_, normal};
    }
    normal = apart / coreDistance;
    double closing = -dot(normal, unitDirection);
    if (closing <= 0) return std::nullopt;
    moved += distance / closing;
    if (!(moved <= maxDistance)) return std::nullopt;
  }
  return std::nullopt;
}

} // namespace engine
