#pragma once

#include <cstdint>

#include "engine/describe/Description.h"
#include "engine/math/Vectors.h"

namespace engine {

// Bits: bold and italic add up.
enum class FontStyle : int32_t { Normal = 0, Bold = 1, Italic = 2, BoldAndItalic = 3 };
ENUM_NAMES(FontStyle, Normal, Bold, Italic, BoldAndItalic)

constexpr FontStyle operator|(FontStyle a, FontStyle b) {
  return static_cast<FontStyle>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
constexpr FontStyle operator&(FontStyle a, FontStyle b) {
  return static_cast<FontStyle>(static_cast<int32_t>(a) & static_cast<int32_t>(b));
}
constexpr FontStyle Without(FontStyle style, FontStyle taken) {
  return static_cast<FontStyle>(static_cast<int32_t>(style) & ~static_cast<int32_t>(taken));
}

// Where a character's picture lies around the pen on the baseline, y up, and how far the pen then moves.
// In whole pixels, so that text drawn at its own size stays sharp.
struct GlyphBox {
  int minX = 0;
  int maxX = 0;
  int minY = 0;
  int maxY = 0;
  int advance = 0;

  int Width() const { return maxX - minX; }
  int Height() const { return maxY - minY; }
  bool IsBlank() const { return minX >= maxX || minY >= maxY; }
};

// A character at one size and style, with the corners of its picture in the glyph atlas.
struct Glyph : GlyphBox {
  Vector2 uvTopLeft;
  Vector2 uvTopRight;
  Vector2 uvBottomRight;
  Vector2 uvBottomLeft;
  uint32_t atlasEpoch = 0; // the corners are true while the atlas has this epoch
};

} // namespace engine
