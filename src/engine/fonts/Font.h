#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/fonts/Glyph.h"
#include "engine/objects/Asset.h"

namespace engine {

class FontFace;

// Characters at any size and style, drawn into the glyph atlas when first asked for. A character that its own faces
// lack comes from its fallbacks, then from the standard font, and is a box when none has it; every question thus has
// an answer. Owned by whoever loads it. For the main thread.
class Font : public Asset {
 public:
  static constexpr int MaxSize = 500; // larger ones are drawn at this size

  Font();
  // From the bytes of a font file, wherever they were read.
  Font(std::string_view name, std::string bytes);
  // From a font of this system, whose file stays as it is.
  explicit Font(const std::filesystem::path& file);
  ~Font() override;

  // A further file of the same family. What style it draws stands in the file; styles without a file are made from
  // the others' outlines. A broken file is logged under the font's name and left out: false.
  bool AddFace(std::string bytes);
  void AddFallback(Ref<Font> font);

  // What a size of 0 stands for.
  int baseSize = 16;

  // From the top of a line to its baseline, and to the top of the next line.
  int Ascent(int size = 0) const;
  int LineHeight(int size = 0) const;

  // Whether one of the fonts that are asked has the character.
  bool HasCharacter(char32_t character) const;

  // Draws the characters ahead of their use.
  void RequestCharacters(std::u16string_view text, int size = 0, FontStyle style = FontStyle::Normal);
  // The same record every time, as long as the font lives.
  const Glyph& GetGlyph(char32_t character, int size = 0, FontStyle style = FontStyle::Normal);
  // The same record, but it may have no picture yet: for measuring.
  const Glyph& MeasureGlyph(char32_t character, int size = 0, FontStyle style = FontStyle::Normal);

 private:
  // A face that has the character; none when the box must stand for it.
  struct Source {
    FontFace* face = nullptr;
    uint32_t index = 0;
  };

  bool Add(auto makeFace);
  int PixelSize(int size) const;
  const FontFace* MainFace() const;
  Source FindOwn(char32_t character, FontStyle style) const;
  Source FindHereAndInFallbacks(char32_t character, FontStyle style) const;
  Source Find(char32_t character, FontStyle style) const;
  Glyph& Record(char32_t character, int size, FontStyle style);
  GlyphBox Measure(char32_t character, int size, FontStyle style);
  void Draw(Glyph& glyph, char32_t character, int size, FontStyle style);

  std::vector<std::unique_ptr<FontFace>> faces_;
  std::vector<Ref<Font>> fallbacks_;
  std::unordered_map<uint64_t, Glyph> glyphs_;
  bool reportedDamage_ = false;
};

} // namespace engine
