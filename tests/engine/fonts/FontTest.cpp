/*
 * Checks fonts and the glyph atlas by the pixels that a texture would receive. Drawing a glyph
 * puts its picture into the shared atlas, Screen takes the pending changes from there into its own
 * pages, and Read cuts out the rectangle between two uv corners. A Screen therefore has to be
 * updated after the glyph was asked for and before it is read. The last test fills an atlas of its
 * own, so it leaves the shared one alone.
 */
#include <algorithm>
#include <cstring>
#include <map>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/fonts/Font.h"
#include "engine/fonts/GlyphAtlas.h"
#include "engine/fonts/StandardFont.h"
#include "tests/LogCapture.h"

namespace engine {
namespace {

// This lies in a private use area, where Unicode itself defines no character.
constexpr char32_t InNoFont = 0x10FFFD;
constexpr char32_t OnlyInFallback = U'𠮷';

std::string FontFile() {
  return ReadFile(FindInstalledFont("ipaexg.ttf")).value();
}

// Keeps what a texture would show.
struct Screen {
  std::map<int, std::string> pages;

  void Update(GlyphAtlas& atlas) {
    while (auto change = atlas.TakeChange()) {
      auto& page = pages[change->page];
      // A new page starts with zeros, while a known one already has this size and keeps its
      // pixels.
      page.resize(GlyphAtlas::PageSize * GlyphAtlas::PageSize);
      std::memcpy(&page[change->y * GlyphAtlas::PageSize], change->pixels.data(), change->pixels.size());
    }
  }

