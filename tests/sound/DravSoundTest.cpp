/*
 * Checks the sound component in a scene with an initializer, from starting and placing a sound to
 * the messages for what is missing. Tests set the component's fields before the first Frame, which
 * lets it start, and then compare the recording, the mixer's voices or the log.
 */
#include <gtest/gtest.h>

#include "SoundStage.h"
#include "sound/drav/DravInitializer.h"
#include "sound/drav/DravListener.h"
#include "sound/drav/DravSound.h"
#include "tests/LogCapture.h"

namespace {

// A scene that plays sounds by itself.
class DravSoundTest : public testing::Test {
 protected:
  DravSoundTest() {
    initializer.DravConfigFile = &config;
    initializer.EnableLayout = true;
    initializer.Initialize();
    mixer.SetHasDevice(true);
  }
  ~DravSoundTest() override { initializer.Release(); }

  // One call is 0.02 seconds for the scene but 0.1 seconds of sound, so the third call records 0.2
  // to 0.3.
  void Frame() {
    clock.Pass(0.02);
    world.Frame();
    heard.Run(0.1);
  }

  engine::LogCapture log;
  engine::AudioMixer mixer;
  engine::ScopedValue<engine::AudioMixer*> used{engine::AudioMixer::replacement, &mixer};
  engine::ManualClock clock;
  engine::World world;
  engine::Recording heard{mixer};
  TextAsset config{SharedBytes("{}")}, bank = Bank(440, 1);
  // Created in the world, so it has to be declared after it.
  DravInitializer& initializer = engine::SceneObject::Create("Engine").Add<DravInitializer>();
};

} // namespace

TEST_F(DravSoundTest, FollowsItsObject) {
  engine::SceneObject::Create("Ear").Add<DravListener>();
  auto& sound = engine::SceneObject::Create("Bird").Add<DravSound>();
  sound.DravSoundFile = &bank;
  sound.PlayOnStart = sound.Is3DSound = sound.UseEditor3DParam = true;
  sound.Object().SetPosition({15, 0, 0});
  Frame();
  EXPECT_TRUE(sound.IsPlaying());
  EXPECT_NEAR(sound.PlayLength(), 1, 0.01);
  // The bird is to the right of the ear, so channel 1 is the louder one.
  EXPECT_GT(heard.Peak(0.02, 0.1, 1), heard.Peak(0.02, 0.1, 0) + 0.05);
  sound.Object().SetPosition({100, 0, 0});
  Frame();
  Frame();
  // At a distance of 100 nothing is left to hear. The first 0.01 seconds of this frame are passed
  // over.
  EXPECT_EQ(heard.Peak(0.21, 0.3, 1), 0);
  engine::Destroy(&sound.Object());
  Frame();
  Frame();
  // Only 0.5 of the tone's 1 second have gone by, so it was the destroyed object that ended the
  // voice.
  EXPECT_EQ(mixer.VoiceCount(), 0);
}

TEST_F(DravSoundTest, EachPlayIsASoundOfItsOwn) {
  auto& sound = engine::SceneObject::Create("Bell").Add<DravSound>();
  sound.DravSoundFile = &bank;
  Frame();
  EXPECT_FALSE(sound.IsPlaying());
  sound.Play();
  sound.Play(0, 0.5f);
  // Pitch and Stop reach the latest play alone. That one starts at 0.5 and runs 0.1 seconds at
  // double speed, so it stands at 0.7 and sounds at 880, while the first goes on at 440.
  sound.SetPitch(2);
  initializer.SetMasterVolume(0.5f);
  Frame();
  EXPECT_NEAR(sound.ElapsedTime(), 0.7, 0.02);
  EXPECT_NEAR(heard.Strength(440, 0.12, 0.2), 0.25, 0.04);
  EXPECT_NEAR(heard.Strength(880, 0.12, 0.2), 0.25, 0.04);
  sound.Stop();
  Frame();
  EXPECT_FALSE(sound.IsPlaying());
  EXPECT_EQ(mixer.VoiceCount(), 1);
}

TEST_F(DravSoundTest, WhatIsMissingIsLogged) {
  auto& sound = engine::SceneObject::Create("Bell").Add<DravSound>();
  Frame();
  EXPECT_TRUE(log.Has("Please set Drav Sound File to Bell"));
  EXPECT_EQ(sound.AssetName(), "_null_");
  auto& streamed = engine::SceneObject::Create("Horn").Add<DravSound>();
  streamed.ReadMode = DravSound::EReadMode::ExternalStorage;
  streamed.StreamingFilePath = "/nowhere/horn.sab";
  // The engine already runs from the constructor; one Release is still enough to end it.
  initializer.Initialize();
  Frame();
  EXPECT_TRUE(log.Has("Can't find /nowhere/horn.sab !"));
  initializer.Release();
  engine::SceneObject::Create("Drum").Add<DravSound>();
  Frame();
  EXPECT_TRUE(log.Has("Drav is not initialized!"));
}
