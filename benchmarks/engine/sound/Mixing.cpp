/*
 * Measures mixing one second of sound with 96 voices that share a single looping tone, once short
 * and once long.
 */
#include <benchmark/benchmark.h>

#include "tests/engine/sound/SoundDesk.h"

using namespace engine;

namespace {

// What a second of 96 voices takes.
void Voices(benchmark::State& state, float seconds) {
  AudioMixer mixer;
  synth::Sound tone = Tone(440, seconds, 0.01f);
  // Rounds the end of the loop down to whole blocks.
  tone.loopEnd = tone.Count() / synth::Sound::block * synth::Sound::block;
  const auto sound = Pressed(tone);
  for (int i = 0; i < 96; i++) {
    const AudioMixer::Handle handle = mixer.Add(sound);
    mixer.With(handle, [&](AudioVoice& voice) {
      voice.Place({float(i), 0, 3});
      voice.Play(0, seconds * float(i) / 100);
    });
  }
  // The first second is mixed outside the timing, so what only the start costs isn't counted.
  Recording(mixer).Run(1);
  for (auto _ : state) Recording(mixer).Run(1);
}
BENCHMARK_CAPTURE(Voices, effects, 2.f)->Name("sound/96 effects for a second");
BENCHMARK_CAPTURE(Voices, music, 12.f)->Name("sound/96 pieces of music for a second");

} // namespace
