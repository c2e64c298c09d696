/*
 * Drives single tweens by hand and checks the values they compute and the moments at which they
 * call back. Most steps are given to Update as seconds, so no world is needed, and only the last
 * test lets the tweens take their time from a clock. Listener gathers each value told by the
 * update callback and counts the ends, so that a whole course can be compared as one list. The
 * other tests read the tween's value directly after a step.
 */
#include "core/math/Curves.h"
#include "engine/device/ManualClock.h"
#include "engine/math/Rotations.h"
#include "ui/tweens/Tween.h"

using engine::Color;
using testing::ElementsAre;
using testing::FloatNear;
using AnimType = Tween::AnimType;
using ValueType = Tween::ValueType;

namespace {

auto IsAbout(float value) {
  return FloatNear(value, 1e-4f);
}

// Collects what a tween tells, on tracked ground as callbacks want it.
struct Listener : engine::Tracked {
  Tween tween{ValueType::Float};
  std::vector<float> told;
  int ends = 0;

  void Play(float duration, float delay = 0) {
    // The value is read through Tween::current, so the tween must have set it before it calls
    // back. Callbacks are bound to the listener.
    tween.Play(0, 1, duration, delay, nullptr, {this, [this] { ends++; }},
               {this, [this] { told.push_back(Tween::current->value.x); }});
  }
  std::vector<float> Steps(int count, float dt) {
    told.clear();
    for (int i = 0; i < count; i++) tween.Update(dt);
    return told;
  }
};

} // namespace

TEST(Tween, WaitsForItsDelayAndTellsItsEndOnce) {
  Listener listener;
  listener.Play(1, 0.5f);
  // Two seconds in eight steps: the first is spent in the delay, the second ends it exactly and
  // tells 0, the sixth tells 1, and the last two tell nothing because the tween is over.
  EXPECT_THAT(listener.Steps(8, 0.25f), ElementsAre(0, 0.25f, 0.5f, 0.75f, 1));
  EXPECT_EQ(listener.ends, 1);
  EXPECT_FALSE(listener.tween.isPlaying());

  listener.tween.speed = 2;
  listener.tween.Play(); // with the callbacks that it has
  // Speed counts for the delay too: a step of 0.25 s is worth 0.5 s, so the first one already uses
  // up the delay and tells 0.
  EXPECT_THAT(listener.Steps(4, 0.25f), ElementsAre(0, 0.5f, 1));
  EXPECT_EQ(listener.ends, 2);
  EXPECT_EQ(Tween::current, nullptr);

  listener.Play(0); // nothing to move through
  EXPECT_THAT(listener.Steps(2, 0.25f), ElementsAre());
  EXPECT_FALSE(listener.tween.isPlaying());
}

TEST(Tween, ShowsTheEndOfEachPassBeforeTheNextBegins) {
  Listener listener;
  listener.tween.animType = AnimType::Loop;
  listener.Play(1, 0.4f);
  // The fourth step would reach 1.2, but tells exactly 1. The 0.2 beyond it is dropped, so the
  // next pass goes on with 0.4 and not 0.6.
  EXPECT_THAT(listener.Steps(6, 0.4f),
              ElementsAre(IsAbout(0), IsAbout(0.4f), IsAbout(0.8f), 1, IsAbout(0.4f), IsAbout(0.8f)));
  listener.tween.animType = AnimType::PingPong;
  listener.Play(1);
  // The way back stops at 0 in the same manner: from 0.2 a step of 0.4 would lead to -0.2.
  EXPECT_THAT(listener.Steps(7, 0.4f),
              ElementsAre(IsAbout(0.4f), IsAbout(0.8f), 1, IsAbout(0.6f), IsAbout(0.2f), 0, IsAbout(0.4f)));
  EXPECT_EQ(listener.ends, 0);
}

