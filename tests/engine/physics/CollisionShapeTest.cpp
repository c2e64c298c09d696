/*
 * Checks how shapes are cast against each other and whether they overlap. Casts and box overlaps
 * are first compared with results worked out by hand. Then random capsules are cast at random
 * targets, and Cast and Overlaps have to confirm each other. Rays, spheres and capsules go through
 * the same Cast, as a ray is a sphere without a radius.
 */
#include <limits>

#include <gtest/gtest.h>

#include "engine/math/Random.h"
#include "engine/math/Rotations.h"
#include "engine/physics/CollisionShape.h"

namespace engine {
namespace {

constexpr float Endless = std::numeric_limits<float>::infinity();

CollisionShape Ray(const Vector3& origin) {
  return CollisionShape::Sphere(origin, 0);
}
CollisionShape Ball(const Vector3& center) {
  return CollisionShape::Sphere(center, 0.5f);
}
CollisionShape Pill(const Vector3& end1, const Vector3& end2) {
  return CollisionShape::Capsule(end1, end2, 0.5f);
}

// Sizes are whole widths: the box of size 2 at z 10 has its near side at z 9. The capsule's height
// includes its round ends, so with 6 it reaches from x -3 to 3.
TEST(CollisionShape, Casts) {
  const CollisionShape box = CollisionShape::Box({0, 0, 10}, Quaternion(), {2, 2, 2});
  const CollisionShape turned = CollisionShape::Box({0, 0, 10}, AngleAxis(45, Up), {2, 2, 2});
  const CollisionShape sphere = CollisionShape::Sphere({0, 0, 10}, 1);
  const CollisionShape capsule = CollisionShape::Capsule({0, 0, 10}, AngleAxis(90, Forward), 1, 6);
  struct Case {
    const char* name;
    CollisionShape moving;
    Vector3 direction;
    CollisionShape target;
    float distance; // below 0: no hit
    Vector3 point, normal;
  };
  // The turned box has an edge root2 before its centre, and half a unit aside its surface lies
  // half a unit deeper: 10.5 - root2. At x 0.5 the unit sphere is root3 / 2 deep. The ball at x
  // 1.3 is 0.3 beside the box's edge and touches it from 0.4 before, at z 8.6, with the normal
  // {0.3, 0, -0.4} / 0.5.
  const float root2 = std::sqrt(2.0f), root3 = std::sqrt(3.0f);
  const Case cases[] = {
      {"ray, box", Ray({0.5f, 0, 0}), Forward * 3.0f, box, 9, {0.5f, 0, 9}, -Forward},
      {"ray from far, box", Ray({0.5f, 0, -1e6f}), Forward, box, 1e6f + 9, {0.5f, 0, 9}, -Forward},
      {"ray beside the box", Ray({1.001f, 0, 0}), Forward, box, -1, {}, {}},
      {"ray away from the box", Ray({0, 0, 0}), -Forward, box, -1, {}, {}},
      {"ray inside the box", Ray({0, 0, 10}), Forward, box, 0, {0, 0, 10}, -Forward},
      {"ray, turned box",
       Ray({0.5f, 0, 0}),
       Forward,
       turned,
       10.5f - root2,
       {0.5f, 0, 10.5f - root2},
       Normalized(Vector3(1, 0, -1))},
      {"ray, sphere",
       Ray({0.5f, 0, 0}),
       Forward,
       sphere,
       10 - root3 / 2,
       {0.5f, 0, 10 - root3 / 2},
       {0.5f, 0, -root3 / 2}},
      {"ray, side of a capsule", Ray({-1.5f, 0, 0}), Forward, capsule, 9, {-1.5f, 0, 9}, -Forward},
      {"ray, end of a capsule", Ray({-9, 0, 10}), Right, capsule, 6, {-3, 0, 10}, -Right},
      {"ray without direction", Ray({0, 0, 0}), {}, sphere, -1, {}, {}},
      {"sphere, side of a box", Ball({1, 0, 0}), Forward, box, 8.5f, {1, 0, 9}, -Forward},
      {"sphere, edge of a box", Ball({1.3f, 0, 0}), Forward, box, 8.6f, {1, 0, 9}, {0.6f, 0, -0.8f}},
      {"sphere beside a box", Ball({1.3f, 1.45f, 0}), Forward, box, -1, {}, {}},
      {"sphere, sphere", Ball({0, 0, 0}), Forward, sphere, 8.5f, {0, 0, 9}, -Forward},
      {"sphere in sphere", Ball({0, 0.1f, 10}), Forward, sphere, 0, {0, 0, 9}, -Forward},
      {"capsule, box", Pill({-5, 0, 0}, {5, 0, 0}), Forward, box, 8.5f, {}, -Forward},
      {"capsule end on, box", Pill({0, 0, 0}, {0, 0, 3}), Forward, box, 5.5f, {0, 0, 9}, -Forward},
      {"capsule, crossing capsule", Pill({1, -4, 0}, {1, 4, 0}), Forward, capsule, 8.5f, {1, 0, 9}, -Forward},
      {"capsule, parallel capsule", Pill({-4, 0, 0}, {4, 0, 0}), Forward, capsule, 8.5f, {}, -Forward},
  };
  for (const Case& c : cases) {
    // The direction need not have length 1: the first case gives three times Forward and still
    // expects a distance of 9.
    auto contact = c.moving.Cast(c.direction, Endless, c.target);
    ASSERT_EQ(contact.has_value(), c.distance >= 0) << c.name;
    if (!contact) continue;
    // The tolerance grows with the way, since floats near a million lie 0.0625 apart.
    EXPECT_NEAR(contact->distance, c.distance, 1e-5f * (1 + c.distance)) << c.name;
    EXPECT_LT(distance(contact->normal, c.normal), 1e-4f) << c.name;
    // A zero point stands for contacts along a line, such as a capsule lying flat against a box,
    // where no single point is the right one.
    if (c.point != Vector3(0)) {
      EXPECT_LT(distance(contact->point, c.point), 1e-4f) << c.name;
    }
    // The limit is tried on both sides of the hit. It is shortened by a share, as a fixed 0.001
    // would be lost in the rounding at a million.
    EXPECT_TRUE(c.moving.Cast(c.direction, c.distance + 0.001f, c.target)) << c.name;
    // A cast that starts inside hits at 0, and a share of 0 is no shorter.
    if (c.distance > 0) {
      EXPECT_FALSE(c.moving.Cast(c.direction, c.distance * 0.999f, c.target)) << c.name;
    }
  }
}

TEST(CollisionShape, BoxesOverlap) {
  const CollisionShape box = CollisionShape::Box({0, 0, 0}, Quaternion(), {2, 2, 2});
  struct Case {
    Vector3 center, angles;
    bool overlaps;
  };
  // Turned by 45 degrees, a box of size 2 reaches 1.414 instead of 1, so the two touch up to
  // 2.414: 2.40 overlaps and 2.42 does not.
  for (const Case& c : {Case{{1.99f, 0, 0}, {0, 0, 0}, true},
                        {{2.01f, 0, 0}, {0, 0, 0}, false},
                        {{2.40f, 0, 0}, {0, 45, 0}, true}, // its edge reaches further
                        {{2.42f, 0, 0}, {0, 45, 0}, false},
                        {{1.8f, 1.8f, 0}, {0, 0, 45}, false}, // corners that only bounding boxes share
                        {{0, 0, 0}, {10, 20, 30}, true}}) {
    CollisionShape other = CollisionShape::Box(c.center, FromEuler(c.angles), {2, 2, 2});
    EXPECT_EQ(box.Overlaps(other), c.overlaps) << c.center.x;
    // Neither shape may matter more than the other, so each pair is asked both ways.
    EXPECT_EQ(other.Overlaps(box), c.overlaps) << c.center.x;
  }
  // Two edges that cross: only the line across both tells them apart.
  CollisionShape bar = CollisionShape::Box({0, 0, 0}, AngleAxis(45, Right), {10, 1, 1});
  // The edges point at each other, each 0.707 from its bar's middle line. Together that is 1.414,
  // just short of 1.42.
  CollisionShape across = CollisionShape::Box({0, 1.42f, 0}, AngleAxis(45, Forward), {1, 1, 10});
  EXPECT_FALSE(bar.Overlaps(across));
}

// Wherever a cast ends, the shapes are apart just before and overlap just after; a miss never overlaps on its way.
TEST(CollisionShape, CastsAgreeWithOverlaps) {
  // The fixed seed gives the same rounds in each run, so the round in a failure message can be
  // found again.
  Random random(3);
  auto point = [&](float size) {
    return Vector3(random.Float(-size, size), random.Float(-size, size), random.Float(-size, size));
  };
  int hits = 0;
  for (int round = 0; round < 3000; round++) {
    // With equal ends the capsule is a sphere, and with radius 0 as well it is a ray.
    Vector3 end1 = point(6), end2 = random.Int(0, 2) ? end1 : end1 + point(2);
    float radius = random.Int(0, 3) * 0.5f;
    // Aimed near the origin, around which the targets lie, or too few casts would hit.
    Vector3 direction = Normalized(point(2) - end1);
    CollisionShape target = random.Int(0, 2) ? CollisionShape::Box(point(1), FromEuler(point(180)), point(3))
                                             : CollisionShape::Capsule(point(1), point(2), random.Float(0.1f, 1));
    auto overlapsAt = [&](float moved) {
      Vector3 way = direction * moved;
      return CollisionShape::Capsule(end1 + way, end2 + way, radius).Overlaps(target);
    };
    auto contact = CollisionShape::Capsule(end1, end2, radius).Cast(direction, 20, target);
    // A cast that hits at once gives a value below 0, and the loop then has nothing to check.
    float until = contact ? contact->distance - 0.001f : 20;
    for (float moved = 0; moved < until; moved += 0.25f) ASSERT_FALSE(overlapsAt(moved)) << round;
    if (!contact) continue;
    hits++;
    // Moving a little into the surface, for a hit may just graze it.
    Vector3 inside = direction * contact->distance - contact->normal * 0.001f;
    EXPECT_TRUE(CollisionShape::Capsule(end1 + inside, end2 + inside, radius).Overlaps(target)) << round;
  }
  // If nearly all casts hit or nearly all missed, one half of the checks would hardly be tried.
  EXPECT_GT(hits, 1000);
  EXPECT_LT(hits, 2900);
}

} // namespace
} // namespace engine
