#pragma once

#include <cmath>
#include <string>

#include <gtest/gtest.h>

#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Picture.h"
#include "engine/files/Files.h"

namespace engine {

// Compares what was drawn with a picture that is known to be right. After a wanted change, look at the new one and put
// it in its place.
inline void ExpectLooksLike(const std::string& path) {
  Picture now = GraphicsContext::Current().ReadScreen();
  std::optional<Picture> right = Picture::Decode(ReadFile(path).value_or(""));
  if (right && right->width == now.width && right->height == now.height) {
    double difference = 0;
    for (size_t i = 0; i < now.pixels.size(); i++) {
      Color apart = Color(now.pixels[i]) - Color(right->pixels[i]);
      difference += std::abs(apart.r) + std::abs(apart.g) + std::abs(apart.b);
    }
    if (difference / double(now.pixels.size()) < 0.003) return;
  }
  std::string seen = testing::TempDir() + path.substr(path.rfind('/') + 1);
  GraphicsContext::Current().SavePicture(seen);
  ADD_FAILURE() << "the screen differs from " << path << "; it now looks like " << seen;
}

} // namespace engine
