#pragma once

#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "tools/packer/sounds/Sound.h"

namespace engine {

// A small movie that shows one colour after another, each for a tenth of a second, with a sound or without.
std::string MakeMovie(int width, int height, const std::vector<Color32>& colors, const synth::Sound* sound = nullptr);

} // namespace engine
