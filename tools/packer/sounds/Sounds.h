#pragma once

#include "Instrument.h"

namespace synth {

// Readable sources of effects and voices become finished sounds. All throw a TextError for what is wrong. The music has
// its Score.

// Tones, noises and instruments that sound together.
Sound MakeEffect(std::string_view text, std::string_view file, const Instruments& instruments);

// Who can speak: the lines of voices.txt by their first words.
using Voices = std::map<std::string, TextLine, std::less<>>;
Voices ReadVoices(std::string_view text, std::string_view file);

// What somebody says, by the first words of its lines. Silent ones are only read.
std::map<std::string, Sound> Speak(std::string_view text, std::string_view file, const Voices& voices,
                                   bool silent = false);

} // namespace synth
