/*
 * Checks a repeater that plays an object's usual clip with pauses, and a trigger that puts another
 * clip in between. Pass writes one letter per tenth of a second, so a whole course of playing and
 * pausing is compared as a string.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "stage/objects/AnimationTrigger.h"

namespace {

class AnimationTriggerTest : public testing::Test {
 protected:
  AnimationTriggerTest() {
    object.SetActive(false);
    player.clip = &usual;
    usual.length = other.length = 0.15f;
  }

  // Whose clip plays after each of so many tenths of a second.
  std::string Pass(int tenths) {
    std::string playing;
    for (int i = 0; i < tenths; i++) {
      clock.Pass(0.1);
      world.Frame();
      playing += !player.IsPlaying() ? '.' : player.clip.Get() == &usual ? 'u' : 'o';
    }
    return playing;
  }

  // Members are initialised in this order, so clock and world exist before the object and its
  // components.
  engine::ManualClock clock;
  engine::World world;
  engine::AnimationClip usual, other;
  engine::SceneObject& object = engine::SceneObject::Create("object");
  engine::ClipPlayer& player = object.Add<engine::ClipPlayer>();
  AnimationRepeater& repeater = object.Add<AnimationRepeater>();
  AnimationTrigger& trigger = object.Add<AnimationTrigger>();
};

TEST_F(AnimationTriggerTest, RepeatsWithPauses) {
  repeater.durationMinTime = 0.25f;
  repeater.durationMaxTime = 0.1f; // below the least: that counts
  object.SetActive(true);
  // The pause of 0.25 s ends in the third frame, and the clip of 0.15 s shows in two frames before
  // the next pause.
  EXPECT_EQ(Pass(10), "..uu...uu.");
  repeater.enable = false;
  EXPECT_EQ(Pass(5), ".....");
}

TEST_F(AnimationTriggerTest, PlaysAnotherClipInBetween) {
  trigger.clips = {{AnimationTrigger::TriggerType::Result, &other, true}};
  repeater.enableFirstDuration = false;
  object.SetActive(true);
  EXPECT_EQ(Pass(2), "uu");
  trigger.Play(AnimationTrigger::TriggerType::Result);
  trigger.Play(AnimationTrigger::TriggerType::Result);
  // Two requests in a row give one run of the other clip, after which the repeater pauses and goes
  // on with the usual one.
  EXPECT_EQ(Pass(6), "oo..uu");
  EXPECT_FALSE(trigger.isPlaying);
}

} // namespace
