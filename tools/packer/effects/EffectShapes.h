#pragma once

#include <algorithm>
#include <optional>
#include <string_view>

namespace effects {

// What the particles look like, in the order in which content/shaders/Particles.glsl numbers them.
inline constexpr std::string_view shapes[] = {"dot",   "glint", "ring",  "spark", "smoke", "cross", "bubble",
                                              "star",  "heart", "petal", "bar",   "rays",  "paper", "bolt",
                                              "arrow", "aim",   "note",  "edge",  "mark",  "burst"};
inline constexpr int trailShape = std::size(shapes), letterShape = trailShape + 1;

constexpr std::optional<int> ShapeNumber(std::string_view name) {
  const auto* found = std::ranges::find(shapes, name);
  return found == std::end(shapes) ? std::nullopt : std::optional(int(found - shapes));
}

} // namespace effects
