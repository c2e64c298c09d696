/*
 * Drives an AudioMixer by hand and checks the samples it gives. A test starts voices through the
 * fixture, lets a Recording pull an exact stretch of sound, and then measures tones, peaks or the
 * state of a voice at seconds counted from the start of that recording. Sound moves only while it
 * is pulled, so a change made between two runs falls at a known time. The last two tests leave
 * this path: in one the frames of a World move the sound on, in the other an SDL output does.
 */
#include <thread>

#include <SDL.h>

#include "SoundDesk.h"
#include "engine/base/Hold.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioOutput.h"
#include "engine/sound/AudioSource.h"

using namespace engine;
using State = AudioVoice::State;

namespace {

class AudioMixerTest : public testing::Test {
 protected:
  AudioMixer::Handle Play(const std::shared_ptr<SoundFile>& sound, float fade = 0) {
    const AudioMixer::Handle handle = mixer.Add(sound);
    mixer.With(handle, [&](AudioVoice& voice) { voice.Play(fade); });
    return handle;
  }
  // The answer of a voice; the default one when it has ended.
  template <class Answer>
  Answer Ask(AudioMixer::Handle handle, Answer (AudioVoice::*question)() const) {
    // The question is asked inside With and its answer copied out, so no test keeps a reference to
    // a voice that may end.
    Answer answer{};
    mixer.With(handle, [&](const AudioVoice& voice) { answer = (voice.*question)(); });
    return answer;
  }

  // Must stay above heard, which is built from it and keeps a reference.
  AudioMixer mixer;
  Recording heard{mixer};
  // Both swing to 0.5, and they lie two octaves apart, so Strength can tell one from the other
  // while they sound together.
  const std::shared_ptr<SoundFile> low = Pressed(Tone(440, 0.5f)), high = Pressed(Tone(1760, 0.25f));
};

} // namespace

// The low tone lasts from 0 to 0.5 s, the high one from 0.1 to 0.35 s. Neither is stopped: a voice
// leaves the mixer by itself when its sound is over.
TEST_F(AudioMixerTest, SoundsAreHeardTogetherAndEachEnds) {
  const AudioMixer::Handle first = Play(low);
  heard.Run(0.1);
  const AudioMixer::Handle second = Play(high);
  heard.Run(0.4);
  EXPECT_NEAR(heard.Strength(440, 0.05, 0.1), 0.5, 0.05);
  EXPECT_NEAR(heard.Strength(1760, 0.05, 0.1), 0, 0.05);
  EXPECT_NEAR(heard.Strength(440, 0.15, 0.3), 0.5, 0.05);
  EXPECT_NEAR(heard.Strength(1760, 0.15, 0.3), 0.5, 0.05);
  EXPECT_FALSE(mixer.IsThere(second));
  heard.Run(0.2);
  EXPECT_FALSE(mixer.IsThere(first));
  EXPECT_EQ(heard.Peak(0.6, 0.7), 0);
  // A handle is not given out again at once, or an old one would steer a stranger's sound.
  EXPECT_NE(Play(low), first);
}

// Each fade is measured halfway and after its end. Fading in over 0.2 s, the tone of 0.5 is at
// 0.25 after 0.1 s; going from volume 1 to 0.5 it passes 0.75, heard as 0.375; fading out from
// 0.25 it passes 0.125.
TEST_F(AudioMixerTest, VolumesAndFadesAreThoseAskedFor) {
  const auto sound = Pressed(Tone(440, 2));
  const AudioMixer::Handle handle = Play(sound, 0.2f);
  heard.Run(0.4);
  EXPECT_NEAR(heard.Strength(440, 0.09, 0.11), 0.25, 0.04);
  EXPECT_NEAR(heard.Strength(440, 0.3, 0.4), 0.5, 0.04);
  mixer.With(handle, [](AudioVoice& voice) { voice.SetVolume(0.5f, 0.2f); });
  heard.Run(0.4);
  EXPECT_NEAR(heard.Strength(440, 0.49, 0.51), 0.375, 0.04);
  EXPECT_NEAR(heard.Strength(440, 0.7, 0.8), 0.25, 0.04);
  EXPECT_EQ(Ask(handle, &AudioVoice::Volume), 0.5f);
  mixer.With(handle, [](AudioVoice& voice) { voice.Stop(0.2f); });
  heard.Run(0.1);
  // A voice that fades out still plays; it leaves the mixer only when the fade is over, here at 1
  // s.
  EXPECT_EQ(Ask(handle, &AudioVoice::GetState), State::Playing);
  heard.Run(0.2);
  EXPECT_NEAR(heard.Strength(440, 0.89, 0.91), 0.125, 0.03);
  EXPECT_EQ(heard.Peak(1.02, 1.1), 0);
  EXPECT_FALSE(mixer.IsThere(handle));
}

