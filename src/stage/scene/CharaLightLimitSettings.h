#pragma once

#include <vector>

#include "engine/describe/Description.h"

// Lets the light come only from some sides of a character.
struct CharaLightLimitSettings {
  bool enable = false;
  std::vector<float> dirY; // degrees to the character's own direction

  DESCRIBE(CharaLightLimitSettings, enable, dirY)
};
