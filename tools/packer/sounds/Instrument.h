#pragma once

#include <map>
#include <string>
#include <string_view>

#include "Sound.h"
#include "Waves.h"
#include "tools/packer/texts/TextLine.h"

namespace synth {

// What a tone sounds like: one line of instruments.txt.
class Instrument {
 public:
  struct Tone {
    size_t start, length; // in samples
    float frequency, level;
    uint32_t seed;
  };

  explicit Instrument(TextLine line); // behind its name

  // Adds a tone to a sound, and to another one what the room hears of it.
  void Play(const Tone& tone, Sound& sound, Sound& room) const;

  int octave = 4;      // where steps of a chord begin
  float frequency = 0; // of instruments without tones: drums

 private:
  struct Layer {
    Wave wave;
    float times, level;
  };

  float Bend(float time) const; // what its tone's frequency is multiplied by

  std::vector<Layer> layers_;
  float attack_ = .004f, decay_ = .3f, hold_ = 0, release_ = .1f;
  float room_ = 0, pan_ = 0, wide_ = 0;
  float low_ = 9000, open_ = 1, openTime_ = .1f, high_ = 0;
  float vibrato_ = 0, vibratoRate_ = 5, drop_ = 1, dropTime_ = .03f;
};

using Instruments = std::map<std::string, Instrument, std::less<>>;
Instruments ReadInstruments(std::string_view text, std::string_view file);

} // namespace synth
