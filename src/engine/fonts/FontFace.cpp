/*
 * Reads one font file with FreeType and turns its characters into boxes and grey pictures. Measure
 * and Draw both start with LoadOutline, which leaves a scaled outline, thickened or slanted where
 * the face lacks the style, in the face's one slot; each load replaces the last. Draw needs the
 * box that Measure gave for the same index, size and style.
 */
#include "engine/fonts/FontFace.h"

#include <cmath>
#include <stdexcept>
#include <utility>

#include <ft2build.h>

#include FT_FREETYPE_H
#include FT_BBOX_H
#include FT_OUTLINE_H

namespace engine {
namespace {

// Lengths of outlines are in 64ths of a pixel.
constexpr int Pixel = 64;

// Lives as long as the program: fonts may end at any time.
FT_Library Library() {
  // Made at the first call; when that throws, the next call tries again.
  static FT_Library library = [] {
    FT_Library made;
    if (FT_Init_FreeType(&made)) throw std::runtime_error("fonts can't be read on this system");
    return made;
  }();
  return library;
}

FT_Pos BoldStrength(int size) {
  // In 64ths of a pixel: 64, which is one pixel, at size 24, and 128 at size 48.
  return size * Pixel / 24;
}

} // namespace

FontFace::FontFace(std::string bytes) : bytes_(std::move(bytes)) {
  // FreeType reads from these bytes without copying them, so bytes_ must stay unchanged as long as
  // the face lives.
  auto* start = reinterpret_cast<const FT_Byte*>(bytes_.data());
  Check(FT_New_Memory_Face(Library(), start, static_cast<FT_Long>(bytes_.size()), 0, &face_) == 0);
}

FontFace::FontFace(const std::filesystem::path& file) {
  Check(FT_New_Face(Library(), file.c_str(), 0, &face_) == 0);
}

void FontFace::Check(bool isFont) {
  if (!isFont) throw std::runtime_error("not a font, or a broken one");
  if (!FT_IS_SCALABLE(face_) || face_->units_per_EM == 0) {
    // The exception leaves the constructor, so the destructor won't run and the face has to be
    // released here.
    FT_Done_Face(face_);
    throw std::runtime_error("a font without outlines");
  }
}

FontFace::~FontFace() {
  FT_Done_Face(face_);
}

FontStyle FontFace::Style() const {
  FontStyle style = FontStyle::Normal;
  if (face_->style_flags & FT_STYLE_FLAG_BOLD) style = style | FontStyle::Bold;
  if (face_->style_flags & FT_STYLE_FLAG_ITALIC) style = style | FontStyle::Italic;
  return style;
}

float FontFace::Ascent() const {
  return static_cast<float>(face_->ascender) / face_->units_per_EM;
}

float FontFace::LineHeight() const {
  return static_cast<float>(face_->height) / face_->units_per_EM;
}

uint32_t FontFace::IndexOf(char32_t character) const {
  return FT_Get_Char_Index(face_, character);
}

// Leaves the outline, in its final form, in the face's slot.
bool FontFace::LoadOutline(uint32_t index, int size, FontStyle style) {
  if (size != size_ && FT_Set_Pixel_Sizes(face_, 0, static_cast<FT_UInt>(size))) return false;
  size_ = size;
  if (FT_Load_Glyph(face_, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return false;
  if (face_->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return false;

  FT_Outline* outline = &face_->glyph->outline;
  FontStyle missing = Without(style, Style());
  if ((missing & FontStyle::Bold) == FontStyle::Bold) {
    FT_Outline_Embolden(outline, BoldStrength(size));
    // Moves the outline down by half of what it gained, so that it grows evenly at top and bottom.
    FT_Outline_Translate(outline, 0, -BoldStrength(size) / 2);
  }
  if ((missing & FontStyle::Italic) == FontStyle::Italic) {
    constexpr FT_Fixed one = 0x10000;
    // Shifts each point right by a fifth of its height: 10 pixels above the baseline makes 2, and
    // on the baseline nothing moves.
    constexpr FT_Matrix slanted = {one, one / 5, 0, one};
    FT_Outline_Transform(outline, &slanted);
  }
  return true;
}

std::optional<GlyphBox> FontFace::Measure(uint32_t index, int size, FontStyle style) {
  if (!LoadOutline(index, size, style)) return std::nullopt;
  FT_GlyphSlot slot = face_->glyph;

  GlyphBox box;
  double advance = slot->linearHoriAdvance / 65536.0;
  bool thickened = (Without(style, Style()) & FontStyle::Bold) == FontStyle::Bold;
  // A character without an advance, such as a combining mark, keeps none.
  if (thickened && advance > 0) advance += static_cast<double>(BoldStrength(size)) / Pixel;
  box.advance = static_cast<int>(std::lround(advance));

  FT_BBox edges;
  if (slot->outline.n_points == 0 || FT_Outline_Get_BBox(&slot->outline, &edges)) return box;
  // The shift rounds down below zero too: -10 gives -1, where a division would give 0. The upper
  // edges add 63 first and so round up: 130 becomes 3.
  auto floor = [](FT_Pos position) { return static_cast<int>(position >> 6); };
  box.minX = floor(edges.xMin);
  box.minY = floor(edges.yMin);
  box.maxX = floor(edges.xMax + Pixel - 1);
  box.maxY = floor(edges.yMax + Pixel - 1);
  return box;
}

bool FontFace::Draw(uint32_t index, int size, FontStyle style, const GlyphBox& box, uint8_t* pixels, int bytesPerRow) {
  if (!LoadOutline(index, size, style)) return false;
  FT_Outline* outline = &face_->glyph->outline;
  // Puts the box's lower left corner at the bitmap's origin; otherwise parts left of or below it
  // would be cut off.
  FT_Outline_Translate(outline, -box.minX * Pixel, -box.minY * Pixel);

  FT_Bitmap bitmap = {};
  bitmap.rows = static_cast<unsigned>(box.Height());
  bitmap.width = static_cast<unsigned>(box.Width());
  bitmap.pitch = bytesPerRow;
  bitmap.buffer = pixels;
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  return FT_Outline_Get_Bitmap(Library(), outline, &bitmap) == 0;
}

} // namespace engine
