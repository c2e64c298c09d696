/*
 * Checks the rules by which the sound manager accepts, replaces and ends sounds, on a stage whose
 * clock, world and recording advance together. Play gives back a player that is false when the
 * sound was refused and turns false when it has ended, so tests can follow one sound through it.
 * The final test does without the stage and sets the shared controller itself.
 */
#include <gtest/gtest.h>

#include "SoundStage.h"
#include "engine/sound/AudioClip.h"
#include "sound/PlatformAudioController.h"
#include "sound/SoundManager.h"

using Type = SoundManagerBase::Type;

namespace {

class SoundManagerTest : public testing::Test {
 protected:
  // Plays an effect at full volume. The default id of -1 leaves it outside the rule of single ids.
  SoundManagerBase::Player Play(TextAsset& clip, int single_id = -1, int priority = 0) {
    return manager.Play(Type::SE2D, nullptr, &clip, 1, false, single_id, priority);
  }

  // Must come first, since the two references below point into it.
  SoundStage stage;
  SoundManagerEx& manager = *stage.manager;
  const engine::Recording& heard = stage.heard;
  TextAsset low = Bank(440, 0.5f), high = Bank(1760, 0.5f);
};

} // namespace

TEST_F(SoundManagerTest, TheSameClipStartsOnceInAMoment) {
  EXPECT_TRUE(Play(low));
  // Refused because the same clip has just begun. Another clip is free to start, and after 0.12
  // seconds so is this one.
  EXPECT_FALSE(Play(low));
  EXPECT_TRUE(Play(high));
  stage.Pass(0.12);
  EXPECT_TRUE(Play(low));
  // The clips last 0.5 seconds, so the first two still sound beside the third.
  EXPECT_EQ(manager.playSound.size(), 3);
  stage.Pass(0.6);
  EXPECT_EQ(manager.playSound.size(), 0);
}

TEST_F(SoundManagerTest, ASingleIdBelongsToTheHighestPriority) {
  const SoundManagerBase::Player first = Play(low, 7, 5);
  stage.Pass(0.12);
  // A lower priority can neither replace the sound nor stop it, the latter giving -1. An equal one
  // replaces it.
  EXPECT_FALSE(Play(high, 7, 4));
  EXPECT_EQ(manager.GetPriorityBySingleID(7), 5);
  EXPECT_EQ(manager.StopBySingleID(7, 4), -1);
  const SoundManagerBase::Player second = Play(high, 7, 5);
  EXPECT_TRUE(second);
  stage.Pass(0.12);
  // Only 0.24 of its 0.5 seconds have passed, so it was stopped and didn't run out.
  EXPECT_FALSE(first);
  EXPECT_TRUE(manager.isPlayingBySingleID(7));
  // The result is the number of sounds stopped, hence 0 the second time.
  EXPECT_EQ(manager.StopBySingleID(7), 1);
  EXPECT_EQ(manager.StopBySingleID(7), 0);
  stage.Pass(0.08);
  EXPECT_FALSE(second);
}

TEST_F(SoundManagerTest, ADisabledTypePlaysAgainWhenNobodyDisablesItAnyMore) {
  manager.SetTypeDisable(Type::SE2D, true, 1);
  // Disabling is counted by who asked for it: when 1 withdraws, 2 still holds the type.
  manager.SetAllTypeDisable(true, 2);
  manager.SetTypeDisable(Type::SE2D, false, 1);
  EXPECT_FALSE(Play(low));
  // Play2D isn't held back by the disabling. It starts the low clip, which is why the last check
  // uses the high one: the low one would be refused as just started.
  EXPECT_TRUE(manager.Play2D(Type::SE2D, &low, 1, false, -1));
  manager.SetAllTypeDisable(false, 2);
  EXPECT_TRUE(Play(high));
}

TEST_F(SoundManagerTest, WhatCannotBePlayedChangesNothing) {
  TextAsset text(SharedBytes("no sound"));
  engine::AudioClip other(engine::Pressed(engine::Tone(440, 1)));
  EXPECT_FALSE(Play(text, 3));
  // The controller in use here plays banks and refuses a clip of the engine.
  EXPECT_FALSE(manager.Play(Type::SE2D, nullptr, &other));
  EXPECT_FALSE(manager.Play(Type::SE3D, nullptr, nullptr));
  EXPECT_FALSE(manager.isPlayingBySingleID(3));
  EXPECT_EQ(manager.playSound.size(), 0);
  manager.FinalizeDrav();
  EXPECT_FALSE(Play(low));
}

