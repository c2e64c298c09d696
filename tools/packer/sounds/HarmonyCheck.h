#pragma once

#include "Score.h"

namespace synth {

// What in a piece would hurt the ear, each with its line, for those who can't listen just now: tones beside the chord
// on strong beats that don't lead on by a step, tones half a tone apart, wide leaps, tones of another key.
std::vector<std::string> CheckHarmony(const Score& score);

} // namespace synth
