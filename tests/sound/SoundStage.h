/*
 * Gives sound tests a manager in a small world, with a mixer whose output is recorded and a clock
 * moved by hand. Pass advances the three in step, so a time in the recording is also a time in the
 * game.
 */
#pragma once

#include "assets/files/TextAsset.h"
#include "engine/base/Hold.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "sound/SoundManagerEx.h"
#include "tests/engine/sound/SoundDesk.h"

// The game's sound manager with a device that records.
class SoundStage {
 public:
  static constexpr double frame = 0.02;

  SoundStage() {
    manager = &engine::SceneObject::Create("Sound").Add<SoundManagerEx>();
    manager->InitializeDrav("{}");
    mixer.SetHasDevice(true);
  }
  // Destroyed at once, while the world and the mixer still exist.
  ~SoundStage() { engine::DestroyNow(&manager->Object()); }

  void Pass(double seconds) {
    // Half a frame of tolerance absorbs rounding: 0.1 gives five frames, not six.
    for (double passed = 0; passed < seconds - frame / 2; passed += frame) {
      clock.Pass(frame);
      world.Frame();
      heard.Run(frame);
    }
  }

  engine::AudioMixer mixer;
  engine::ScopedValue<engine::AudioMixer*> used{engine::AudioMixer::replacement, &mixer};
  engine::ManualClock clock;
  engine::World world;
  engine::Recording heard{mixer};
  engine::Ref<SoundManagerEx> manager;
};

// A bank with a tone, or with an endless one.
inline TextAsset Bank(float frequency, float seconds, bool isEndless = false) {
  synth::Sound tone = engine::Tone(frequency, seconds);
  // The loop ends on a whole block, so the length is rounded down to one.
  if (isEndless) tone.loopEnd = tone.Count() / synth::Sound::block * synth::Sound::block;
  return TextAsset(SharedBytes(synth::WriteOgg(tone, 0.3f)));
}
