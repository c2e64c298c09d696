/*
 * Checks the text that breaks Japanese lines itself, appears over time, and reports links and
 * missing readings to a listener. A test sets a text, runs frames of chosen length and looks at
 * the shown string or the drawn quads. Blanks, line breaks and letters still to come keep their
 * place among the quads but have no size, so QuadCount leaves them out while Left counts them. The
 * named colours of the last test are resolved into plain colour tags.
 */
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/engine/ui/WidgetDesk.h"
#include "ui/text/RichText.h"
#include "ui/text/TextExQ.h"

namespace {

class Listener : public engine::Tracked, public RichText::IEventListener {
 public:
  void OnLinkClick(RichText&, const std::string& value) override { heard += "click " + value + ";"; }
  void OnLinkPointerDown(RichText&, const std::string& value) override { heard += "down " + value + ";"; }
  // Puts the asked text in brackets, so a test can tell from the number of quads what was asked
  // for.
  void RequestRubyCharacters(RichText&, RichText::Tag& tag) override { tag.value = "(" + tag.text + ")"; }
  void OnComplete(RichText& text) override {
    heard += "complete;";
    // The next text is taken out before it is set, so it is given only once and a later completion
    // doesn't set it again.
    if (!next.empty()) text.SetText(std::exchange(next, ""));
  }
  std::string heard, next;
};

class RichTextTest : public engine::WidgetDesk {
 protected:
  RichTextTest() {
    text.SetFontSize(20);
    text.eventListener = &listener;
  }

  // The text as it is set, in lines of so many letters.
  std::string Break(std::string_view source, int lettersALine) {
    // At a font size of 20 a letter is 20 wide, so four letters a line make a width of 80.
    text.Rectangle().SetSizeDelta({float(lettersALine * 20), 100});
    text.ForceUpdateText(source);
    return text.ShownText();
  }
  size_t QuadCount() {
    size_t count = 0;
    const auto& vertices = text.Drawing().vertices;
    // A quad whose opposite corners coincide draws nothing and isn't counted.
    for (size_t i = 0; i < vertices.size(); i += 4) count += vertices[i].position != vertices[i + 2].position;
    return count;
  }
  float Left(size_t unit) const { return text.Drawing().vertices[unit * 4].position.x; }

