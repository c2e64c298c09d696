/*
 * Lays out short texts and reads back the quads, characters and lines. A layout has four vertices
 * for each UTF-16 unit, even for units that draw nothing, so the number of a unit leads straight
 * to its quad. Measure is enough where lines or the font size are asked for, while Populate comes
 * before a look at vertices. As a full-width character is 20 wide at size 20, most expected
 * numbers can be counted by hand.
 */
#include <string>
#include <vector>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/fonts/GlyphAtlas.h"
#include "engine/fonts/TextLayout.h"

namespace engine {
namespace {

// Full-width characters are exactly this wide in the standard font.
constexpr int Size = 20;

TextSettings InRoom(float width, float height) {
  return {.fontSize = Size, .extents = {width, height}};
}

// A unit that draws nothing has its corners in one point, so comparing two of them is enough.
bool HasSize(const TextLayout& layout, size_t character) {
  const TextVertex* corners = &layout.Vertices()[character * 4];
  return corners[0].position != corners[2].position;
}

// "x" for each quad with a size, "." for each without.
std::string Drawn(const TextLayout& layout) {
  std::string drawn;
  for (size_t i = 0; i < layout.Vertices().size() / 4; i++) drawn += HasSize(layout, i) ? 'x' : '.';
  return drawn;
}

std::vector<int> LineStarts(const TextLayout& layout) {
  std::vector<int> starts;
  for (const TextLine& line : layout.Lines()) starts.push_back(line.start);
  return starts;
}

TEST(TextLayout, HasOneQuadForEachUnitInOrder) {
  struct Case {
    std::u16string text;
    std::string drawn;
    bool richText = true;
  };
  // Tags keep their units but lose their size: in the first case a is unit 0, b is 4 and c is 9. A
  // known tag with a bad value and an end tag without a beginning are hidden as well, while an
  // unknown tag or an unfinished one is drawn as text.
  const Case cases[] = {
      {u"a<b>b</b>c", "x...x....x"},
      {u"a<b>b</b>c", "xxxxxxxxxx", false},
      {u"<size=30>大</size>", ".........x......."},
      {u"<color=nothing><i>a", "..................x"},
      {u"</b></size>a<b", "...........xxx"},
      {u"<ruby=か>a", "xxxxxxxxx"},
      {u"a b\nc\r\n", "x.x.x.."},
      {u"𠮷\xD842x", "x.xx"}, // a pair, then half of one
      {u"", ""},
  };
  TextLayout layout;
  for (const Case& given : cases) {
    TextSettings settings = InRoom(1000, 1000);
    settings.richText = given.richText;
    layout.Populate(given.text, settings);
    EXPECT_EQ(Drawn(layout), given.drawn) << "length " << given.text.size();
    EXPECT_EQ(layout.Characters().size(), given.text.size());
  }
}

TEST(TextLayout, StyleTagsNestAndEnd) {
  TextLayout layout;
  // The size ends before the colour although it began first, so the two must end independently of
  // each other.
  layout.Populate(u"本<size=40><color=#FF000080>本<color=blue>本</color>本</size></color>本", InRoom(1000, 1000));
  const Color32 white(255, 255, 255), red(255, 0, 0, 128), blue(0, 0, 255);
  std::vector<std::pair<float, Color32>> seen;
  for (size_t i = 0; i < layout.Characters().size(); i++) {
    // The advance of a full-width character equals its font size, so it stands for the size here.
    if (HasSize(layout, i)) seen.push_back({layout.Characters()[i].advance, layout.Vertices()[i * 4].color});
  }
  EXPECT_THAT(seen, testing::ElementsAre(std::pair(20, white), std::pair(40, red), std::pair(40, blue),
                                         std::pair(40, red), std::pair(20, white)));
}

TEST(TextLayout, BreaksLines) {
  TextLayout layout;
  float word = layout.PreferredWidth(u"word", InRoom(0, 0));
  struct Case {
    std::u16string text;
    float width;
    std::vector<int> starts;
  };
  // Three characters of 20 fill a width of 60 exactly, and a line break after them hangs on
  // without opening a line of its own. A break at the very end does open an empty line. End tags
  // stay with the line they close, which is why the line after the bold one starts at 5. In the
  // last case the bracketed name needs 100 and has just 80; it is cut after three characters and
  // not four, since the closing bracket may not begin a line.
  const Case cases[] = {
      {u"あいうえお", 60, {0, 3}},
      {u"あいう\nえ", 60, {0, 4}},
      {u"あ\n\nい\n", 60, {0, 2, 3, 5}},
      {u"word word", word * 2, {0, 5}},
      {u"word    word", word, {0, 8}}, // blanks hang over the edge
      {u"あ！　い", 50, {0, 3}},       // wide ones, too
      {u"あword", word + 10, {0, 1}},  // a word moves whole
      {u"wordword", word, {0, 4}},     // unless it has no room anywhere
      {u"あい<b>う</b>", 40, {0, 5}},
      {u"", 60, {0}},
      {u"あいう。え", 60, {0, 2}},
      {u"あい「う」", 60, {0, 2}},        // no line begins with a stop or ends with a bracket
      {u"灯りを呼べばいい", 100, {0, 3}}, // no word is cut in two,
      {u"灯りを呼べばいい", 80, {0, 4}},  // unless that takes another line
      {u"シエル［星の席］", 120, {0, 3}}, // nor a name in brackets
      {u"シエル［星の席］", 80, {0, 3, 6}},
  };
  for (const Case& given : cases) {
    layout.Measure(given.text, InRoom(given.width, 1000));
    EXPECT_EQ(LineStarts(layout), given.starts) << "width " << given.width << ", length " << given.text.size();
  }
}

TEST(TextLayout, FitsIntoItsPreferredSize) {
  TextLayout layout;
  const std::u16string text = u"The quick 茶色の狐 jumps\nover <size=31>lazy</size> dogs";
  for (float scale : {0.7f, 1.0f, 1.37f, 2.11f}) {
    TextSettings settings = InRoom(0, 0);
    settings.scaleFactor = scale;
    // Preferred sizes are in scaled pixels and extents are not, hence the division. The width has
    // to be set before the height is asked for, because the line breaks depend on it. What the
    // division rounds off must not cost a line.
    settings.extents.x = layout.PreferredWidth(text, settings) / scale;
    settings.extents.y = layout.PreferredHeight(text, settings) / scale;
    layout.Populate(text, settings);
    EXPECT_EQ(layout.Lines().size(), 2u) << scale;
    EXPECT_TRUE(HasSize(layout, text.size() - 1)) << scale;
  }
}

TEST(TextLayout, StandsAtItsAnchor) {
  TextLayout layout;
  for (int anchor = 0; anchor < 9; anchor++) {
    TextSettings settings = InRoom(100, 90);
    settings.anchor = static_cast<TextAnchor>(anchor);
    layout.Populate(u"あいう\nえ", settings);
    // The room reaches from -50 to 50 and, with y upwards, from 45 down to -45. The text is 60 by
    // 40, so in the middle it starts at -30 and 20, and at the lower right at 50 - 60 = -10 and
    // -45 + 40 = -5. The second line is 20 wide and is aligned for itself: -50, -10 or 30.
    const float left[] = {-50, -30, -10}, leftOfSecondLine[] = {-50, -10, 30}, top[] = {45, 20, -5};
    EXPECT_EQ(layout.Bounds(), (Rect{left[anchor % 3], top[anchor / 3] - 40, 60, 40})) << anchor;
    EXPECT_EQ(layout.Characters()[0].position.x, left[anchor % 3]) << anchor;
    // The line break is unit 3, so the second line begins with unit 4.
    EXPECT_EQ(layout.Characters()[4].position.x, leftOfSecondLine[anchor % 3]) << anchor;
    EXPECT_EQ(layout.Lines()[1].top, top[anchor / 3] - 20) << anchor;
    EXPECT_EQ(layout.End().x, leftOfSecondLine[anchor % 3] + 20) << anchor;
  }
}

TEST(TextLayout, CutsOffLinesWithoutRoom) {
  TextLayout layout;
  TextSettings settings = InRoom(40, 45);
  const std::u16string text = u"あいうえおか";
  layout.Populate(text, settings);
  EXPECT_EQ(Drawn(layout), "xxxx..");
  // Two lines now need 20 + 30 = 50, which is more than 45. At normal spacing they needed 40.
  settings.lineSpacing = 1.5f;
  layout.Populate(text, settings);
  EXPECT_EQ(Drawn(layout), "xx....");
  settings.extents.y = 5;
  layout.Populate(text, settings);
  EXPECT_EQ(Drawn(layout), "xx....") << "the first line always stays";
  settings.verticalWrap = VerticalWrap::Overflow;
  layout.Populate(text, settings);
  EXPECT_EQ(Drawn(layout), "xxxxxx");
  // Spacing counts between lines and not after the last: 20 + 2 * 30.
  EXPECT_EQ(layout.Bounds().height, 80);
}

TEST(TextLayout, FindsTheLargestSizeThatFits) {
  TextLayout layout;
  struct Case {
    std::u16string text;
    Vector2 extents;
    int size;
  };
  // Sizes from 10 to 40 are tried, as the settings have it by default. Four characters in a width
  // of 100 give 25, but with height for two lines they reach 40. A size tag does not shrink along:
  // in the last case 20 + 40 fills the 60.
  const Case cases[] = {
      {u"あいうえ", {100, 30}, 25},
      {u"あいうえ", {100, 100}, 40},       // in two lines
      {u"あいうえあいうえ", {20, 20}, 10}, // never below the least
      {u"あ<size=40>い</size>", {60, 50}, 20},
  };
  for (const Case& given : cases) {
    TextSettings settings = InRoom(given.extents.x, given.extents.y);
    settings.bestFit = true;
    layout.Measure(given.text, settings);
    EXPECT_EQ(layout.FontSize(), given.size);
    EXPECT_EQ(layout.PreferredWidth(u"あい", settings), 80) << "wishes for the largest";
  }
}

TEST(TextLayout, DrawsAgainAfterTheAtlasWasCleared) {
  GlyphAtlas& atlas = GlyphAtlas::instance();
  TextLayout layout;
  atlas.Clear();
  // These characters take the first places in the atlas, so the next one lands further on. After
  // the second Clear it comes first, and its uv differs only if the layout drew it again for the
  // same text and settings.
  layout.Populate(u"前の字", InRoom(100, 100));
  layout.Populate(u"あ", InRoom(100, 100));
  Vector2 before = layout.Vertices()[0].uv;
  atlas.Clear();
  layout.Populate(u"あ", InRoom(100, 100));
  EXPECT_NE(layout.Vertices()[0].uv, before);
  EXPECT_EQ(atlas.PageCount(), 1);
}

TEST(TextLayout, OutlivesItsFont) {
  TextLayout layout;
  auto font = std::make_unique<Font>();
  TextSettings settings = InRoom(100, 100);
  settings.font = font.get();
  layout.Measure(u"あ", settings);
  // The settings still hold the address of the font that ends here, and the layout has already
  // measured with it.
  font.reset();
  layout.Populate(u"あ", settings);
  EXPECT_EQ(Drawn(layout), "x");
}

} // namespace
} // namespace engine
