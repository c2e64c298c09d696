#pragma once

#include "EffectTexts.h"
#include "LetterSheet.h"
#include "engine/effects/ParticleEmitter.h"

namespace effects {

// What the engine's particle system makes of the lines of an effect. Throws a TextError for what it can't show.
std::vector<engine::ParticleEmitter> MakeEmitters(const EffectText& effect, const LetterSheet& letters);

// One after the other, from 0 to 1.
std::vector<engine::GradientColorKey> ColourKeysOf(const EmitterText& text);

} // namespace effects
