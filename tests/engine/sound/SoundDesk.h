#pragma once

#include <cmath>
#include <numbers>
#include <vector>

#include "engine/sound/AudioMixer.h"
#include "tools/packer/sounds/OggWriter.h"

// Sounds made for a test, and a recording of what the mixer makes of them.
namespace engine {

// A sine from second to second; its loudness is that of a full swing times the level.
inline synth::Sound Tone(float frequency, float seconds, float level = 0.5f) {
  synth::Sound sound;
  sound.Resize(static_cast<size_t>(seconds * synth::Sound::rate));
  for (size_t i = 0; i < sound.Count(); i++) {
    const double turns = double(frequency) * double(i) / synth::Sound::rate;
    sound.left[i] = sound.right[i] = level * static_cast<float>(std::sin(2 * std::numbers::pi * turns));
  }
  return sound;
}

inline std::shared_ptr<SoundFile> Pressed(const synth::Sound& sound) {
  return SoundFile::Open(synth::WriteOgg(sound, 0.6f));
}

// What is heard from now on, in place of a device.
class Recording {
 public:
  explicit Recording(AudioMixer& mixer) : mixer_(mixer) {}

  void Run(double seconds) {
    const size_t before = samples.size(), frames = static_cast<size_t>(std::lround(seconds * AudioMixer::Rate));
    samples.resize(before + 2 * frames);
    mixer_.Mix(samples.data() + before, static_cast<int>(frames));
  }

  float Seconds() const { return static_cast<float>(samples.size()) / 2 / AudioMixer::Rate; }

  // The loudest sample of a time; of one side, 0 left and 1 right.
  float Peak(double from, double to, int side = 0) const {
    float peak = 0;
    for (size_t i = Frame(from); i < Frame(to); i++) peak = std::max(peak, std::abs(samples[2 * i + side]));
    return peak;
  }
  // How strong a frequency is there: 1 for a full swing of nothing else.
  float Strength(float frequency, double from, double to) const {
    double sine = 0, cosine = 0;
    for (size_t i = Frame(from); i < Frame(to); i++) {
      const double turn = 2 * std::numbers::pi * frequency * double(i) / AudioMixer::Rate;
      sine += samples[2 * i] * std::sin(turn);
      cosine += samples[2 * i] * std::cos(turn);
    }
    return static_cast<float>(2 * std::hypot(sine, cosine) / double(Frame(to) - Frame(from)));
  }

  std::vector<float> samples; // left and right in turn

 private:
  size_t Frame(double second) const {
    return std::min<size_t>(std::lround(second * AudioMixer::Rate), samples.size() / 2);
  }

  AudioMixer& mixer_;
};

} // namespace engine
