#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/fonts/Glyph.h"
#include "engine/math/Color.h"

namespace engine {

struct TextStyle {
  int size = 0;
  FontStyle style = FontStyle::Normal;
  Color32 color;
};

// What one 16-bit unit of a text draws.
struct TextUnit {
  char32_t character = 0; // 0 for a unit of a style tag and for the second half of a pair
  FontStyle style = FontStyle::Normal;
  uint16_t size = 0; // in pixels
  Color32 color;
};

// Reads the style tags of a text: <b>, <i>, <size=24>, <color=#FF8000>, each up to its closing tag or the end.
// A value that can't be read changes nothing, its tag is still one. Other tags are plain text.
class StyledText {
 public:
  // One unit for each unit of the text. Sizes are multiplied by the scale.
  void Read(std::u16string_view text, const TextStyle& base, float scale, bool hasTags);

  const std::vector<TextUnit>& Units() const { return units_; }
  // The size that holds at a unit, or behind the last one.
  int SizeAt(size_t unit) const { return unit < units_.size() ? units_[unit].size : current_.size; }

 private:
  // The length of the tag that starts here, after applying it; 0 when there is none.
  size_t ReadTag(std::u16string_view text);
  bool Apply(std::string_view tag);

  std::vector<TextUnit> units_;
  TextUnit current_;
  int bold_ = 0;
  int italic_ = 0;
  std::vector<int> sizes_;
  std::vector<Color32> colors_;
};

} // namespace engine