TEST_F(SoundManagerTest, VolumesMeetInWhatIsHeard) {
  manager.SetSEVolume(0.5f);
  manager.Play(Type::SE2D, nullptr, &low, 0.8f);
  stage.Pass(0.1);
  // 0.5 for the tone x 0.5 for effects x 0.8 for this play = 0.2. The master volume then halves a
  // sound that is already playing.
  EXPECT_NEAR(heard.Strength(440, 0.04, 0.1), 0.2, 0.02);
  manager.SetMasterVolume(0.5f);
  stage.Pass(0.1);
  EXPECT_NEAR(heard.Strength(440, 0.14, 0.2), 0.1, 0.01);
}

TEST_F(SoundManagerTest, NewMusicBeginsWhenTheOldHasFadedOut) {
  TextAsset first = Bank(440, 1, true), second = Bank(1760, 1, true);
  manager.PlayBGM(&first, 1, 1);
  stage.Pass(1.5);
  EXPECT_NEAR(heard.Strength(440, 1.2, 1.4), 0.5, 0.03);
  manager.PlayBGM(&second, 0.5f, 1);
  manager.SetBGMVolume(0.5f);
  stage.Pass(0.5);
  EXPECT_NEAR(heard.Strength(440, 1.95, 2.05), 0.25, 0.05);
  stage.Pass(1);
  EXPECT_NEAR(heard.Strength(440, 2.7, 3), 0, 0.01);
  // 0.5 for the tone x 0.5 for this piece x 0.5 for music = 0.125.
  EXPECT_NEAR(heard.Strength(1760, 2.7, 3), 0.125, 0.02);
  // At once, and back again while the change still runs.
  manager.PlayBGM(&first, 1, 0);
  // No clip means silence, and it has to win over the change begun just before.
  manager.PlayBGM(nullptr, 1, 0);
  stage.Pass(0.1);
  EXPECT_EQ(heard.Peak(3.05, 3.1), 0);
}

TEST_F(SoundManagerTest, ASoundFollowsItsMasterAndEndsWithIt) {
  // Both are endless, so a sound that ends here was ended by its master.
  TextAsset loop = Bank(440, 1, true), other = Bank(1760, 1, true);
  auto& master = engine::SceneObject::Create("bird");
  master.SetPosition({10, 0, 0});
  const SoundManagerBase::Player flies = manager.Play(Type::SE3D, &master, &loop);
  const SoundManagerBase::Player stays = manager.Play(Type::SE3D, nullptr, &other);
  stage.Pass(0.1);
  EXPECT_GT(heard.Peak(0.05, 0.1, 1), heard.Peak(0.05, 0.1, 0) + 0.1);
  master.SetPosition({-10, 0, 0});
  stage.Pass(0.1);
  EXPECT_LT(heard.Peak(0.15, 0.2, 1), heard.Peak(0.15, 0.2, 0) - 0.1);
  engine::Destroy(&master);
  stage.Pass(0.12);
  EXPECT_FALSE(flies);
  EXPECT_TRUE(stays);
}

TEST_F(SoundManagerTest, BanksAreKeptUntilTheMemoryIsCleared) {
  auto& controller = dynamic_cast<DravController&>(*SoundManagerBase::controller);
  Play(low);
  stage.Pass(0.12);
  Play(low);
  // Both plays share one bank.
  EXPECT_EQ(controller.bankCount(), 1);
  controller.ClearCache();
  // A bank in use survives the clearing. Once its sounds are over it still stays until the next
  // clearing, and a later play loads it anew.
  EXPECT_EQ(controller.bankCount(), 1);
  stage.Pass(0.8);
  EXPECT_EQ(controller.bankCount(), 1);
  controller.ClearCache();
  EXPECT_EQ(controller.bankCount(), 0);
  EXPECT_TRUE(Play(low));
}

TEST(SoundManager, PlaysClipsOfTheEngineToo) {
  // The controller is static and shared by all managers, so it is put in place before the manager
  // is made and removed at the end, lest it reach into other tests.
  SoundManagerBase::controller = std::make_unique<PlatformAudioController>();
  engine::ManualClock clock;
  engine::World world;
  auto& manager = engine::SceneObject::Create("Sound").Add<SoundManager>();
  engine::AudioClip clip(engine::Pressed(engine::Tone(440, 0.3f)));
  auto& master = engine::SceneObject::Create("bird");
  EXPECT_TRUE(manager.Play(Type::SE2D, nullptr, &clip));
  EXPECT_TRUE(manager.Play3D(Type::SE3D, &master, &clip, 1, false, -1));
  manager.PlayBGM(&clip, 1, 1);
  // 20 frames of 0.02 make 0.4 seconds, which outlasts the clip of 0.3.
  for (int i = 0; i < 20; i++) {
    clock.Pass(0.02);
    world.Frame();
  }
  EXPECT_EQ(manager.playSound.size(), 0);
  SoundManagerBase::controller.reset();
}