  std::string Read(Vector2 uvTopLeft, Vector2 uvBottomRight) {
    // The whole part of x is the page and the rest the place on it: 2.25 is a quarter of the way
    // across page 2. The right corner is measured from the same page, because a picture that
    // reaches the page's edge ends at 3.0, which would read as page 3.
    int page = static_cast<int>(uvTopLeft.x);
    Vector2 from = (uvTopLeft - Vector2(page, 0)) * float(GlyphAtlas::PageSize);
    Vector2 to = (uvBottomRight - Vector2(page, 0)) * float(GlyphAtlas::PageSize);
    std::string pixels;
    for (int y = int(from.y); y < int(to.y); y++) {
      auto* row = &pages[page][y * GlyphAtlas::PageSize];
      pixels.append(row + int(from.x), row + int(to.x));
    }
    return pixels;
  }
};

TEST(Font, DrawsCharactersWhereTheirRecordSays) {
  Font font("test", FontFile());
  Screen screen;
  const Glyph& glyph = font.GetGlyph(U'―', 32); // a horizontal bar
  screen.Update(GlyphAtlas::instance());
  auto pixels = screen.Read(glyph.uvTopLeft, glyph.uvBottomRight);
  EXPECT_EQ(pixels.size(), glyph.Width() * glyph.Height());
  // The string holds chars, which may be signed. Taken as uint8_t, a pixel of 200 stays 200 and
  // does not turn negative.
  auto solid = std::ranges::count_if(pixels, [](uint8_t pixel) { return pixel > 100; });
  EXPECT_GT(solid, glyph.Width());
  EXPECT_GT(glyph.Width(), 20);
  EXPECT_GT(glyph.minY, 0);
  EXPECT_LT(glyph.maxY, 20);

  font.RequestCharacters(u"いろはにほへと", 32);
  // The same address shows that drawing further characters has not moved the record, so the
  // reference from above can still be used.
  EXPECT_EQ(&font.GetGlyph(U'―', 32), &glyph);
  EXPECT_EQ(font.GetGlyph(U'あ').advance, font.baseSize);
}

TEST(Font, MakesMissingStylesFromOutlines) {
  Font font("test", FontFile());
  auto ink = [&](FontStyle style) {
    const Glyph& glyph = font.GetGlyph(U'l', 60, style);
    // A new Screen receives just the changes that nobody has taken yet. The glyph must be drawn
    // for the first time by this call, so ink works once for each style of the font.
    Screen screen;
    screen.Update(GlyphAtlas::instance());
    int sum = 0;
    for (uint8_t pixel : screen.Read(glyph.uvTopLeft, glyph.uvBottomRight)) sum += pixel;
    return sum;
  };
  EXPECT_GT(ink(FontStyle::Bold), ink(FontStyle::Normal) * 1.2);
  auto width = [&](FontStyle style) { return font.GetGlyph(U'l', 60, style).Width(); };
  EXPECT_GT(width(FontStyle::Italic), width(FontStyle::Normal) + 5);
  EXPECT_GT(width(FontStyle::BoldAndItalic), width(FontStyle::Italic));
}

TEST(Font, TakesWhatItLacksFromOthers) {
  Font font("test", FontFile());
  EXPECT_TRUE(font.HasCharacter(OnlyInFallback));
  EXPECT_FALSE(font.HasCharacter(InNoFont));
  EXPECT_FALSE(font.GetGlyph(InNoFont, 30).IsBlank()) << "a box stands for it";
  EXPECT_TRUE(font.GetGlyph(U'\x200B', 30).IsBlank());

  // It is declared before the font that points to it and so is destroyed after it.
  Font fallback("fallback", FontFile());
  Font empty;
  empty.AddFallback(&fallback);
  EXPECT_EQ(empty.GetGlyph(U'W', 30).advance, fallback.GetGlyph(U'W', 30).advance);
}

TEST(Font, BrokenFilesAreNamedAndReplaced) {
  std::string whole = FontFile();
  // The cuts leave nothing, one byte, 300 bytes and half the file, so that loading stops at
  // different depths.
  for (size_t length : {size_t(0), size_t(1), size_t(300), whole.size() / 2}) {
    LogCapture log;
    Font font("broken font", whole.substr(0, length));
    EXPECT_FALSE(font.GetGlyph(U'字', 30).IsBlank());
    EXPECT_FALSE(font.GetGlyph(U'A', 30).IsBlank());
    EXPECT_EQ(font.LineHeight(30), 30);
    EXPECT_TRUE(log.Has("'broken font'")) << length;
  }
}

TEST(GlyphAtlas, GrowsByPagesAndKeepsWhatItHas) {
  GlyphAtlas atlas;
  Screen screen;
  std::vector<GlyphAtlas::Place> places;
  constexpr int sizes[] = {300, 17, 120};
  // Marks run from 1 to 255. Zero is left out because it is what an untouched pixel of Screen
  // holds.
  auto valueOf = [](size_t i) { return uint8_t(i % 255 + 1); };
  while (true) {
    size_t i = places.size();
    // The width changes with each step and the height with every second one: 300x300, 17x300,
    // 120x17, 300x17, 17x120, 120x120, then the same again.
    int width = sizes[i % 3], height = sizes[i / 2 % 3];
    auto place = atlas.Reserve(width, height);
    if (!place) break;
    // The first and the last pixel tell whether another picture lies over this one.
    place->pixels[0] = place->pixels[(height - 1) * GlyphAtlas::PageSize + width - 1] = valueOf(i);
    places.push_back(*place);
    // Taking changes now and then, and not just at the end, shows that later changes to a page
    // keep what was taken before.
    if (i % 50 == 0) screen.Update(atlas);
  }
  screen.Update(atlas);
  EXPECT_EQ(atlas.PageCount(), GlyphAtlas::MaxPages);
  EXPECT_FALSE(atlas.TakeChange());

  const Vector2 pixel(1.0f / GlyphAtlas::PageSize);
  for (size_t i = 0; i < places.size(); i++) {
    const auto& [pixels, topLeft, bottomRight] = places[i];
    const std::string expected(1, char(valueOf(i)));
    ASSERT_EQ(screen.Read(topLeft, topLeft + pixel), expected);
    ASSERT_EQ(screen.Read(bottomRight - pixel, bottomRight), expected);
  }

  // With all pages in use the atlas counts as crowded and is emptied. One small picture afterwards
  // is not enough to make it crowded again.
  EXPECT_TRUE(atlas.ClearWhenCrowded());
  EXPECT_FALSE(atlas.Reserve(GlyphAtlas::PageSize, 1)) << "wider than a page with its gaps";
  EXPECT_TRUE(atlas.Reserve(10, 10));
  EXPECT_FALSE(atlas.ClearWhenCrowded());
}

} // namespace
} // namespace engine
