/*
 * Checks the number helpers and the small value types at the places where they are easily wrong:
 * range limits, NaN, shared edges, equal times and empty input. The tests share no state, and each
 * calls the functions directly with values whose results can be worked out by hand. Exact
 * comparison is used where rounding cannot interfere, and a float comparison elsewhere.
 */
#include <limits>
#include <set>

#include <gtest/gtest.h>

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/math/Gradient.h"
#include "engine/math/Random.h"
#include "engine/math/Rect.h"
#include "engine/math/Scalars.h"

namespace engine {
namespace {

constexpr float Infinity = std::numeric_limits<float>::infinity();

TEST(Scalars, ToWholeDropsTheFractionAndStaysInRange) {
  EXPECT_EQ(ToWhole(2.9), 2);
  EXPECT_EQ(ToWhole(-2.9), -2);
  EXPECT_EQ(ToWhole(std::nan("")), 0);
  EXPECT_EQ(ToWhole(2147483647.9), 2147483647);
  EXPECT_EQ(ToWhole(3e9), 2147483647);
  EXPECT_EQ(ToWhole(-Infinity), -2147483648);
  // This is 2 to the power of 63, one more than an int64_t holds. INT64_MAX itself has no double,
  // so the limit cannot be tested by comparing with it exactly.
  EXPECT_EQ(ToWhole<int64_t>(9223372036854775808.0), INT64_MAX);
  // The literal is 2 to the power of 53 plus 1, which a double rounds to the even neighbour before
  // ToWhole sees it.
  EXPECT_EQ(ToWhole<int64_t>(9007199254740993.0), 9007199254740992);
  EXPECT_EQ(ToWhole<uint8_t>(255.5), 255);
  EXPECT_EQ(ToWhole<uint8_t>(-1), 0);
}

TEST(Scalars, WrapAndTurn) {
  struct Case {
    float value, length, repeated, pingPong;
  };
  // With length 2, 2.5 starts over at 0.5 when repeated, but turns back to 1.5 when going to and
  // fro. Below zero, -0.5 becomes 1.5 or is mirrored to 0.5.
  for (const Case& c : {Case{0.5f, 2, 0.5f, 0.5f}, {2.5f, 2, 0.5f, 1.5f}, {-0.5f, 2, 1.5f, 0.5f}, {4, 2, 0, 0}}) {
    EXPECT_FLOAT_EQ(Repeat(c.value, c.length), c.repeated) << c.value;
    EXPECT_FLOAT_EQ(PingPong(c.value, c.length), c.pingPong) << c.value;
  }
  EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
  EXPECT_FLOAT_EQ(DeltaAngle(10, 350), -20);
  EXPECT_FLOAT_EQ(DeltaAngle(0, 180), 180);
  EXPECT_FLOAT_EQ(MoveTowards(1, -3, 1.5f), -0.5f);
  EXPECT_EQ(MoveTowards(1, 2, 1.5f), 2);
  // An empty range gives 0 where a plain division would be by zero.
  EXPECT_EQ(InverseLerp(3, 3, 5), 0);
  EXPECT_TRUE(Approximately(0.1f + 0.2f, 0.3f));
  EXPECT_FALSE(Approximately(1, 1.00001f));
}

TEST(Color, ToBytesRoundsHalvesToEven) {
  // In bytes these are 0.5 and 1.5, which go to 0 and 2. Values outside 0 to 1 are cut off.
  EXPECT_EQ(Color32(Color(0.5f / 255, 1.5f / 255, 7, -1)), Color32(0, 2, 255, 0));
  EXPECT_EQ(Color32(Color(std::nanf(""), 0, 0)), Color32(0, 0, 0));
  for (int byte = 0; byte < 256; byte++) {
    Color32 gray(byte, byte, byte, byte);
    EXPECT_EQ(Color32(Color(gray)), gray);
  }
}

TEST(Rect, UpperEdgesBelongToTheNeighbour) {
  Rect rect = Rect::FromCenter({2, 3}, {4, 2});
  EXPECT_EQ(rect, (Rect{0, 2, 4, 2}));
  EXPECT_TRUE(rect.Contains({0, 2}));
  // The right edge is 0 + 4 and no longer inside, so rectangles side by side do not both contain a
  // point on their common edge.
  EXPECT_FALSE(rect.Contains({4, 3}));
  EXPECT_FALSE(rect.Overlaps({4, 2, 1, 1}));
  EXPECT_TRUE(rect.Overlaps({3.5f, 3.5f, 1, 1}));
}

TEST(Bounds, GrowAndMeet) {
  Bounds box = Bounds::FromMinMax({0, 0, 0}, {2, 2, 2});
  box.Encapsulate(Vector3(4, 1, -2));
  EXPECT_EQ(box, Bounds::FromMinMax({0, 0, -2}, {4, 2, 2}));
  EXPECT_TRUE(box.Contains({4, 0, 0}));
  EXPECT_FALSE(box.Contains({4, 0, 3}));
  // The second vector holds half sizes. This box starts at 5 - 1 = 4 and touches the face at 4,
  // which counts as meeting, unlike with Rect.
  EXPECT_TRUE(box.Intersects({{5, 1, 0}, {1, 1, 1}}));
  EXPECT_FALSE(box.Intersects({{5.5f, 1, 0}, {1, 1, 1}}));
}

TEST(Curve, Shapes) {
  // A key is time, value, slope before it and slope after it. An infinite slope holds the value
  // until the next key.
  const Curve easeIn({{0, 0, 0, 0}, {1, 1, 2, 0}});
  const Curve easeOut({{1, 1, 0, 0}, {0, 0, 0, 2}}); // keys in any order
  const Curve step({{0, 1, 0, Infinity}, {1, 5}});
  const Curve overshooting({{0, 0, 0, 6}, {1, 1, 0, 0}});
  for (float t : {0.0f, 0.25f, 0.5f, 0.75f}) {
    EXPECT_FLOAT_EQ(Curve::Linear(0, 0, 1, 1).Evaluate(t), t);
    EXPECT_FLOAT_EQ(Curve::EaseInOut(0, 0, 1, 1).Evaluate(t), 3 * t * t - 2 * t * t * t);
    EXPECT_FLOAT_EQ(easeIn.Evaluate(t), t * t);
    EXPECT_FLOAT_EQ(easeOut.Evaluate(t), 2 * t - t * t);
    EXPECT_EQ(step.Evaluate(t), 1);
  }
  EXPECT_EQ(step.Evaluate(1), 5);
  // Halfway the slope adds 0.125 * 6 to the 0.5 between the values, which makes 1.25.
  EXPECT_GT(overshooting.Evaluate(0.5f), 1);
  EXPECT_EQ(Curve().Evaluate(0.5f), 0);
  // One key spans no time that could be repeated, so its value holds everywhere.
  EXPECT_EQ(Curve({{3, 7}}, CurveWrap::Loop, CurveWrap::PingPong).Evaluate(9), 7);
  EXPECT_EQ(Curve::Linear(2, 1, 2, 3).Evaluate(2), 3);
}

TEST(Curve, Ends) {
  Curve curve = Curve::Linear(1, 10, 3, 30);
  EXPECT_FLOAT_EQ(curve.Evaluate(0), 10);
  EXPECT_FLOAT_EQ(curve.Evaluate(9), 30);
  curve.before = CurveWrap::Loop;
  curve.after = CurveWrap::PingPong;
  // The curve is 2 long. Looping takes 0.5 to 2.5, and turning back at 3 takes 3.5 to 2.5 as well.
  // 5.5 is past the second turn at 5, so it stands for 1.5.
  EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 25);
  EXPECT_FLOAT_EQ(curve.Evaluate(3), 30);
  EXPECT_FLOAT_EQ(curve.Evaluate(3.5f), 25);
  EXPECT_FLOAT_EQ(curve.Evaluate(5.5f), 15);
}

TEST(Gradient, BlendedAndFixed) {
  Gradient gradient;
  EXPECT_EQ(gradient.Evaluate(0.5f), Color::White);
  gradient.colorKeys = {{Color(1, 0, 0), 0.2f}, {Color(0, 0, 1), 0.6f}};
  gradient.alphaKeys = {{1, 0}, {0, 1}};
  EXPECT_EQ(gradient.Evaluate(0), Color(1, 0, 0, 1));
  // 0.4 is halfway between the colour keys, while alpha has its own keys and has fallen from 1 to
  // 0.6.
  Color middle = gradient.Evaluate(0.4f);
  EXPECT_FLOAT_EQ(middle.r, 0.5f);
  EXPECT_FLOAT_EQ(middle.b, 0.5f);
  EXPECT_FLOAT_EQ(middle.a, 0.6f);
  EXPECT_EQ(gradient.Evaluate(7), Color(0, 0, 1, 0));
  gradient.mode = GradientMode::Fixed;
  // Without blending the next key counts, and a time exactly on a key takes that key.
  EXPECT_EQ(gradient.Evaluate(0.3f), Color(0, 0, 1, 0));
  EXPECT_EQ(gradient.Evaluate(0.2f).r, 1);
}

TEST(Random, BoundsAndSeeds) {
  Random random(7), same(7), other(8);
  std::set<int32_t> seen;
  int differing = 0;
  for (int i = 0; i < 1000; i++) {
    int32_t drawn = random.Int(-2, 3);
    seen.insert(drawn);
    EXPECT_EQ(same.Int(-2, 3), drawn);
    differing += other.Int(-2, 3) != drawn;
    float part = random.Float(0.25f, 0.5f);
    EXPECT_TRUE(part >= 0.25f && part <= 0.5f);
    // The other two draw once more here, to stay in step with the Float of the first.
    same.Unit();
    other.Unit();
  }
  EXPECT_EQ(seen, (std::set<int32_t>{-2, -1, 0, 1, 2}));
  // Two unrelated draws from five values differ four times out of five, about 800 times here, so
  // 600 leaves ample room.
  EXPECT_GT(differing, 600);
  EXPECT_EQ(random.Int(5, 5), 5);
  EXPECT_EQ(random.Int(5, 1), 5);
  // The width of this range does not fit into an int32_t.
  EXPECT_LT(random.Int(INT32_MIN, INT32_MAX), INT32_MAX);
}

} // namespace
} // namespace engine
