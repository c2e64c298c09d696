#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Chord.h"
#include "Instrument.h"

namespace synth {

struct Note {
  const Instrument* instrument;
  std::string_view name; // of the instrument
  std::string place;     // in the source
  double start, length;  // in bars
  int pitch;             // 0 for drums
  bool isTune;           // written tone by tone, not taken from the chord
  float level;
  uint32_t seed;
};

// A piece of music, laid out in bars. One that changes while it plays has layers: then its sections stand one after
// another, each of them is recorded for itself, and a mode lets some of the layers be heard.
struct Score {
  struct Section {
    std::string name;
    int first, bars;
    int next; // its place in the list; -1 when the music ends with it
  };
  struct Layer {
    std::string name;
    std::vector<std::string> instruments;
  };
  struct Mode {
    std::string name;
    std::vector<std::string> layers;
  };

  Sound Play() const; // as loud as all music
  // Each section, layer by layer, with what rings on behind it. All together they are as loud as all music.
  std::vector<std::vector<Sound>> PlayLayers() const;
  const Chord& ChordAt(double bar) const;

  size_t BarLength() const; // in samples
  // An endless piece plays on into its next round for so many bars, until what rang when the round began is gone.
  int Overlap() const;

  float tempo = 100;
  int beats = 4; // of a bar
  Key key;
  float room = 1.6f; // seconds until it is silent
  float gain = 0;    // than other music, in decibels
  int loopBar = -1;  // where it goes on after its end; -1 when it ends
  int bars = 0;
  std::vector<Note> notes;                // of the bars and, when it loops, of some of the next round
  std::vector<std::vector<Chord>> chords; // of each bar
  std::vector<Section> sections;
  std::vector<Layer> layers;
  std::vector<Mode> modes;

 private:
  // The notes of some bars; with a layer, only its own.
  Sound Perform(int first, int count, const Layer* layer) const;
};

} // namespace synth
