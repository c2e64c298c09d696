#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/fonts/Glyph.h"

struct FT_FaceRec_;

namespace engine {

// One font file in memory: measures glyphs and draws them. Owned by its Font.
class FontFace {
 public:
  // Throws std::runtime_error when the bytes are no font with outlines.
  explicit FontFace(std::string bytes);
  ~FontFace();
  FontFace(const FontFace&) = delete;

  // What the file draws by itself; the rest of a wanted style is made from its outlines.
  FontStyle Style() const;

  // Parts of the font size.
  float Ascent() const;
  float LineHeight() const;

  // 0 when the file lacks the character.
  uint32_t IndexOf(char32_t character) const;
  // Nothing when the file is damaged there.
  std::optional<GlyphBox> Measure(uint32_t index, int size, FontStyle style);
  // Draws what was measured, rows going down from the top; false when the file is damaged there.
  bool Draw(uint32_t index, int size, FontStyle style, const GlyphBox& box, uint8_t* pixels, int bytesPerRow);

 private:
  bool LoadOutline(uint32_t index, int size, FontStyle style);

  std::string bytes_;
  FT_FaceRec_* face_ = nullptr;
  int size_ = 0;
};

} // namespace engine
