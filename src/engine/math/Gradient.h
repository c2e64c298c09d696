#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/math/Color.h"

namespace engine {

struct GradientColorKey {
  Color color; // its alpha counts for nothing
  float time = 0;
  friend bool operator==(const GradientColorKey&, const GradientColorKey&) = default;
  DESCRIBE(GradientColorKey, color, time)
};

struct GradientAlphaKey {
  float alpha = 1;
  float time = 0;
  friend bool operator==(const GradientAlphaKey&, const GradientAlphaKey&) = default;
  DESCRIBE(GradientAlphaKey, alpha, time)
};

enum class GradientMode : int32_t {
  Blend, // from key to key
  Fixed, // each key's colour up to its time
};
ENUM_NAMES(GradientMode, Blend, Fixed)

// Colours over the times 0 to 1. Keys stand in the order of their times; without any it is opaque white.
struct Gradient {
  std::vector<GradientColorKey> colorKeys;
  std::vector<GradientAlphaKey> alphaKeys;
  GradientMode mode = GradientMode::Blend;

  Color Evaluate(float time) const;

  friend bool operator==(const Gradient&, const Gradient&) = default;
  DESCRIBE(Gradient, colorKeys, alphaKeys, mode)
};

} // namespace engine
