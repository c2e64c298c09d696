/*
 * Gives characters a box and, on request, a picture in the atlas. GetGlyph and MeasureGlyph share
 * Record, which measures a character once for each size and style and keeps it in glyphs_;
 * GetGlyph also draws it when its atlasEpoch isn't the atlas's current one. Measuring and drawing
 * both pick the face through Find, in a fixed order: own faces, fallbacks, standard font.
 */
#include "engine/fonts/Font.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <exception>
#include <utility>

#include "engine/base/Log.h"
#include "engine/fonts/FontFace.h"
#include "engine/fonts/GlyphAtlas.h"
#include "engine/fonts/StandardFont.h"
#include "engine/text/Utf.h"

namespace engine {
namespace {

constexpr bool IsBetween(char32_t character, char32_t first, char32_t last) {
  return character >= first && character <= last;
}

// Controls, joiners, marks of direction and variation, and halves of surrogate pairs.
constexpr bool IsInvisible(char32_t c) {
  // A tab falls under this as well, so Measure has to deal with it first.
  if (c < 0x2000) return c < 0x20 || IsBetween(c, 0x7F, 0x9F) || c == 0xAD;
  return IsBetween(c, 0x200B, 0x200F) || IsBetween(c, 0x2028, 0x202E) || IsBetween(c, 0x2060, 0x206F) ||
         IsBetween(c, 0xD800, 0xDFFF) || IsBetween(c, 0xFE00, 0xFE0F) || c == 0xFEFF || IsBetween(c, 0xE0000, 0xE0FFF);
}

int StandInLine(int size) {
  return std::max(1, size / 16);
}

// The upright box that stands for a character that no font has.
GlyphBox StandInBox(int size) {
  // Size 16 gives a line and a gap of 1, a box 10 wide and 12 high, and an advance of 12.
  int gap = StandInLine(size);
  int width = std::max(3, size * 5 / 8);
  return {gap, gap + width, 0, std::max(3, size * 3 / 4), width + 2 * gap};
}

void DrawStandIn(int size, const GlyphBox& box, uint8_t* pixels, int bytesPerRow) {
  int line = StandInLine(size);
  for (int y = 0; y < box.Height(); y++) {
    uint8_t* row = pixels + static_cast<ptrdiff_t>(y) * bytesPerRow;
    // Rows at the top and bottom are filled, those between get a left and a right edge. The box
    // may be a real glyph's, when its face fails to draw.
    bool solid = y < line || y >= box.Height() - line;
    std::memset(row, 255, solid ? box.Width() : line);
    std::memset(row + box.Width() - line, 255, line);
  }
}

uint64_t Key(char32_t character, int size, FontStyle style) {
  // The character takes the lower 32 bits, the size the next 16 and the style those above; sizes
  // up to MaxSize fit.
  return character | static_cast<uint64_t>(size) << 32 | static_cast<uint64_t>(style) << 48;
}

} // namespace

Font::Font() = default;
Font::~Font() = default;

Font::Font(std::string_view name, std::string bytes) {
  SetName(name);
  AddFace(std::move(bytes));
}

Font::Font(const std::filesystem::path& file) {
  SetName(file.filename().string());
  Add([&file] { return std::make_unique<FontFace>(file); });
}

bool Font::AddFace(std::string bytes) {
  return Add([&bytes] { return std::make_unique<FontFace>(std::move(bytes)); });
}

bool Font::Add(auto makeFace) {
  try {
    faces_.push_back(makeFace());
    return true;
  } catch (const std::exception& problem) {
    LogError("fonts", "'" + Name() + "' can't be used: " + problem.what());
    return false;
  }
}

void Font::AddFallback(Ref<Font> font) {
  fallbacks_.push_back(font);
}

int Font::PixelSize(int size) const {
  return std::clamp(size == 0 ? baseSize : size, 1, MaxSize);
}

const FontFace* Font::MainFace() const {
  if (!faces_.empty()) return faces_.front().get();
  // The standard font must not ask itself, or this would never end. Without a face the callers use
  // fixed shares of the size: an ascent of 0.88 makes 14 pixels at size 16.
  return this == &StandardFont() ? nullptr : StandardFont().MainFace();
}

int Font::Ascent(int size) const {
  const FontFace* face = MainFace();
  return static_cast<int>(std::lround(PixelSize(size) * (face ? face->Ascent() : 0.88f)));
}

int Font::LineHeight(int size) const {
  const FontFace* face = MainFace();
  return static_cast<int>(std::lround(PixelSize(size) * (face ? face->LineHeight() : 1.0f)));
}

// The face that draws most of the style by itself, and nothing beyond it where another one can serve.
Font::Source Font::FindOwn(char32_t character, FontStyle style) const {
  Source found;
  int best = 0;
  for (const auto& face : faces_) {
    // A face with a style that wasn't asked for is worth 1, as that can't be taken away again;
    // others rank from 2 up by the style they bring. Of equals the first stays, and a face that
    // can't win isn't searched.
    bool isWithin = Without(face->Style(), style) == FontStyle::Normal;
    int worth = isWithin ? 2 + static_cast<int>(face->Style()) : 1;
    uint32_t index = worth > best ? face->IndexOf(character) : 0;
    if (index == 0) continue;
    found = {face.get(), index};
    best = worth;
  }
  return found;
}

Font::Source Font::FindHereAndInFallbacks(char32_t character, FontStyle style) const {
  Source found = FindOwn(character, style);
  for (size_t i = 0; !found.face && i < fallbacks_.size(); i++) {
    // A fallback's own fallbacks aren't asked, so fonts that name each other cause no endless
    // search.
    if (const Font* fallback = fallbacks_[i].Get()) found = fallback->FindOwn(character, style);
  }
  return found;
}

Font::Source Font::Find(char32_t character, FontStyle style) const {
  Source found = FindHereAndInFallbacks(character, style);
  if (found.face || this == &StandardFont()) return found;
  return StandardFont().FindHereAndInFallbacks(character, style);
}

bool Font::HasCharacter(char32_t character) const {
  return Find(character, FontStyle::Normal).face != nullptr;
}

void Font::RequestCharacters(std::u16string_view text, int size, FontStyle style) {
  for (size_t i = 0; i < text.size();) GetGlyph(NextCharacter(text, i), size, style);
}

const Glyph& Font::GetGlyph(char32_t character, int size, FontStyle style) {
  size = PixelSize(size);
  Glyph& glyph = Record(character, size, style);
  // In a new epoch the old place no longer counts: the picture is drawn anew, while the measured
  // box stays.
  if (glyph.atlasEpoch != GlyphAtlas::instance().Epoch()) Draw(glyph, character, size, style);
  return glyph;
}

const Glyph& Font::MeasureGlyph(char32_t character, int size, FontStyle style) {
  return Record(character, PixelSize(size), style);
}

Glyph& Font::Record(char32_t character, int size, FontStyle style) {
  auto [place, isNew] = glyphs_.try_emplace(Key(character, size, style));
  Glyph& glyph = place->second; // stays where it is, whatever is added meanwhile
  if (isNew) static_cast<GlyphBox&>(glyph) = Measure(character, size, style);
  return glyph;
}

GlyphBox Font::Measure(char32_t character, int size, FontStyle style) {
  // This nested Record may add the space while the tab's own record is being filled; references
  // into an unordered_map outlast that.
  if (character == '\t') return {.advance = 4 * Record(' ', size, style).advance};
  if (IsInvisible(character)) return {};
  Source source = Find(character, style);
  if (!source.face) return StandInBox(size);
  if (auto box = source.face->Measure(source.index, size, style)) return *box;
  if (!std::exchange(reportedDamage_, true)) LogError("fonts", "'" + Name() + "' has damaged characters");
  return StandInBox(size);
}

void Font::Draw(Glyph& glyph, char32_t character, int size, FontStyle style) {
  GlyphAtlas& atlas = GlyphAtlas::instance();
  // Noted before the early returns: a blank glyph, or one that found no room, isn't tried again
  // until the epoch changes.
  glyph.atlasEpoch = atlas.Epoch();
  if (glyph.IsBlank()) return;
  auto place = atlas.Reserve(glyph.Width(), glyph.Height());
  if (!place) {
    glyph.uvTopLeft = glyph.uvTopRight = glyph.uvBottomRight = glyph.uvBottomLeft = {}; // an empty corner
    return;
  }

  Source source = Find(character, style);
  if (!source.face || !source.face->Draw(source.index, size, style, glyph, place->pixels, GlyphAtlas::PageSize)) {
    DrawStandIn(size, glyph, place->pixels, GlyphAtlas::PageSize);
  }
  // The place gives two opposite corners; the other two combine their coordinates.
  glyph.uvTopLeft = place->uvTopLeft;
  glyph.uvTopRight = {place->uvBottomRight.x, place->uvTopLeft.y};
  glyph.uvBottomRight = place->uvBottomRight;
  glyph.uvBottomLeft = {place->uvTopLeft.x, place->uvBottomRight.y};
}

} // namespace engine
