#include <cmath>

#include <gtest/gtest.h>

#include "core/math/Float4.h"
#include "core/math/HitUtility.h"
#include "core/math/Math.h"
#include "core/math/PhysicsUtility.h"
namespace {

using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

TEST(Float4, StandsForValuesOfEverySize) {
  EXPECT_EQ(Float4(Vector2(1, 2)).Vector4(), Vector4(1, 2, 0, 0));
  EXPECT_EQ(Float4(engine::MakeQuaternion(1, 2, 3, 4)), Float4(1, 2, 3, 4));
  EXPECT_EQ(Float4(1, 2, 3, 4).Quaternion().w, 4);
  EXPECT_EQ(Float4(engine::Color(1, 2, 3, 4)).Color().a, 4);
  Float4 value(1, 2, 3, 4);
  value.SetVector2({5, 6});
  EXPECT_EQ(value.ToString(), "5, 6, 3, 4");
}

TEST(Math, EstimatesLengths) {
  EXPECT_FLOAT_EQ(Kavik::Math::Distance({0, 0, 0}, {3, 4, 0}), 4.84222f);
  EXPECT_FLOAT_EQ(Kavik::Math::Distance({0, 0, 0}, {-3, -4, 0}), 4.84222f);
  EXPECT_NEAR(Kavik::Math::Distance({0, 0, 0}, {0, 0, 5000}), 5000 * 246 / 256.0f, 1); // beyond 32 bits of steps
  EXPECT_NEAR(Kavik::Math::RSqrt(16), 0.25f, 0.001f);
  Vector3 v(0, 3, 4);
  Kavik::Math::Normalize(v);
  EXPECT_NEAR(length(v), 1, 0.002f);
  v = Vector3(0);
  Kavik::Math::Normalize(v);
  EXPECT_EQ(v, Vector3(0));
  EXPECT_TRUE(Kavik::Math::NearEqual({1, 0, 0}, {1, 2, 0}, 2));
  EXPECT_FALSE(Kavik::Math::NearEqual({1, 0, 0}, {1, 2, 0}, 1.9f));
}

TEST(Math, MeasuresClockwiseAngles) {
  const float pi = std::numbers::pi_v<float>;
  EXPECT_FLOAT_EQ(Kavik::Math::CalcAngle({1, 0}, {0, 1}), 1.5f * pi);
  EXPECT_FLOAT_EQ(Kavik::Math::CalcAngle({0, 1}, {1, 0}), 0.5f * pi);
  EXPECT_FLOAT_EQ(Kavik::Math::CalcAngle({1, 0}, {-1, 0}), pi);
  EXPECT_TRUE(std::isnan(Kavik::Math::CalcAngle({1, 0}, {0, 0})));
  // Parallel vectors, whatever rounding does to their cosine.
  for (float x = 0.1f; x < 3; x += 0.1f)
    EXPECT_NEAR(std::sin(Kavik::Math::CalcAngle({x, 1}, {3 * x, 3})), 0, 0.001f) << x;
}

TEST(Math, DrawsCurvesThroughPoints) {
  const Vector3 begin(0, 0, 0), middle(1, 3, 0), end(4, 0, 2);
  Vector3 control, point;
  Kavik::Math::CalcWayOfSpline(control, begin, middle, end);
  Kavik::Math::CalcSpline(point, begin, control, end, 0.5f);
  EXPECT_EQ(point, middle);
  Kavik::Math::CalcSpline(point, begin, control, end, 1);
  EXPECT_EQ(point, end);

  Vector2 flat;
  Kavik::Math::CalcBezier(flat, Vector2(0, 0), Vector2(8, 0), Vector2(0, 8), Vector2(8, 8), 0.5f);
  EXPECT_EQ(flat, Vector2(4, 6));
  Kavik::Math::CalcBezier(flat, Vector2(0, 0), Vector2(8, 0), Vector2(0, 8), Vector2(8, 8), 0.25f);
  EXPECT_EQ(flat, Vector2(1.25f, 4.5f));
}

TEST(Math, BlendsAreasByCentreAndSizeBeyondTheEnds) {
  EXPECT_EQ(Kavik::Math::Lerp(engine::Rect{0, 0, 2, 2}, engine::Rect{4, 4, 4, 4}, 2.0f), (engine::Rect{8, 8, 6, 6}));
  const engine::Bounds box =
      Kavik::Math::Lerp(engine::Bounds{Vector3(0), Vector3(1)}, engine::Bounds{Vector3(4), Vector3(3)}, 0.5f);
  EXPECT_EQ(box, (engine::Bounds{Vector3(2), Vector3(2)}));
}

TEST(HitUtility, FindsWhereLinesMeet) {
  const struct {
    Vector2 a, b, c, d;
    bool touches, crosses;
    Vector2 pos;
  } cases[] = {
      {{0, 0}, {2, 2}, {0, 2}, {2, 0}, true, true, {1, 1}},
      {{0, 0}, {2, 0}, {2, 0}, {2, 5}, true, false, {2, 0}}, // touch at an end
      {{0, 0}, {1, 0}, {3, 0}, {4, 0}, true, false, {0, 0}}, // apart on one line
      {{0, 0}, {1, 0}, {0, 1}, {1, 1}, false, false, {0, 0}},
      {{0, 0}, {1, 0}, {2, 1}, {2, -1}, false, false, {0, 0}},
  };
  for (const auto& [a, b, c, d, touches, crosses, pos] : cases) {
    EXPECT_EQ(HitUtility::IsHitLineToLine(a, b, c, d), touches);
    EXPECT_EQ(HitUtility::IsHitLineToLine(a, b, c, d, false), crosses);
    Vector2 hit(9, 9);
    EXPECT_EQ(HitUtility::CalcHitPosLineToLine(hit, a, b, c, d), touches);
    EXPECT_EQ(hit, pos);
    EXPECT_EQ(HitUtility::CalcHitPosLineToLine(hit, a, b, c, d, false), crosses);
    EXPECT_EQ(hit, crosses ? pos : Vector2(0));
  }
}

TEST(HitUtility, FindsWhatMeetsATriangle) {
  const Vector2 a(0, 0), b(4, 0), c(0, 4);
  for (const auto& [first, second] : {std::pair(b, c), std::pair(c, b)}) { // either winding
    EXPECT_TRUE(HitUtility::IsHitPointToTriangle({1, 1}, a, first, second, false));
    EXPECT_FALSE(HitUtility::IsHitPointToTriangle({3, 3}, a, first, second));
    EXPECT_TRUE(HitUtility::IsHitPointToTriangle({2, 0}, a, first, second));
    EXPECT_FALSE(HitUtility::IsHitPointToTriangle({2, 0}, a, first, second, false));
  }
  EXPECT_TRUE(HitUtility::IsHitLineToTriangle({-1, 1}, {5, 1}, a, b, c));
  EXPECT_FALSE(HitUtility::IsHitLineToTriangle({-1, -1}, {5, -1}, a, b, c));
  EXPECT_TRUE(HitUtility::IsHitTriangleToTriangle(a, b, c, {1, 1}, {9, 9}, {9, 8}));
  EXPECT_FALSE(HitUtility::IsHitTriangleToTriangle(a, b, c, {8, 8}, {9, 9}, {9, 8}));
  EXPECT_FALSE(HitUtility::IsHitTriangleToTriangle(a, b, c, {-9, -9}, {30, -9}, {-9, 30})); // abc lies within
}

TEST(PhysicsUtility, TakesTheNearestHit) {
  const auto hits = [](std::initializer_list<float> distances) {
    std::vector<engine::CastHit> hits(distances.size());
    for (std::size_t i = 0; i < hits.size(); ++i) hits[i].contact.distance = std::data(distances)[i];
    return hits;
  };
  engine::CastHit result;
  EXPECT_TRUE(PhysicsUtility::GetNearRaycastHit(result, hits({0, 3, 2})));
  EXPECT_EQ(result.contact.distance, 2);
  EXPECT_TRUE(PhysicsUtility::GetNearRaycastHit(result, hits({3, 0}), false));
  EXPECT_EQ(result.contact.distance, 0);
  result.contact.distance = 7;
  EXPECT_FALSE(PhysicsUtility::GetNearRaycastHit(result, hits({0, 0})));
  EXPECT_EQ(result.contact.distance, 0);
}

TEST(PhysicsUtility, CastsThroughWhatOverlapsTheStart) {
  engine::PhysicsWorld world;
  world.Add({.shape = engine::CollisionShape::Sphere({0, 0, 0}, 1), .layer = 0});
  const engine::ColliderId far = world.Add({.shape = engine::CollisionShape::Sphere({0, 0, 10}, 1), .layer = 1});
  engine::CastHit hit;
  EXPECT_TRUE(PhysicsUtility::SphereCast(hit, world, {0, 0, 0}, 1, engine::Forward));
  EXPECT_EQ(hit.collider, far);
  EXPECT_NEAR(hit.contact.distance, 8, 0.001f);
  EXPECT_TRUE(PhysicsUtility::RayCast(hit, world, {0, 0, 5}, engine::Forward, {.layers = 2}));
  EXPECT_FALSE(PhysicsUtility::RayCast(hit, world, {0, 0, 5}, engine::Forward, {.layers = 1}));
  EXPECT_FALSE(PhysicsUtility::CapsuleCast(hit, world, {0, 0, 0}, {0, 1, 0}, 1, engine::Forward, {.maxDistance = 5}));
}

} // namespace
