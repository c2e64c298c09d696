#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vectors.h"
#include "tools/packer/texts/ContentTexts.h"
#include "tools/packer/texts/Look.h"

namespace effects {

struct FromTo {
  float from = 0;
  float to = 0;
};

// A source of particles as its line tells it; content/effects/parts.effects.txt explains the words.
struct EmitterText {
  enum class Area : uint8_t { Point, Sphere, Ring, Column, Square, Skin };

  std::string shape; // of content/shaders/Particles.glsl, or "trail" or "word"
  std::string word;
  int count = 1;
  engine::Vector3 at{0, 0, 0}, move{0, 0, 0};
  Area area = Area::Point;
  engine::Vector2 extent{0, 0}; // radius and height, or half the width and half the height
  std::string skin;             // the part of the character on which they begin
  float life = 1, lifeSpread = 0, wait = 0, every = 0;
  FromTo speed, out, size{1, 1}, alpha{1, 1};
  float spread = 0, up = 0, stretch = 1, turn = 0, spin = 0, beat = 0, bob = 0;
  std::vector<std::string> colours; // "#ffcc00", one after the other in its life
  bool isGlowing = false, isAhead = false, isFlat = false, isSteady = false;
  std::string place; // file and line
};

struct EffectText {
  std::string name;
  float time = 1; // of one run
  bool loops = false;
  bool isOnScreen = false;        // its lengths are hundredths of canvas units, else metres
  bool isRealTime = false;        // goes on while the game stands still
  std::string target;             // the bone that it hangs on; empty for none
  bool stays = false;             // where it began, when that bone moves on
  std::vector<std::string> hides; // parts of the character
  float damageAt = 0;             // when its blow arrives
  struct Sound {
    std::string name;
    float time = 0;
  };
  std::vector<Sound> sounds;
  std::vector<EmitterText> emitters;
  std::string place; // file and line
};

// All effects of content/effects/*.effects.txt. What is wrong is told, and that effect left out.
std::vector<EffectText> ReadEffects(const ContentTexts& texts, const Look& look, std::vector<std::string>& complaints);

} // namespace effects
