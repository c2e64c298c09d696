/*
 * Searches the notes of a score for what would sound wrong and tells it in words. Check does all
 * its work while it is constructed: it sorts the pitched notes by time, then looks at each written
 * tone by itself and at each note together with those that begin later in the list. CheckHarmony
 * takes the problems from it.
 */
#include "HarmonyCheck.h"

#include <algorithm>
#include <cmath>

namespace synth {

namespace {

constexpr double nearly = 1e-6; // of a bar

std::string NameOf(const Note& note) {
  constexpr const char* names[] = {"c", "c#", "d", "eb", "e", "f", "f#", "g", "g#", "a", "bb", "b"};
  // Pitch 60 is told as c4. A start of 2.9999999 counts as 3 and is told as bar 4, since bars are
  // told from 1.
  return names[note.pitch % 12] + std::to_string(note.pitch / 12 - 1) + " of the " + std::string(note.name) +
         " in bar " + std::to_string(int(note.start + nearly) + 1);
}

class Check {
 public:
  explicit Check(const Score& score) : score_(score) {
    for (const Note& note : score.notes) {
      // Drums have pitch 0. What starts at score.bars or later belongs to the next round and would
      // be told twice.
      if (note.pitch > 0 && note.start < score.bars) notes_.push_back(&note);
    }
    std::ranges::stable_sort(notes_, {}, &Note::start);
    for (size_t i = 0; i < notes_.size(); i++) {
      if (notes_[i]->isTune) CheckTune(i);
      CheckRubs(i);
    }
  }

  std::vector<std::string> problems;

 private:
  void Tell(const Note& note, const std::string& problem) {
    std::string told = note.place + ": " + NameOf(note) + problem;
    if (!std::ranges::count(problems, told)) problems.push_back(std::move(told));
  }

  // The next note from the same line of the source; those that start together with this one are
  // passed over.
  const Note* Next(size_t index) const {
    const Note& note = *notes_[index];
    for (size_t i = index + 1; i < notes_.size(); i++) {
      if (notes_[i]->place == note.place && notes_[i]->start > note.start + nearly) return notes_[i];
    }
    return nullptr;
  }

  void CheckTune(size_t index) {
    const Note& note = *notes_[index];
    const Chord& chord = score_.ChordAt(note.start);
    const Note* next = Next(index);
    const int leap = next ? std::abs(next->pitch - note.pitch) : 0;
    if (leap > 12 && next->start - note.start < 1) Tell(note, " leaps beyond an octave");
    if (chord.Has(note.pitch)) return;
    if (!score_.key.Has(note.pitch)) Tell(note, " belongs neither to the key nor to the chord");
    const double beat = (note.start - std::floor(note.start + nearly)) * score_.beats;
    // With 4 beats, beats 0 and 2 are strong; with 3, only beat 0.
    const double strong = score_.beats % 2 ? score_.beats : score_.beats / 2.0;
    const bool isStrong = std::abs(beat / strong - std::round(beat / strong)) < 1e-3;
    const bool isLong = note.length * score_.beats >= .49;
    // A tone beside the chord is fine when the next one is at most two half tones away and in its
    // own chord.
    const bool leads = next && leap <= 2 && score_.ChordAt(next->start).Has(next->pitch);
    if (isStrong && isLong && !leads) Tell(note, " stands beside the chord on a strong beat");
  }

  void CheckRubs(size_t index) {
    const Note& note = *notes_[index];
    // Sorting by start lets this stop at the first note that begins after this one has ended.
    for (size_t i = index + 1; i < notes_.size() && notes_[i]->start < note.start + note.length; i++) {
      const Note& other = *notes_[i];
      const double end = std::min(note.start + note.length, other.start + other.length);
      const double beats = (end - other.start) * score_.beats;
      const int apart = std::abs(note.pitch - other.pitch);
      // Half a tone apart, also across octaves. For half a beat, 64 against 65 is told, but 64
      // against 77 isn't.
      if (apart % 12 == 1 && beats > (apart == 1 ? .3 : .55)) Tell(note, " rubs against " + NameOf(other));
    }
  }

  const Score& score_;
  std::vector<const Note*> notes_;
};

} // namespace

std::vector<std::string> CheckHarmony(const Score& score) {
  return Check(score).problems;
}

} // namespace synth
