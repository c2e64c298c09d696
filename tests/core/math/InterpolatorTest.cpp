#include <gtest/gtest.h>

#include "core/math/Curves.h"
#include "core/math/Interpolators.h"
#include "core/math/MoveFloat.h"
namespace {

using LoopType = InterpolatorTime::LoopType;

TEST(Interpolator, LoopsInFiveWays) {
  const struct {
    LoopType loopType;
    std::vector<float> progress; // after steps of 0.6 each
  } cases[] = {
      {LoopType::Once, {0.6f, 1, 1}},
      {LoopType::SnapLoop, {0.6f, 1, 0.6f, 1}},
      {LoopType::NonSnapLoop, {0.6f, 0.2f, 0.8f, 0.4f}},
      {LoopType::SnapPingPong, {0.6f, 1, 0.4f, 0, 0.6f}},
      {LoopType::NonSnapPingPong, {0.6f, 0.8f, 0.2f, 0.4f, 1}},
  };
  for (const auto& [loopType, progress] : cases) {
    InterpolatorTime time(1, nullptr, loopType);
    for (const float expected : progress) EXPECT_NEAR(time.Update(0.6f), expected, 1e-5f) << int(loopType);
    EXPECT_EQ(time.isInterpolating(), loopType != LoopType::Once);
  }
}

TEST(Interpolator, WaitsForItsDelayOnce) {
  FloatInterpolator interpolator(10, 20, 1, nullptr, LoopType::SnapLoop, 0.5f);
  const std::pair<float, float> stepsAndValues[] = {{0.25f, 10}, {0.5f, 12.5f}, {1, 20}, {0.25f, 12.5f}};
  for (const auto& [step, value] : stepsAndValues) {
    EXPECT_TRUE(interpolator.Update(step));
    EXPECT_FLOAT_EQ(interpolator.value(), value);
  }
}

TEST(Interpolator, EndsExactlyAndThenRests) {
  FloatInterpolator interpolator;
  EXPECT_FALSE(interpolator.Update(1));
  interpolator.Initialize(0, 10, 1);
  EXPECT_TRUE(interpolator.Update(0.25f));
  EXPECT_FLOAT_EQ(interpolator.value(), 2.5f);
  EXPECT_TRUE(interpolator.Update(1));
  EXPECT_EQ(interpolator.value(), 10);
  EXPECT_FALSE(interpolator.Update(1));

  interpolator.Initialize(0, 10, 0); // no time at all
  EXPECT_TRUE(interpolator.Update(0.1f));
  EXPECT_EQ(interpolator.value(), 10);
  EXPECT_FALSE(interpolator.isInterpolating());
}

TEST(Interpolator, MovesSeveralValuesAlongACurve) {
  Float5Interpolator interpolator({{0, 0, 0}, {4, 8, 12}}, {{1, 1}, {5, 9}}, 1, &Curves::easeOut());
  interpolator.Update(0.5f);
  EXPECT_EQ(interpolator.value0(), engine::Vector3(3, 6, 9));
  EXPECT_EQ(interpolator.value1(), engine::Vector2(4, 7));
}

TEST(Curves, HaveTheirShapes) {
  for (const float t : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
    EXPECT_NEAR(Curves::linear().Evaluate(t), t, 1e-6f);
    EXPECT_NEAR(Curves::easeInOut().Evaluate(t), 3 * t * t - 2 * t * t * t, 1e-6f);
    EXPECT_NEAR(Curves::easeOut().Evaluate(t), 2 * t - t * t, 1e-6f);
    EXPECT_NEAR(Curves::easeIn().Evaluate(t), t * t, 1e-6f);
  }
}

TEST(MoveFloat, StopsAtItsTargetFromEitherSide) {
  for (const float sign : {1.0f, -1.0f}) {
    MoveFloat value{0, sign, 2};
    EXPECT_FLOAT_EQ(value.Update(0.3f), sign * 0.6f);
    EXPECT_TRUE(value.isMoving());
    EXPECT_EQ(value.Update(0.3f), sign);
    EXPECT_FALSE(value.isMoving());
  }
}

} // namespace
