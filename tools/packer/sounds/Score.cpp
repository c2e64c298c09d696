#include "Score.h"

#include <algorithm>
#include <cmath>

#include "Finish.h"

namespace synth {

const Chord& Score::ChordAt(double bar) const {
  constexpr double nearly = 1e-6;
  const double inside = bar - std::floor(bar + nearly) + nearly;
  const std::vector<Chord>& inBar = chords[size_t(bar + nearly)];
  return inBar[std::min(inBar.size() - 1, size_t(inside * double(inBar.size())))];
}

size_t Score::BarLength() const {
  return Sound::block * size_t(std::lround(Sound::rate * 60.0 * beats / (tempo * Sound::block)));
}

int Score::Overlap() const {
  constexpr size_t ringing = 4 * Sound::rate;
  return static_cast<int>(1 + ringing / BarLength());
}

// From its end an endless piece jumps back to the same place of the round before, which sounds just the same: nobody
// hears the jump.
Sound Score::Play() const {
  const size_t bar = BarLength();
  Sound sound, heard;
  const size_t expected = bar * chords.size() + Sound::rate;
  sound.Resize(expected);
  heard.Resize(expected);
  for (const Note& note : notes) {
    Noise human(note.seed);
    const auto late = size_t((human.Next() + 1) * .003f * Sound::rate);
    const size_t start = size_t(std::lround(note.start * double(bar))) + late;
    const auto length = size_t(note.length * double(bar));
    note.instrument->Play({.start = start,
                           .length = length,
                           .frequency = note.pitch ? FrequencyOf(note.pitch) : note.instrument->frequency,
                           .level = note.level * (1 + .08f * human.Next()),
                           .seed = note.seed},
                          sound, heard);
  }
  AddRoom(sound, heard, room);
  if (loopBar >= 0) {
    sound.loopStart = bar * size_t(loopBar + Overlap());
    sound.loopEnd = bar * size_t(bars + Overlap());
    sound.Resize(sound.loopEnd + Sound::rate / 10); // packing changes the last samples
  }
  SetLoudness(sound, -19 + gain);
  return sound;
}

} // namespace synth