// The handle ends with the call to Stop, while the sound itself may take a moment to die away: it
// has until 0.12 s.
TEST_F(AudioMixerTest, WhatIsStoppedAtOnceIsGoneAtOnceAndDoesNotClick) {
  const AudioMixer::Handle handle = Play(low);
  heard.Run(0.1);
  mixer.With(handle, [](AudioVoice& voice) { voice.Stop(); });
  EXPECT_FALSE(mixer.IsThere(handle));
  heard.Run(0.1);
  float jump = 0;
  // Left and right alternate, so the sample two places back is the one before it on the same side.
  // At 48000 frames a second the tone itself moves by up to 0.5 * 2π * 440 / 48000, about 0.029 a
  // frame; a cut from a high point to zero would be far over the limit of 0.04.
  for (size_t i = 2; i < heard.samples.size(); i++) {
    jump = std::max(jump, std::abs(heard.samples[i] - heard.samples[i - 2]));
  }
  EXPECT_LT(jump, 0.04);
  EXPECT_EQ(heard.Peak(0.12, 0.2), 0);
}

// The rounds are made of whole blocks of the packed file, so they give the same samples each time.
TEST_F(AudioMixerTest, AnEndlessSoundJumpsExactlyToTheSample) {
  constexpr size_t round = 20 * synth::Sound::block;
  for (const float seconds : {1.5f, 12.f}) { // kept in memory, and read as it plays
    synth::Sound sound = Tone(375, seconds); // a block holds 8 of its swings
    sound.loopStart = round;
    sound.loopEnd = 2 * round;
    const auto file = Pressed(sound);
    EXPECT_EQ(file->IsShort(), seconds < 10);
    AudioMixer other;
    Recording recording(other);
    const AudioMixer::Handle handle = other.Add(file);
    other.With(handle, [](AudioVoice& voice) { voice.Play(); });
    // Twice the length of the file, so the voice is still there at the end only if it keeps
    // jumping back.
    recording.Run(seconds * 2);
    float worst = 0;
    // Samples count both sides, so 4 * round is frame 2 * round, the loop's end and the first
    // frame after a jump. Each sample is held against the one a whole round earlier. A swing takes
    // 128 frames, so a jump that misses by one frame would differ by up to 0.5 * 2π / 128, about
    // 0.025.
    for (size_t i = 4 * round; i + 2 * round < recording.samples.size(); i++) {
      worst = std::max(worst, std::abs(recording.samples[i] - recording.samples[i - 2 * round]));
    }
    EXPECT_LT(worst, 0.002);
    EXPECT_TRUE(other.IsThere(handle));
  }
}

// Elapsed counts seconds of the sound, not of the listener: at pitch 2, a run of 0.1 s moves it by
// 0.2, and 0.05 s more after the pause brings it to 0.3.
TEST_F(AudioMixerTest, PitchPauseAndSeekMoveThePlaceInTheSound) {
  AudioMixer::Handle handle = Play(low);
  mixer.With(handle, [](AudioVoice& voice) { voice.SetPitch(2); });
  heard.Run(0.1);
  EXPECT_NEAR(heard.Strength(880, 0.02, 0.1), 0.5, 0.05);
  EXPECT_NEAR(Ask(handle, &AudioVoice::Elapsed), 0.2, 0.01);
  mixer.With(handle, [](AudioVoice& voice) { voice.Pause(); });
  heard.Run(0.1);
  EXPECT_EQ(Ask(handle, &AudioVoice::GetState), State::Paused);
  EXPECT_EQ(heard.Peak(0.12, 0.2), 0);
  mixer.With(handle, [](AudioVoice& voice) { voice.Resume(); });
  heard.Run(0.05);
  EXPECT_NEAR(Ask(handle, &AudioVoice::Elapsed), 0.3, 0.02);
  // Leaves 0.01 s of the sound, which pitch 2 plays in 0.005 s, so the voice ends within the next
  // run.
  mixer.With(handle, [](AudioVoice& voice) { voice.Seek(0.49f); });
  heard.Run(0.05);
  EXPECT_FALSE(mixer.IsThere(handle));

  handle = Play(low);
  // A suspended mixer can still be asked for samples, but its voices keep their place.
  mixer.SetSuspended(true);
  heard.Run(1);
  mixer.SetSuspended(false);
  EXPECT_EQ(Ask(handle, &AudioVoice::Elapsed), 0);
}

