#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Color.h"

namespace engine {

// Pixels in memory. Rows count from the bottom, as in textures and on the screen.
struct Picture {
  int width = 0;
  int height = 0;
  std::vector<Color32> pixels;

  const Color32& At(int x, int y) const { return pixels[size_t(y) * size_t(width) + size_t(x)]; }

  // From the bytes of a PNG or JPEG file; nothing, with the reason, when these are broken or the picture is too large.
  static std::optional<Picture> Decode(std::string_view bytes, std::string* reason = nullptr);
  // Empty when there are no pixels.
  std::string EncodePng() const;
};

} // namespace engine
