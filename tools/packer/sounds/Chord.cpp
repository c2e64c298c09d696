/*
 * Turns the names of tones, keys and chords into pitches, counted in half tones with 69 at 440 Hz.
 * TakeClass is the shared reader: it cuts the letter and sign off the front, which leaves an
 * octave, a minor mark or a kind of chord to its callers. A parsed Chord then yields single
 * pitches by step, or through Near a whole set of tones close to the chord before.
 */
#include "Chord.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace synth {

namespace {

// Takes "c", "f#" or "eb" off the front; -1 when there is none.
int TakeClass(std::string_view& text) {
  constexpr int classes[] = {9, 11, 0, 2, 4, 5, 7};
  if (text.empty() || (text[0] | 32) < 'a' || (text[0] | 32) > 'g') return -1;
  // The table runs from a to g, and | 32 makes capitals small. The added 12 keeps "cb" from going
  // below 0: 0 + 12 - 1 is 11.
  int result = classes[(text[0] | 32) - 'a'] + 12;
  text.remove_prefix(1);
  if (text.starts_with('#')) {
    result++;
    text.remove_prefix(1);
  } else if (text.starts_with('b')) {
    result--;
    text.remove_prefix(1);
  }
  return result % 12;
}

// Adds up how far each tone of the second chord is from the nearest one of the first: from 60 64
// 67 to 60 65 69 it is 0 + 1 + 2 = 3.
int Distance(const std::vector<int>& from, const std::vector<int>& to) {
  int sum = 0;
  for (int pitch : to) {
    int least = 99;
    for (int other : from) least = std::min(least, std::abs(pitch - other));
    sum += least;
  }
  return sum;
}

} // namespace

// Takes a small letter, a sign if there is one, and a single digit from 0 to 8; anything else is
// -1. "a4" is 9 + 12 * 5 = 69.
int PitchOf(std::string_view tone) {
  const bool upper = !tone.empty() && tone[0] < 'a';
  const int pitch = upper ? -1 : TakeClass(tone);
  return pitch < 0 || tone.size() != 1 || tone[0] < '0' || tone[0] > '8' ? -1 : pitch + 12 * (tone[0] - '0' + 1);
}

float FrequencyOf(int pitch) {
  return 440 * std::pow(2.f, float(pitch - 69) / 12);
}

Key Key::Parse(std::string_view name) {
  Key key;
  key.root = TakeClass(name);
  key.minor = name == "m";
  return key;
}

bool Key::Has(int pitch) const {
  // Half tones above the root, 1 for those in the scale. The 24 below keeps the index from going
  // negative for pitches under the root.
  constexpr std::string_view major = "101011010101", natural = "101101011010";
  return (minor ? natural : major)[size_t(pitch - root + 24) % 12] == '1';
}

bool Chord::Parse(std::string_view name, Key key, Chord& chord) {
  // Third, fifth and seventh; 0 leaves the seventh to the key.
  static const std::map<std::string_view, std::array<int, 3>> kinds = {
      {"", {4, 7, 0}},     {"m", {3, 7, 0}},    {"7", {4, 7, 10}},     {"m7", {3, 7, 10}},   {"maj7", {4, 7, 11}},
      {"sus4", {5, 7, 0}}, {"sus2", {2, 7, 0}}, {"6", {4, 7, 0}},      {"add9", {4, 7, 0}},  {"madd9", {3, 7, 0}},
      {"dim", {3, 6, 0}},  {"aug", {4, 8, 0}},  {"7sus4", {5, 7, 10}}, {"m7b5", {3, 6, 10}}, {"m6", {3, 7, 0}}};
  // Root and bass are written before the name is known to be good, so after false the chord is
  // partly changed.
  chord.root = chord.bass = TakeClass(name);
  const size_t slash = name.find('/');
  if (slash != name.npos) {
    std::string_view bass = name.substr(slash + 1);
    chord.bass = TakeClass(bass);
    name = name.substr(0, slash);
  }
  const auto kind = kinds.find(name);
  if (kind == kinds.end() || chord.root < 0 || chord.bass < 0) return false;
  const auto [third, fifth, seventh] = kind->second;
  const int sixth = key.Has(chord.root + 9) || name.ends_with('6') ? 9 : 8;
  // With no seventh in the name the key decides: in c major, g gets 10, which is f, and c gets 11,
  // which is b. Such a seventh is in steps but not in classes.
  chord.steps = {0, 2, third, 5, fifth, sixth, seventh ? seventh : key.Has(chord.root + 11) ? 11 : 10};
  chord.classes = {chord.root, (chord.root + third) % 12, (chord.root + fifth) % 12};
  if (seventh) chord.classes.push_back((chord.root + seventh) % 12);
  if (name.ends_with('6')) chord.classes.push_back((chord.root + 9) % 12);
  if (name.ends_with("add9")) chord.classes.push_back((chord.root + 2) % 12);
  return true;
}

int Chord::PitchOf(int step, int octave) const {
  const int base = 12 * (octave + 1);
  // Steps count from 1, and the first is the bass, which after a slash isn't the root. Step 8 is
  // the root an octave higher.
  if (step == 1) return base + bass;
  return base + root + steps[size_t(step - 1) % 7] + 12 * ((step - 1) / 7);
}

bool Chord::Has(int pitch) const {
  return pitch % 12 == bass || std::ranges::count(classes, pitch % 12) > 0;
}

std::vector<int> Chord::Near(const std::vector<int>& before, int octave) const {
  std::vector<int> best;
  int least = 1 << 20;
  const int middle = 12 * (octave + 1);
  for (int lowest = middle - 9; lowest < middle + 5; lowest++) {
    if (!std::ranges::count(classes, lowest % 12)) continue;
    std::vector<int> tones;
    for (int pitch = lowest; tones.size() < classes.size(); pitch++) {
      if (std::ranges::count(classes, pitch % 12)) tones.push_back(pitch);
    }
    // Moving little from the chord before counts four times as much as staying near the octave's
    // c. With no chord before, c major in octave 4 becomes 55 60 64, whose middle tone is exactly
    // 60.
    int cost = 4 * (before.empty() ? 0 : Distance(before, tones)) + std::abs(tones[tones.size() / 2] - middle);
    for (size_t i = 1; i < tones.size(); i++) cost += tones[i] - tones[i - 1] == 1 ? 50 : 0; // they would rub
    // On a tie the lower set stays, as it was tried first.
    if (cost < least) {
      least = cost;
      best = tones;
    }
  }
  return best;
}

} // namespace synth
