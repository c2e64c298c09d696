/*
 * Checks where ImageText puts the pictures that stand for its characters. The font has a low 0 of
 * 10 by 10 and a high 7 of 10 by 20, and the box of 100 by 60 is measured from its middle, so it
 * runs from -50 to 50 and from -30 to 30. A test sets text and layout, and Places gives the lower
 * left corners as text.
 */
#include "tests/engine/ui/CanvasStudio.h"
#include "ui/images/ImageText.h"

using engine::Rect;
using engine::TextAnchor;

namespace {

class ImageTextTest : public engine::CanvasStudio {
 protected:
  ImageTextTest() {
    font.fonts = {{'0', &narrow}, {'7', &tall}};
    number.m_FontData = &font;
  }
  // The layout fields are set directly, so the text is marked dirty before Draw lays it out again.
  // Fractions are cut off, so the tests keep to whole numbers.
  std::string Places() {
    number.Dirty();
    Draw();
    std::string places;
    for (const auto& image : number.images) {
      const Rect& rect = image.rect;
      places += std::to_string(int(rect.x)) + "," + std::to_string(int(rect.y)) + " ";
    }
    return places;
  }

  engine::Texture texture{engine::Picture{32, 32, std::vector<engine::Color32>(1024)}};
  engine::Sprite narrow{&texture, {0, 0, 10, 10}}, tall{&texture, {10, 0, 10, 20}};
  ImageTextFontData font;
  ImageText& number = Add<ImageText>({0, 0, 100, 60});
};

TEST_F(ImageTextTest, PutsPicturesInRowsAtTheirPlace) {
  number.SetInt(7, 3);
  EXPECT_EQ(number.GetText(), "007");
  EXPECT_EQ(Places(), "-15,-10 -5,-10 5,-10 ");
  number.SetText("0?7\n0"); // an unknown character takes no room
  const struct {
    TextAnchor anchor;
    const char* places;
  } cases[] = {{TextAnchor::UpperLeft, "-50,10 -40,10 -50,-2 "},
               {TextAnchor::MiddleCenter, "-10,-4 0,-4 -5,-16 "},
               {TextAnchor::LowerRight, "30,-18 40,-18 40,-30 "}};
  // Rows of 20 and 10 with 2 between them are 32 high. From the top at 30 the first row stands at
  // 10 and the second at 10 - 2 - 10 = -2.
  number.m_FontSpace = {0, 2};
  for (const auto& [anchor, places] : cases) {
    number.m_Alignment = anchor;
    EXPECT_EQ(Places(), places);
  }
}

TEST_F(ImageTextTest, KeepsFixedSteps) {
  number.m_Alignment = TextAnchor::UpperLeft;
  number.m_FixedFontStep = true;
  number.SetText("00");
  // The steps are 16 wide with the picture in the middle: (16 - 10) / 2 = 3, so the first is at
  // -47 and the next at -31.
  EXPECT_EQ(Places(), "-47,20 -31,20 ");
  number.SetText("\n");
  EXPECT_EQ(Places(), "");
}

} // namespace
