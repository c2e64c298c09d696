/*
 * Checks the markup that TextEx draws: readings above words, lowered letters, words that explain
 * themselves when tapped, and letters that appear one by one. A test sets a text, runs a frame and
 * measures the drawn quads, four vertices each. The letters of the text come first, then what the
 * markup adds, so the indices depend on this order and on how many copies shadow and outline make.
 */
#include "data/tables/TextTables.h"
#include "engine/ui/RectTransform.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/engine/ui/WidgetDesk.h"
#include "ui/text/RichTextEx.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextProcess.h"
#include "ui/text/TextSpeed.h"
#include "ui/text/TipsArea.h"
#include "ui/text/VertexHelperEx.h"

using engine::Rect;
using engine::Vector2;

namespace {

// A text of 20 units in a rectangle of 300 x 100, in the middle of which it has its origin.
class RichTextExTest : public engine::WidgetDesk {
 protected:
  RichTextExTest() {
    RichTextEx::Init();
    text.Rectangle().SetPivot({0.5f, 0.5f});
    text.Rectangle().SetAnchoredPosition({200, 150});
    text.SetFontSize(20);
    text.SetAlignment(engine::TextAnchor::MiddleCenter);
  }

  void Show(std::string_view shown) {
    text.SetText(shown);
    // Forces the quads to be built anew even if the text hasn't changed, so a test never measures
    // an older drawing.
    text.SetVerticesDirty();
    Frame();
  }
  size_t QuadCount() const { return text.Drawing().vertices.size() / 4; }
  Rect Around(size_t first, size_t count) const {
    std::vector<engine::UiVertex> vertices;
    for (const engine::WidgetVertex& vertex : text.Drawing().vertices)
      vertices.push_back({.position = vertex.position});
    return VertexHelperEx::GetRect(vertices, first, first + count).value_or(Rect());
  }

