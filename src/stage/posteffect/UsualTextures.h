#pragma once

#include "engine/draw/Texture.h"

// The textures of effects that nobody gave another one. Made when they are first asked for.
namespace camera_effect {

engine::Texture& Ripples();     // for Distortion
engine::Texture& FilmGrain();   // for Grain
engine::Texture& DarkCorners(); // for Vignette

} // namespace camera_effect
