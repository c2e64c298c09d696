#pragma once

#include <string_view>
#include <vector>

#include "engine/fonts/StyledText.h"
#include "engine/ui/graphics/Text.h"

// A short line of letters that a text needs besides its own: a reading above a word, a stroke below it. It has the font
// of the text and is as sharp.
struct GlyphLine {
  // On a baseline that begins at (0, 0).
  GlyphLine(const engine::Text& text, std::u16string_view letters, const engine::TextStyle& style);

  std::vector<engine::UiVertex> quads; // one for each 16-bit unit
  float width = 0;

  // Moves it over a place: with equal gaps before, between and behind its letters, or centred where it is the wider.
  void PlaceOver(float left, float room, float baseline);
  // Moves a stroke close below a place.
  void PlaceUnder(float left, float bottom);
};