  TextEx& text = Make<TextEx>({0, 0, 300, 100});
};

TEST_F(RichTextExTest, PutsReadingsAboveWords) {
  Show("この<ruby=とう>灯台守</ruby>は");
  // Six letters and two of the reading. The word is at 2 to 4, and the reading follows the whole
  // text at 6 and 7.
  ASSERT_EQ(QuadCount(), 8u);
  const Rect word = Around(2, 3), first = Around(6, 1), second = Around(7, 1);
  EXPECT_GT(first.y, word.Max().y - 1);
  EXPECT_LT(first.height, 12);
  // The reading is spread over its word, so the gaps before, between and behind its letters come
  // out about equal.
  const float before = first.x - word.x, between = second.x - first.Max().x, behind = word.Max().x - second.Max().x;
  EXPECT_NEAR(before, between, 4);
  EXPECT_NEAR(behind, between, 4);
  EXPECT_GT(between, 8);

  text.SetAlignment(engine::TextAnchor::MiddleLeft);
  Show("<ruby=ながいながいよみ>灯</ruby>り");
  // The reading is wider than its single letter. The rectangle is 300 wide around its middle, so
  // its left edge is at -150, and the reading is pushed to begin there.
  EXPECT_NEAR(Around(2, 8).x, -150, 2); // it would stand out to the left
  EXPECT_GT(Around(2, 8).width, 70);
}

TEST_F(RichTextExTest, LooksUpWhatATagLeavesOut) {
  const TableMaker<RubyContainer> readings("ruby", "key,ruby\n灯台,とうだい\n");
  Show("<ruby>灯<b>台</b></ruby>と<ruby>港</ruby>");
  // Four letters and the seven signs of the b tags make 11, and the reading found for 灯台 adds 4.
  // The lookup ignores the inner tag, and 港 has no entry and gets nothing.
  EXPECT_EQ(QuadCount(), 11 + 4u); // one for each sign of a tag too
}

TEST_F(RichTextExTest, MovesLettersDownInEveryCopy) {
  text.enableShadow = text.enableOutline = true;
  Show("ああ");
  const Rect before[] = {Around(1, 1), Around(11, 1), Around(10, 1)};
  Show("あ<sub=5>あ</sub>");
  // Two letters in six copies. 1 and 11 are the second letter in the first and last copy and move
  // by 5; 10, the first letter of the last copy, stays.
  ASSERT_EQ(QuadCount(), 12u);
  EXPECT_NEAR(Around(1, 1).y, before[0].y - 5, 1e-3);
  EXPECT_NEAR(Around(11, 1).y, before[1].y - 5, 1e-3);
  EXPECT_EQ(Around(10, 1), before[2]);
}

TEST_F(RichTextExTest, ExplainsWordsThatAreTapped) {
  // Static, so that the handler can write to it without capturing anything.
  static std::string tapped;
  const engine::ScopedValue handler(
      TipsArea::OnClickTips, decltype(TipsArea::OnClickTips)([](const std::string& tips) { tapped += tips + ";"; }));
  const TableMaker<TipsContainer> terms("tips", "key,desc\n霧,It hides.\n");
  text.Rectangle().SetPivot({0, 1});
  text.Rectangle().SetAnchoredPosition({50, 200});
  Show("<tips=light>灯</tips>と<tips>霧</tips>と<tips>港</tips>");
  const Vector2 origin(50, 200);
  const uint32_t version = text.Drawing().version;
  Frame();
  EXPECT_EQ(text.Drawing().version, version); // the areas don't make it build anew
  // Letter 0 gives its own key light, 1 lies outside the tags, 2 is looked up by its word, and 4
  // has no entry, so two of four taps are heard.
  for (const size_t letter : {0, 1, 2, 4}) Tap(origin + Around(letter, 1).Center());
  EXPECT_EQ(tapped, "light;霧;");
  EXPECT_GT(QuadCount(), 5u); // the underlines
  EXPECT_NEAR(Around(5, 1).x, Around(0, 1).x, 2);
  EXPECT_LE(Around(5, 1).Max().x, Around(0, 1).Max().x + 1e-3);

  const Vector2 place = origin + Around(0, 1).Center();
  // Without tags the three tap areas stay as children but must not answer at the old place.
  Show("灯と霧");
  Frame();
  Tap(place);
  EXPECT_EQ(tapped, "light;霧;");
  EXPECT_EQ(text.Object().ChildCount(), 3u); // kept for the next words
}

TEST_F(RichTextExTest, LetsLettersAppearWithTheirReadings) {
  auto& reveal = text.Object().Add<TextSpeed>();
  reveal.speed = 0.05f;
  text.enableShadow = true;
  text.SetText("A <ruby=abcd>漢字</ruby><tips=k>B</tips>");
  reveal.Init();
  // With the shadow each letter counts twice: two letters make 4, each kanji with two letters of
  // reading adds 6, B adds 2, and the single underline brings 18 to 19.
  std::vector<size_t> seen;
  for (int i = 0; i < 6; i++) {
    Frame();
    seen.push_back(QuadCount());
  }
  // A and the blank behind it; each kanji with two letters above it; B; then all, with what underlines B.
  EXPECT_EQ(seen, (std::vector<size_t>{4, 10, 16, 18, 19, 19}));
}

TEST_F(RichTextExTest, WritesTextsInSeveralSizes) {
  text.SetFontSize(40);
  TextProcess::SetCharacterName(text, "あいうえ");
  // The first three letters get sizes of their own, the second is lowered too, and the rest keeps
  // the text's size. A shorter name simply ends sooner.
  EXPECT_EQ(text.GetText(), "<size=40>あ</size><size=34><sub=5>い</sub></size><size=35>う</size>え");
  TextProcess::SetCharacterName(text, "あ");
  EXPECT_EQ(text.GetText(), "<size=40>あ</size>");
  TextProcess::SetSkillPhrase(text, "火の玉だよ");
  // Kanji keep the size of 40 and kana get 30. Neighbours of the same kind share one tag, as だよ
  // does. Without rich text the tags would be read as letters, so none are written.
  EXPECT_EQ(text.GetText(), "<size=40>火</size><size=30>の</size><size=40>玉</size><size=30>だよ</size>");
  text.SetRichText(false);
  TextProcess::SetSkillPhrase(text, "火の玉");
  EXPECT_EQ(text.GetText(), "火の玉");
}

} // namespace
