#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

#include "engine/fonts/Glyph.h"

struct FT_FaceRec_;

namespace engine {

// One font file: measures glyphs and draws them. Owned by its Font.
class FontFace {
 public:
  // Both throw std::runtime_error when it is no font with outlines.
  explicit FontFace(std::string bytes);
  // Of the file only what is asked for is read. It must stay as it is.
  explicit FontFace(const std::filesystem::path& file);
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
  void Check(bool isFont);
  bool LoadOutline(uint32_t index, int size, FontStyle style);

  std::string bytes_;
  FT_FaceRec_* face_ = nullptr;
  int size_ = 0;
};

} // namespace engine
