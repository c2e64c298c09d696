#pragma once

#include <cstdint>
#include <string>

#include "engine/describe/Description.h"

// A sprite as it lies in a bundle. Pixels count from the lower left corner of the texture; a size of 0 takes all of it.
struct SpriteRecord {
  std::string texture; // in the same bundle
  int32_t x = 0;
  int32_t y = 0;
  int32_t width = 0;
  int32_t height = 0;
  // Left, bottom, right, top: what stays unstretched, and transparent edges where the texture holds something else.
  engine::Vector4 border{0, 0, 0, 0};
  engine::Vector4 padding{0, 0, 0, 0};
  engine::Vector2 pivot{0.5f, 0.5f}; // a share of its size
  float pixelsPerUnit = 1;

  DESCRIBE(SpriteRecord, texture, x, y, width, height, border, padding, pivot, pixelsPerUnit)
};
