/*
 * Plays the notes of a score into samples. Perform renders a range of bars, for one layer or for
 * everything, and adds the room; Play uses it once for a whole piece, PlayLayers once for each
 * layer of each section. Loudness is set last, on the whole, so the balance within the music stays
 * as it was written.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>

#include "Finish.h"

namespace synth {

constexpr float musicLoudness = -19;

const Chord& Score::ChordAt(double bar) const {
  constexpr double nearly = 1e-6;
  // The small addition keeps a start that was rounded down in its own chord: with two chords,
  // 2.4999999 gives the second one of bar 2. The min below it catches the end of the bar. A bar
  // must exist and have a chord.
  const double inside = bar - std::floor(bar + nearly) + nearly;
  const std::vector<Chord>& inBar = chords[size_t(bar + nearly)];
  return inBar[std::min(inBar.size() - 1, size_t(inside * double(inBar.size())))];
}

size_t Score::BarLength() const {
  // Rounded to whole blocks, so that loop points lie between blocks.
  return Sound::block * size_t(std::lround(Sound::rate * 60.0 * beats / (tempo * Sound::block)));
}

int Score::Overlap() const {
  constexpr size_t ringing = 4 * Sound::rate;
  // The 1 makes the overlap longer than four seconds: bars of 1.5 seconds give 1 + 2 = 3.
  return static_cast<int>(1 + ringing / BarLength());
}

Sound Score::Perform(int first, int count, const Layer* layer) const {
  const size_t bar = BarLength();
  Sound sound, heard;
  const size_t expected = bar * size_t(count) + Sound::rate;
  sound.Resize(expected);
  heard.Resize(expected);
  for (const Note& note : notes) {
    const bool isIn = note.start >= first && note.start < first + count;
    if (!isIn || (layer && std::ranges::find(layer->instruments, note.name) == layer->instruments.end())) continue;
    Noise human(note.seed);
    // Small delays make it sound played by hand. They come from the note's seed, so a repeated
    // section with the same seeds is late in the same way, which the loop needs.
    const auto late = size_t((human.Next() + 1) * .003f * Sound::rate);
    const size_t start = size_t(std::lround((note.start - first) * double(bar))) + late;
    const auto length = size_t(note.length * double(bar));
    note.instrument->Play({.start = start,
                           .length = length,
                           .frequency = note.pitch ? FrequencyOf(note.pitch) : note.instrument->frequency,
                           .level = note.level * (1 + .08f * human.Next()),
                           .seed = note.seed},
                          sound, heard);
  }
  AddRoom(sound, heard, room);
  return sound;
}

// From its end an endless piece jumps back to the same place of the round before, which sounds just the same: nobody
// hears the jump.
Sound Score::Play() const {
  Sound sound = Perform(0, int(chords.size()), nullptr);
  if (loopBar >= 0) {
    // With loopBar 4, 20 bars and an overlap of 3 it jumps from bar 23 to bar 7, and 16 bars lie
    // between.
    sound.loopStart = BarLength() * size_t(loopBar + Overlap());
    sound.loopEnd = BarLength() * size_t(bars + Overlap());
    sound.Resize(sound.loopEnd + Sound::rate / 10); // packing changes the last samples
  }
  SetLoudness(sound, musicLoudness + gain);
  return sound;
}

std::vector<std::vector<Sound>> Score::PlayLayers() const {
  std::vector<std::vector<Sound>> played;
  Sound all; // one section after the other
  for (const Section& section : sections) {
    std::vector<Sound>& recorded = played.emplace_back();
    const size_t start = all.Count();
    for (const Layer& layer : layers) {
      const Sound& sound = recorded.emplace_back(Perform(section.first, section.bars, &layer));
      all.Grow(start + sound.Count());
      for (size_t i = 0; i < sound.Count(); i++) {
        all.left[start + i] += sound.left[i];
        all.right[start + i] += sound.right[i];
      }
    }
  }
  all.loopEnd = all.Count(); // it is measured as a whole
  // One factor for everything, as measuring each recording alone would make soft layers as loud as
  // the others.
  const float factor = std::pow(10.f, (musicLoudness + gain - Loudness(all)) / 20);
  for (std::vector<Sound>& section : played) {
    for (Sound& sound : section) Amplify(sound, factor);
  }
  return played;
}

} // namespace synth
