/*
 * Checks where Japanese text may be parted: GetWordList finds the parts, Break fills lines of a
 * widget's width with them and BreakEvenly parts a sentence in two. At size 20 a full-width letter
 * is 20 wide, so a width of 80 holds four.
 */
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/ui/WidgetDesk.h"
#include "ui/text/TextEx.h"
#include "ui/text/TextProhibition.h"

namespace {

using TextProhibitionTest = engine::WidgetDesk;

TEST_F(TextProhibitionTest, FindsThePartsBetweenWhichALineMayEnd) {
  // An opening 「 stays with the letter after it, closing marks with the one before. Tags cling to
  // what they enclose, a ruby stays whole with its letters, and a surrogate pair is not cut.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"今日は「晴れ」です。", "今|日|は|「晴|れ」|で|す。"},
      {"HP100回復", "HP100|回|復"},
      {"A(漢字)", "A(|漢|字)"},
      {"あ\nい", "あ|\n|い"},
      {"赤<color=#FF0000>い</color>灯", "赤|<color=#FF0000>い</color>|灯"},
      {"の<ruby=とうだい>灯台</ruby>へ", "の|<ruby=とうだい>灯台</ruby>|へ"},
      {"𠮷野", "𠮷|野"},
      {"", ""},
  };
  for (const auto& [text, expected] : cases) {
    std::string words;
    const std::u16string source = engine::ToUtf16(text);
    for (const std::u16string_view word : TextProhibition::GetWordList(source)) {
      words += (words.empty() ? "" : "|") + engine::ToUtf8(word);
    }
    EXPECT_EQ(words, expected);
  }
}

TEST_F(TextProhibitionTest, BreaksTheTextAgainForAnotherWidth) {
  auto& text = Make<TextEx>({0, 0, 80, 100});
  text.SetFontSize(20);
  EXPECT_EQ(TextProhibition::Break(text, "もう少しだ"), "もう少し\nだ") << "for one without rules";
  auto& rules = text.Object().Add<TextProhibition>();
  const auto breakIn = [&](float width, std::string_view source) {
    text.Rectangle().SetSizeDelta({width, 100});
    rules.SetText(source);
    return text.GetText();
  };
  // Four letters would fit, but "。" may not begin a line, so "え" goes down with it.
  EXPECT_EQ(breakIn(80, "あいうえ。お"), "あいう\nえ。お");
  EXPECT_EQ(breakIn(80, "あいうえ<br>おかきくけ\n"), "あいうえ\nおかきく\nけ\n");
  // Two letters of size 40 fill the 80, and the reading of a ruby takes no width.
  EXPECT_EQ(breakIn(80, "<size=40>あい</size>う<ruby=なが>え</ruby>"), "<size=40>あい</size>\nう<ruby=なが>え</ruby>");
  EXPECT_EQ(breakIn(40, "ABCDEFGHIJあ"), "ABCDEFGHIJ\nあ"); // too long for any line
  breakIn(40, "あいう");
  EXPECT_EQ(text.GetText(), "あい\nう");
  // The width alone changes here, and the next frame must take out the break that was put in for
  // 40.
  text.Rectangle().SetSizeDelta({60, 100});
  Frame();
  EXPECT_EQ(text.GetText(), "あいう");
}

TEST_F(TextProhibitionTest, TwoLinesPartWhereOnePauses) {
  auto& text = Make<TextEx>({0, 0, 500, 100});
  text.SetFontSize(20);
  // The width of 500 holds 25 letters. The first sentence has 26 and parts at its pause. The
  // second has no pause and the third has one after just 3 letters, so both fill the first line
  // with 25. Text that fits or has its own line feed stays as it is.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"ミッション、できてるよ！　ごほうびをもらいに行こう。",
       "ミッション、できてるよ！　\nごほうびをもらいに行こう。"},
      {"ミッションができているからごほうびをもらいに行こうかな",
       "ミッションができているからごほうびをもらいに行こう\nかな"},
      {"うん、できているミッションのごほうびをいまからもらいに行こうか",
       "うん、できているミッションのごほうびをいまからもら\nいに行こうか"},
      {"うん。さあ、\nもらいに行こう。", "うん。さあ、\nもらいに行こう。"},
      {"うん。もらいに行こう。", "うん。もらいに行こう。"},
  };
  for (const auto& [said, expected] : cases) EXPECT_EQ(TextProhibition::BreakEvenly(text, said), expected);
}

} // namespace