  Listener listener;
  RichText& text = Make<RichText>({0, 0, 300, 100});
};

TEST_F(RichTextTest, BreaksLinesByTheRulesOfJapanese) {
  // At four letters a line, 。 must not begin a line and 「 must not end one, so a neighbour moves
  // along: in あいうえ。お the fifth letter is 。, and the break goes before え. Breaks in the source
  // stay, and tags take no width. A text that needs no help comes back unchanged.
  const struct {
    std::string_view source, expected;
  } cases[] = {
      {"あいうえお", "あいうえお"}, // the engine does it
      {"あいうえ。お", "あいう\nえ。お"},
      {"あいう「え」お", "あいう\n「え」お"},
      {"あいう<color=red>え。", "あいう<color=red>\nえ。"},
      {"ーーーーーーーーーー", "ーーーーーーーーーー"}, // no place helps
      {"あい\n。うえお。", "あい\n。うえ\nお。"},
      {"あいう<ruby=x>漢字</ruby>え", "あいう\n漢字え"},
      {"あい<ruby=x>漢字</ruby>。", "あい\n漢字。"}, // a word with a reading stays whole
      {"あい「<ruby=x>漢字</ruby>", "あい\n「漢字"},
      {"<link=x>あい</link><what>うえ</what>", "あいうえ"},
      {"あ<ruby", "あ"},
  };
  text.settings.hyphenation = true;
  for (const auto& [source, expected] : cases) EXPECT_EQ(Break(source, 4), expected) << source;
  text.settings.hyphenation = false;
  EXPECT_EQ(Break("あいうえ。お", 4), "あいうえ。お");
  text.settings.hyphenation = true;
  text.ForceUpdateText("あいうえ。お");
  // A width of 100 holds five letters, so あいうえ。 fits. The inserted break must vanish when the size
  // changes, without the text being set again.
  text.Rectangle().SetSizeDelta({100, 100});
  Frame();
  EXPECT_EQ(text.ShownText(), "あいうえ。お");
}

TEST_F(RichTextTest, AppearsLetterByLetter) {
  text.settings.timePerCharacter = 0.25f;
  text.SetText("あ いうえ");
  std::vector<size_t> seen;
  std::u16string next;
  for (int i = 0; i < 5; i++) {
    // Each frame is worth half a letter: 0.5, 1, 1.5, 2 and 2.5 are rounded to 0, 1, 2, 2 and 2.
    // The blank takes no time of its own.
    Frame(0.125);
    seen.push_back(QuadCount());
    // What this gives is the letter that comes next: あ while none is shown, い after one, う after
    // two. Once the text is complete it gives 0.
    next += text.lastDisplayedChar();
  }
  EXPECT_EQ(seen, (std::vector<size_t>{0, 1, 2, 2, 2})); // halves go to the even number
  EXPECT_EQ(next, u"あいううう");
  text.Pause();
  Frame(1);
  EXPECT_EQ(QuadCount(), 2u);
  text.Resume();
  // The same text doesn't begin anew, and the paused second doesn't count: 0.625 + 0.125 = 0.75
  // makes three letters.
  text.SetText("あ いうえ"); // nothing new
  Frame(0.125);
  EXPECT_EQ(QuadCount(), 3u);
  listener.next = "おか";
  EXPECT_FALSE(text.compelete());
  text.ShowImmediately();
  EXPECT_EQ(listener.heard, "complete;");
  EXPECT_FALSE(text.compelete()); // the listener gave it the next text
  Frame(0.25);
  EXPECT_EQ(QuadCount(), 1u);
  for (int i = 0; i < 3; i++) Frame(0.25);
  EXPECT_TRUE(text.compelete());
  EXPECT_EQ(text.displayedTextIndex(), 2);
  EXPECT_EQ(text.lastDisplayedChar(), 0);
  text.SetText("かき");
  EXPECT_LT(text.displayedTextIndex(), 0) << "of the new one nothing has been drawn";
}

TEST_F(RichTextTest, BeginsByItselfOnlyWhenItIsToldTo) {
  for (const bool plays : {false, true}) {
    const std::unique_ptr<engine::SceneObject> pattern = engine::MakeTemplate<RichText>();
    pattern->Get<RichText>()->SetText("あ");
    pattern->Get<RichText>()->settings.playOnAwake = plays;
    // The clone takes over text and settings from the template, and its first frame shows whether
    // it began by itself.
    const auto& made = *engine::SceneObject::Clone(*pattern, &canvas->Object()).Get<RichText>();
    Frame();
    EXPECT_EQ(made.Drawing().vertices.size(), plays ? 4u : 0u);
  }
}

TEST_F(RichTextTest, TellsWhichLinkWasTouched) {
  text.SetText("a b<link=one>あい</link><link=two>うえ\nお</link>");
  Frame();
  Frame();
  // Drops what was heard while the text appeared, such as its completion, so that only the taps
  // are compared.
  listener.heard.clear();
  const auto tap = [&](size_t unit) {
    const auto& corners = text.Drawing().vertices;
    Tap(engine::Vector2(corners[unit * 4].position + corners[unit * 4 + 2].position) / 2.0f);
  };
  // Blank and line break have units too: 2 is b, outside the links, 3 is あ in the first link, 5 is
  // う and 8 is お, both in the second. So three of the four taps are heard.
  for (const size_t unit : {2, 3, 5, 8}) tap(unit);
  EXPECT_EQ(listener.heard, "down one;click one;down two;click two;down two;click two;");
  EXPECT_EQ(QuadCount(), 7 + 3u); // an underline for each line of a link
  text.settings.disableLinkUnderline = true;
  text.SetVerticesDirty();
  Frame();
  EXPECT_EQ(QuadCount(), 7u);
}

TEST_F(RichTextTest, AsksForReadingsThatAreNotThere) {
  text.SetText("あ <ruby><b>漢</b>字</ruby>");
  Frame();
  // Three letters, and the four of the reading (漢字) that the listener makes. It is asked with the
  // bare word, without the inner tag.
  EXPECT_EQ(QuadCount(), 3 + 4u);
}

TEST_F(RichTextTest, SpreadsLettersOverAWidth) {
  text.SetText("あいうえお\nか");
  Frame();
  const float left = Left(0);
  const std::vector<float> before{Left(1), Left(2), Left(3), Left(4), Left(6)};
  text.SetText("<width=100>あいう</width>えお\nか");
  Frame();
  EXPECT_EQ(Left(0), left);
  // Three letters take 60 of the 100, and the remaining 40 go into the two gaps, 20 each. Letters
  // behind the tag move by both gaps, and those on the next line stay.
  const float step = Left(1) - before[0];
  EXPECT_NEAR(text.Drawing().vertices[2 * 4 + 1].position.x, left + 100, 1e-3);
  const float expected[] = {step, step * 2, step * 2, step * 2, 0};
  for (size_t i = 0; i < 5; i++) EXPECT_NEAR(Left(i < 4 ? i + 1 : 6) - before[i], expected[i], 1e-3) << i;
}

TEST_F(RichTextTest, NamesColoursByKey) {
  const TableMaker<TextColorContainer> colors("textcolor", "key,color_code\nfire,FF8000\nsea,#0080FF\n");
  auto& named = Make<TextExQ>({0, 0, 300, 100});
  named.SetText("fire: <$fire:火$>と<$none:霧$>と<$sea:海$> $>");
  // Codes work with or without the leading sign, an unknown key leaves the bare word, and a
  // closing mark without an opening one stays as it is.
  EXPECT_EQ(named.GetText(), "fire: <color=#FF8000FF>火</color>と霧と<color=#0080FFFF>海</color> $>");
  named.SetColor({1, 1, 1, 0.5f});
  // The alpha of the text's colour goes into the tags: 0.5 * 255 is 127.5, written as 7F. The tags
  // are made anew from the source text.
  EXPECT_EQ(named.GetText(), "fire: <color=#FF80007F>火</color>と霧と<color=#0080FF7F>海</color> $>");
  named.SetTextColorKey("sea");
  // An unknown key changes nothing, so sea stays in force. The colour it brings keeps the alpha of
  // 0.5.
  named.SetTextColorKey("none");
  EXPECT_EQ(named.textColorKey(), "sea");
  EXPECT_EQ(engine::Color32(named.GetColor()), engine::Color32(0, 128, 255, 128));

  auto& talk = Make<RichTextExQ>({0, 0, 300, 100});
  talk.settings.timePerCharacter = 0.1f;
  talk.SetText("<$fire:火の玉$>");
  Frame(0.2);
  // The new alpha changes the tags and so the inner text, but the two letters that 0.2 seconds
  // have brought must stay shown.
  talk.SetColor({1, 1, 1, 0.25f});
  Frame(0);
  EXPECT_EQ(talk.displayedTextIndex(), 2); // it fades without beginning anew
}

} // namespace