TEST(Tween, MovesEachKindOfValueInItsWay) {
  const engine::Quaternion quarter = engine::FromEuler({0, 90, 0}), eighth = engine::FromEuler({0, 45, 0});
  const struct {
    ValueType type;
    // Vector2 leaves z at its start of 7. Angle1 takes the shorter way around and doesn't wrap the
    // result: 350 to 10 is 20 degrees forward, so half of it is 360, and 10 to 350 gives 0. The
    // Clamp01 kinds clamp after mixing: 0.75 of the way to 2 is 1.5, which becomes 1.
    Float4 from, to;
    float factor;
    Float4 value;
  } cases[] = {
      {ValueType::Vector2, {0, 10, 7}, {1, 20, 9}, 0.5f, {0.5f, 15, 7}},
      {ValueType::Vector4, {0, 0, 0, 0}, {1, 2, 3, 4}, 0.5f, {0.5f, 1, 1.5f, 2}},
      {ValueType::Quaternion, engine::Quaternion(), quarter, 0.5f, eighth},
      {ValueType::EulerAnglesSlerp, {0, 0, 0}, {0, 90, 0}, 0.5f, eighth},
      {ValueType::Angle1, {350}, {10}, 0.5f, {360}},
      {ValueType::Angle1, {10}, {350}, 0.5f, {0}},
      {ValueType::Clamp01_1, {0}, {2}, 0.75f, {1}},
      {ValueType::Clamp01_3, {-1, 0, 0}, {0, 4, 1}, 0.5f, {0, 1, 0.5f}},
  };
  for (const auto& [type, from, to, factor, value] : cases) {
    Tween tween(type, from, to, 1);
    // The duration is 1, so the seconds given here are the factor itself.
    tween.Update(factor);
    EXPECT_THAT(tween.value.x, IsAbout(value.x)) << engine::EnumName(type);
    EXPECT_THAT(tween.value.y, IsAbout(value.y)) << engine::EnumName(type);
    EXPECT_THAT(tween.value.z, IsAbout(value.z)) << engine::EnumName(type);
    EXPECT_THAT(tween.value.w, IsAbout(value.w)) << engine::EnumName(type);
  }
}

TEST(Tween, GoesThroughItsKeyColors) {
  Tween tween(ValueType::FourKeyColor32);
  tween.keyColors = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 1}};
  const auto at = [&](float factor) {
    // The four components of the target are the times of the four keys, not a value to reach.
    tween.Play({}, {0.2f, 0.4f, 0.4f, 1}, 1);
    tween.Update(factor);
    return tween.value.Color();
  };
  EXPECT_EQ(at(0.1f), Color(1, 0, 0)); // before the first key
  // Halfway between the keys at 0.2 and 0.4, so red and green are mixed in equal parts.
  EXPECT_THAT(at(0.3f).g, IsAbout(0.5f));
  EXPECT_EQ(at(0.4f), Color(0, 0, 1)); // two keys at one time
  tween.animType = Tween::AnimType::Loop;
  EXPECT_EQ(at(1), Color(1, 1, 1));
  tween.Update(0.1f);
  EXPECT_EQ(tween.value.Color(), Color(1, 0, 0)); // each pass begins anew
  tween.keyColors.clear();
  // Nothing is checked here: without any key colors the update just has to come back.
  at(0.5f);
}

TEST(Tween, AppliesACurveWithTwoKeysOrMore) {
  Tween tween(ValueType::Float);
  tween.Play(0, 10, 1, 0, &Curves::easeIn());
  tween.Update(0.5f);
  EXPECT_FLOAT_EQ(tween.value.x, 10 * Curves::easeIn().Evaluate(0.5f));

  // A curve with one key is passed over: the result is the linear 5, where applying it would give
  // 10 * 3 = 30.
  const engine::Curve single({{.time = 0, .value = 3}});
  tween.Play(0, 10, 1, 0, &single);
  tween.Update(0.5f);
  EXPECT_FLOAT_EQ(tween.value.x, 5);
}

TEST(Tween, ResetTellsTheStartAsIfThereWereNoDelay) {
  Listener listener;
  listener.Play(1, 2);
  listener.tween.from = 5;
  bool wasDelayed = true;
  listener.tween.onUpdate = {&listener, [&] { wasDelayed = listener.tween.isDelayTime(); }};
  // With true, the callback sees the tween as if its delay were over, while the delay itself is
  // still 2 afterwards. The plain Reset further down tells the start as part of the delay. Neither
  // depends on time passing.
  listener.tween.Reset(true);
  EXPECT_FALSE(wasDelayed);
  EXPECT_EQ(listener.tween.value.x, 5);
  EXPECT_EQ(listener.tween.delay, 2);
  EXPECT_FALSE(listener.tween.isPlaying());
  listener.tween.Reset();
  EXPECT_TRUE(wasDelayed);

  // The start of a rotation is one too.
  Tween turn(ValueType::EulerAnglesSlerp, {0, 90, 0}, {}, 1);
  turn.Reset();
  EXPECT_THAT(turn.value.y, IsAbout(engine::FromEuler({0, 90, 0}).y));
}

TEST(Tween, FollowsTheGameOrTheClock) {
  engine::ManualClock clock;
  clock.SetTimeScale(0.5f);
  Tween scaled(ValueType::Float, 0, 1, 1), real(ValueType::Float, 0, 1, 1);
  real.realTime = true;
  // Of these 0.2 s half arrive in game time, as the scale is 0.5. With a duration of 1 the values
  // equal the seconds that each tween has counted.
  clock.Step(0.2);
  scaled.Update();
  real.Update();
  EXPECT_THAT(scaled.value.x, IsAbout(0.1f));
  EXPECT_THAT(real.value.x, IsAbout(0.2f));
}
