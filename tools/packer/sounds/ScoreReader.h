#pragma once

#include "Score.h"

namespace synth {

// Reads the text of a piece of music. Throws a TextError for what is wrong. The instruments must outlive the score.
Score ReadScore(std::string_view text, std::string_view file, const Instruments& instruments);

} // namespace synth
