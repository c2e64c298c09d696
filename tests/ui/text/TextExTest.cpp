/*
 * Draws a TextEx on a canvas and reads its vertices to check the effects, the letter spacing and
 * the measuring. The fixture sets size 20 and opaque white, on which the expected numbers rest.
 * Vertices() draws anew and returns a reference to the live buffer, so a test that compares two
 * drawings copies the first.
 */
#include "tests/engine/ui/CanvasStudio.h"
#include "ui/text/TextEx.h"

using engine::Color32;
using engine::TextAnchor;
using engine::Vector2;

namespace {

class TextExTest : public engine::CanvasStudio {
 protected:
  TextExTest() {
    text.SetFontSize(20);
    text.SetColor({1, 1, 1, 1});
  }
  const std::vector<engine::WidgetVertex>& Vertices() {
    // The effects are set as plain fields, so the widget is marked dirty by hand before it is
    // drawn.
    text.SetVerticesDirty();
    Draw();
    return text.Drawing().vertices;
  }

  TextEx& text = Add<TextEx>({0, 0, 300, 100});
};

TEST_F(TextExTest, DrawsItsEffectsBehindTheText) {
  text.SetText("灯り");
  text.enableShadow = text.enableOutline = text.enableGradient = true;
  text.shadowDisrance = {3, -3};
  text.outlineColor = {1, 0, 0, 0.25f};
  text.gradientColor = {0, 1, 0};
  const auto drawn = Vertices(); // the copies have 8 corners each
  ASSERT_EQ(drawn.size(), 6 * 8u);
  // The shadow comes first, then four outlines, then the text itself, since later quads cover
  // earlier ones. Offsets are taken from the last copy, whose vertices start at 40.
  const Vector2 offsets[] = {{3, -3}, {1, -1}, {1, 1}, {-1, -1}, {-1, 1}, {0, 0}};
  for (size_t copy = 0; copy < 6; copy++) {
    const Vector2 offset(drawn[copy * 8].position - drawn[5 * 8].position);
    EXPECT_NEAR(distance(offset, offsets[copy]), 0, 1e-4) << copy;
  }
  EXPECT_EQ(drawn[0].color, Color32(0, 0, 0, 127));
  // Alpha is cut, not rounded: 0.25 * 255 = 63.75 gives 63.
  EXPECT_EQ(drawn[8].color, Color32(255, 0, 0, 63));
  EXPECT_EQ(drawn[40].color, Color32(255, 255, 255));
  EXPECT_EQ(drawn[42].color, Color32(0, 255, 0)); // the lower edge

  // A clear shadow and an outline without distance add no copies, which leaves 2 letters * 4
  // corners.
  text.shadowColor.a = 0;
  text.outlineDisrance = {0, 0};
  EXPECT_EQ(Vertices().size(), 8u);
}

TEST_F(TextExTest, SpacesOutItsLetters) {
  text.SetText("a<b>b</b> cde\nf"); // a blank has a width, tags have none
  const std::vector<engine::WidgetVertex> plain = Vertices();
  const float width = text.PreferredWidth();
  text.charSpacing = 10;
  text.enableCharSpacing = true;
  // The spacing is in hundredths of the font size: 10 at size 20 is 2 a gap, and "ab cde" has 5
  // gaps.
  EXPECT_NEAR(text.PreferredWidth() - width, 10, 1e-4);
  const struct {
    TextAnchor anchor;
    float first, last, nextLine;
  } cases[] = {
      {TextAnchor::UpperLeft, 0, 10, 0}, {TextAnchor::MiddleCenter, -5, 5, 0}, {TextAnchor::LowerRight, -10, 0, 0}};
  for (const auto& [anchor, first, last, nextLine] : cases) {
    text.SetAlignment(anchor);
    text.enableCharSpacing = false;
    const auto before = Vertices();
    text.enableCharSpacing = true;
    const auto after = Vertices();
    // Tags and the line feed have quads too, so a letter is found by its index in the source: 12
    // is "e" and 14 is "f".
    const auto shift = [&](size_t letter) { return after[letter * 4].position.x - before[letter * 4].position.x; };
    EXPECT_NEAR(shift(0), first, 1e-4);
    EXPECT_NEAR(shift(12), last, 1e-4);
    EXPECT_NEAR(shift(14), nextLine, 1e-4);
  }
}

TEST_F(TextExTest, MeasuresWithoutTheGamesOwnTags) {
  const engine::ScopedValue parser(
      TextEx::parseRichText2,
      decltype(TextEx::parseRichText2)([](const std::string& given) { return given.substr(0, given.find('#')); }));
  text.SetText("three words here#ruby");
  EXPECT_EQ(text.GetPreferredWidthDifference("three words here"), 0);
  text.Rectangle().SetSizeDelta({text.PreferredWidth() - 5, 100});
  EXPECT_GT(text.GetPreferredHeightDifference("three words here", "three"), 15); // it takes two lines
  text.richTextMyOverflow = true;
  EXPECT_LT(text.PreferredWidth(), text.Rectangle().Size().x);
}

} // namespace