TEST_F(AudioMixerTest, WhatHasAPlaceIsHeardFromThere) {
  const struct {
    Vector3 place;
    float left, right;
  } cases[] = {{{0, 0, 0}, 0.5f, 0.5f},
               {{0, 0, 1}, 0.5f, 0.5f},
               {{10, 0, 0}, 0.15f, 0.45f},
               {{-10, 0, 0}, 0.45f, 0.15f},
               {{0, 0, 60}, 0, 0}};
  // The listener stands away from the origin, so the cases hold only if direction and distance are
  // taken from the listener.
  mixer.SetListener({.position = {100, 0, 0}});
  for (const auto& [place, left, right] : cases) {
    const AudioMixer::Handle handle = mixer.Add(low);
    mixer.With(handle, [&](AudioVoice& voice) {
      voice.Place(Vector3(100, 0, 0) + place);
      voice.Play();
    });
    Recording recording(mixer);
    recording.Run(0.1);
    // Peak can look at either side, while Strength reads the left one alone.
    EXPECT_NEAR(recording.Peak(0, 0.1, 0), left, 0.08) << place.x << " " << place.z;
    EXPECT_NEAR(recording.Peak(0, 0.1, 1), right, 0.08) << place.x << " " << place.z;
    mixer.With(handle, [](AudioVoice& voice) { voice.Stop(); });
    // Lets the stopped voice die away here, so that its end is not heard in the recording of the
    // next case.
    recording.Run(0.1);
  }
}

TEST_F(AudioMixerTest, TheLevelFollowsAVoiceAndItsPauses) {
  synth::Sound speech = Tone(300, 0.6f);
  std::fill(speech.left.begin() + 9600, speech.left.begin() + 19200, 0.f); // from 0.2 to 0.4 s
  speech.right = speech.left;
  const AudioMixer::Handle handle = Play(Pressed(speech));
  heard.Run(0.1);
  // The limit lies under both the peak of the tone, 0.5, and its root mean square, about 0.35.
  EXPECT_GT(Ask(handle, &AudioVoice::Level), 0.3);
  heard.Run(0.2);
  EXPECT_EQ(Ask(handle, &AudioVoice::Level), 0);
  heard.Run(0.2);
  EXPECT_GT(Ask(handle, &AudioVoice::Level), 0.3);
}

// Damage may keep a sound from opening or cut it short, but a voice must never hang on it: 2.5 s
// are enough for a sound of 2 s.
TEST_F(AudioMixerTest, DamagedSoundsDoNotOpenOrEndEarly) {
  const std::string whole = synth::WriteOgg(Tone(440, 2), 0.3f);
  EXPECT_EQ(SoundFile::Open(""), nullptr);
  EXPECT_EQ(SoundFile::Open("OggS and nothing more"), nullptr);
  EXPECT_EQ(SoundFile::Open(whole.substr(0, 1000)), nullptr);
  for (size_t at = 0; at < whole.size(); at += 997) {
    std::string damaged = whole;
    damaged.replace(at, 16, 16, '\xA5');
    const auto sound = SoundFile::Open(damaged);
    if (!sound) continue;
    const AudioMixer::Handle handle = Play(sound);
    heard.Run(2.5);
    EXPECT_FALSE(mixer.IsThere(handle)) << at;
  }
}

TEST_F(AudioMixerTest, WithoutADeviceTheFramesMoveSoundsOn) {
  // Made first and so destroyed last: the world and its source live wholly while this mixer is in
  // place.
  const ScopedValue used(AudioMixer::replacement, &mixer);
  ManualClock clock;
  World world;
  AudioClip clip(low);
  auto& source = SceneObject::Create("bell").Add<AudioSource>();
  source.clip = &clip;
  source.Play();
  const auto pass = [&](double seconds) {
    clock.Pass(seconds);
    world.Frame();
  };
  // The clip lasts 0.5 s, so it still plays after four frames of 0.1 s and is over after six.
  for (int i = 0; i < 4; i++) pass(0.1);
  EXPECT_TRUE(source.isPlaying());
  for (int i = 0; i < 2; i++) pass(0.1);
  EXPECT_FALSE(source.isPlaying());

  // A device that plays has the sounds for itself; one that fails gives them back.
  mixer.SetHasDevice(true);
  source.Play();
  // The frames pass a whole second, but only 0.1 s is pulled from the mixer. If the frames moved
  // the sound too, it would have ended here.
  for (int i = 0; i < 10; i++) {
    heard.Run(0.01);
    pass(0.1);
  }
  EXPECT_TRUE(source.isPlaying());
  // Now nothing pulls samples any more, and the frames must carry the sound to its end.
  for (int i = 0; i < 10; i++) pass(0.1);
  EXPECT_FALSE(source.isPlaying());
}

TEST_F(AudioMixerTest, ADevicePlaysInItsOwnTime) {
  // Has to be set before the output opens, as SDL picks its driver then. The dummy driver needs no
  // sound hardware.
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  const ScopedValue used(AudioMixer::replacement, &mixer);
  const AudioOutput output;
  ASSERT_TRUE(output.IsOpen());
  const AudioMixer::Handle handle = Play(high);
  // Neither Run nor a clock moves the sound here, so the test waits for the device, for 10 s at
  // most. Asking for the level meanwhile reads the voice while it is being played.
  for (int i = 0; i < 2000 && mixer.IsThere(handle); i++) {
    Ask(handle, &AudioVoice::Level);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_FALSE(mixer.IsThere(handle));
}
