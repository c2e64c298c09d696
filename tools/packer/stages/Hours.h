#pragma once

#include "Palette.h"

namespace stages {

// How stages look at a time of day.
struct Hours {
  std::string name;
  int from = 0, to = 0;  // covers the hours from the first up to the second
  Color sun, sky, earth; // light from the sun, from above and from below
  Color lamps;
  Color top, horizon; // of the sky's picture
  Color fog;
  Vector2 fogRange{0, 1}; // metres from the camera: where it begins, where it is full
  float clouds = 0;
  float stars = 0;
  Color people; // the light on characters

  Hours(TextLine& line, const Palette& palette);

  // How much lamps shine themselves: up to a half they only let daylight into houses.
  float LampShine() const;
};

} // namespace stages
