#pragma once

#include <map>
#include <string>
#include <string_view>

#include "Conversion.h"
#include "assets/files/SpriteRecord.h"
#include "engine/draw/Picture.h"

// A picture of an atlas, with what designers set for its sprite.
struct AtlasPart {
  engine::Picture picture;
  SpriteRecord sprite;
};

// Gives one texture for all of them, a sprite for each, and their list under the name that the game asks for.
void AddAtlas(std::string_view name, std::map<std::string, AtlasPart> parts, Conversion& conversion);
