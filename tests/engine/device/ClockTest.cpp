/*
 * Moves a clock by hand and checks how its times part from each other. Step ends a frame and
 * advances game time by the scaled length, while Pass lets only real time run. Each test makes its
 * own ManualClock, which becomes the current Clock.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"

using namespace engine;

TEST(Clock, ScaledTimeFollowsTheScaleAndRealTimeDoesNot) {
  ManualClock clock;
  EXPECT_EQ(&Clock::Current(), &clock);
  EXPECT_EQ(clock.FrameNumber(), 1);
  clock.SetTimeScale(0.5f);
  clock.Step(0.1);
  EXPECT_EQ(clock.FrameNumber(), 2);
  EXPECT_FLOAT_EQ(clock.FrameTime(), 0.05f);
  EXPECT_FLOAT_EQ(clock.SmoothedFrameTime(), 0.05f);
  EXPECT_FLOAT_EQ(clock.UnscaledFrameTime(), 0.1f);
  clock.SetTimeScale(0);
  EXPECT_FLOAT_EQ(clock.FrameTime(), 0.05f) << "a frame keeps its own time";
  clock.Step(0.2);
  clock.Pass(1);
  EXPECT_EQ(clock.FrameTime(), 0);
  EXPECT_NEAR(clock.GameTime(), 0.05, 1e-6);
  EXPECT_NEAR(clock.UnscaledGameTime(), 0.3, 1e-6);
  EXPECT_NEAR(clock.RealTime(), 1.3, 1e-6);
}

TEST(Clock, OneLongFrameNeitherJumpsTheGameNorTheSmoothedTime) {
  ManualClock clock;
  for (int i = 0; i < 10; i++) clock.Step(0.02);
  clock.Step(3600);
  EXPECT_EQ(clock.FrameTime(), Clock::LongestFrame);
  EXPECT_LT(clock.SmoothedFrameTime(), 0.1f);
  EXPECT_EQ(clock.UnscaledFrameTime(), 3600);
}

TEST(Clock, PhysicsStepsAreCountedExactlyAndCapped) {
  ManualClock clock;
  int steps = 0;
  for (int i = 0; i < 100; i++) {
    clock.Step(0.03);
    steps += clock.PhysicsSteps();
  }
  // 100 frames of 0.03 make 3 seconds, or 150 steps of 0.02, so the remainder of a frame must
  // carry over to the next.
  EXPECT_EQ(steps, 150);
  clock.SetTimeScale(1000);
  EXPECT_EQ(clock.TimeScale(), 100);
  clock.Step(0.1);
  EXPECT_EQ(clock.PhysicsSteps(), Clock::MostPhysicsSteps);
  clock.SetTimeScale(1);
  clock.Step(0.02);
  EXPECT_LE(clock.PhysicsSteps(), 1) << "what was over the limit is dropped";
}

TEST(Clock, TellsTheRestOfAFrame) {
  ManualClock clock;
  clock.SetTargetFrameRate(50);
  clock.Pass(0.005);
  // 50 frames a second give 0.02 each, less the 0.005 passed; an overrun gives 0, not a negative
  // rest.
  EXPECT_NEAR(clock.RestOfFrame(), 0.015, 1e-6);
  clock.Pass(1);
  EXPECT_EQ(clock.RestOfFrame(), 0);
}
