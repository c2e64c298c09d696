#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tools/packer/texts/ContentTexts.h"
#include "tools/packer/texts/Look.h"

// What a line says of one thing: "fringe 7 .055" gives 7 and .055.
struct Style {
  std::vector<std::string> words;

  bool Has(std::string_view name) const;
  float Get(std::string_view name, int place = 1, float otherwise = 0) const;
};

// A person's text, content/characters/<model>.character.txt: the 3D figure and all drawn pictures come from it.
struct Character {
  float height = 1.6f;
  bool isFemale = true;
  std::string moves;  // whose motions differ from the common ones
  TextValues colours; // as "#ffcc00"
  Style eyes;
  Style hair;                    // empty when there is none
  std::vector<std::string> wear; // parts of the wardrobe
  TextValues scene;              // place, time and pose of the cards
};

// All people by their models. What is wrong with a text is told, and that person left out.
std::map<std::string, Character> ReadCharacters(const ContentTexts& texts, const Look& look,
                                                std::vector<std::string>& complaints);
