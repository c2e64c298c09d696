/*
 * Reads colour and alpha from two separate lists of keys through the same Blend; the alpha found
 * there replaces the one of the colour keys.
 */
#include "engine/math/Gradient.h"

#include <algorithm>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

template <class Key, class Part>
Part Blend(const std::vector<Key>& keys, Part Key::*part, GradientMode mode, float time, Part otherwise) {
  if (keys.empty()) return otherwise;
  // The first key at or after the time, so a Fixed key still counts at exactly its own time.
  auto right = std::ranges::lower_bound(keys, time, {}, &Key::time);
  if (right == keys.end()) return keys.back().*part;
  if (right == keys.begin() || mode == GradientMode::Fixed) return (*right).*part;
  const Key& left = right[-1];
  return Lerp(left.*part, (*right).*part, InverseLerp(left.time, right->time, time));
}

} // namespace

Color Gradient::Evaluate(float time) const {
  time = Clamp01(time);
  Color color = Blend(colorKeys, &GradientColorKey::color, mode, time, Color::White);
  color.a = Blend(alphaKeys, &GradientAlphaKey::alpha, mode, time, 1.0f);
  return color;
}

} // namespace engine
