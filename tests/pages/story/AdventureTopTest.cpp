/*
 * Reads stories in the whole game by touches, by themselves or by skipping, and checks which line
 * is on the screen and when it changes. Begin starts a story and leaves its outcome to a callback
 * that fills told_, on which the reading loops end. Taps go through the visible buttons, whereas
 * SendEvent reaches the page directly where the moment matters. Much of the code concerns the
 * automatic mode: what stops it, what merely holds it, and how long a line stays.
 */
#include <optional>

#include "app/start/Visitor.h"
#include "engine/device/Clock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/story/StoryManager.h"
#include "pages/home/HomeTop.h"
#include "shared/story/AdventureLog.h"
#include "shared/story/AdventureLogItem.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "ui/images/RawImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIUtility.h"
#include "ui/text/RichText.h"

namespace {

// Stories in the whole game, read as a player does it.
struct AdventureTopTest : PageTest {
  AdventureTopTest() { HaveBeenHome(); }

  AdventureTop& Begin(int32_t story_id) {
    StoryManager::instance()->storyId = story_id;
    // The callback writes into the fixture, so told_ is filled when the story ends, however long
    // after this method has returned.
    const engine::Callback<void(bool)> end(PageManager::instance().Get(), [this](bool isTold) { told_ = isTold; });
    AdventureTop::PlayAdventure(story_id, {}, end);
    WaitUntil(&AdventureTop::IsPlaying);
    return On<AdventureTop>();
  }

  static bool IsThere(const char* button) { return !Visitor::PlacesOf(button).empty(); }
  // The text alone isn't enough: something that covers the page would take the touch, so the
  // blocker must be within reach too.
  bool IsSomethingSaid() { return On<AdventureTop>().go_MainMessageTop->IsActive() && IsThere("go_Blocker"); }

  std::string Line() { return On<AdventureTop>().txt_TalkText_01->GetText(); }
  // Until it is all there.
  void WaitForLineAfter(const std::string& former) {
    // A new line appears letter by letter, so a changed text alone would be too early; it must
    // also be complete.
    WaitUntil([&] { return Line() != former && !Line().empty() && On<AdventureTop>().txt_TalkText_01->compelete(); });
  }

  // Touches the text, and the first answer of each question, until the story is over or so many lines are read.
  void ReadOn(int lines = 1000) {
    // An answered question counts as a line too. The story can end during the wait, hence the
    // second look at told_ before the tap.
    for (; !told_ && lines > 0; lines--) {
      WaitUntil([this] { return told_ || IsThere("btn_ChoiceA") || IsSomethingSaid(); });
      if (!told_) Tap(IsThere("btn_ChoiceA") ? "btn_ChoiceA" : "go_Blocker");
    }
  }

  bool IsSeenInLog(std::string_view words) {
    // The list may hold empty places, other kinds of rows and rows that are switched off; none of
    // these counts as seen.
    return std::ranges::any_of(On<AdventureLog>().lst_Items->GetItemList(), [words](const auto& item) {
      const auto* row = item ? item->template As<AdventureLogItem>() : nullptr;
      return row && row->Object().IsActive() && row->txt_Text->GetText() == words;
    });
  }

  // Empty while the story runs, then true if it was told or skipped and false if it could not be
  // told.
  std::optional<bool> told_;
};

TEST_F(AdventureTopTest, AStoryIsReadByTouchesToItsLastLine) {
  const AdventureTop& page = Begin(500010101);
  WaitUntil([this] { return IsSomethingSaid(); });
  EXPECT_FALSE(page.go_TalkNext->IsActive()) << "the line still appears";
  ReadOn(3);
  WaitUntil([&page] { return page.go_TalkNext->IsActive(); });
  Picture("line");
  Tap("go_MenuBtnTop");
  Tap("btn_Hide");
  EXPECT_FALSE(IsThere("go_MenuBtnTop"));
  Tap("go_Blocker");
  Tap("btn_Log"); // the menu is as open as it was
  EXPECT_EQ(Front(), "AdventureLog");
  Picture("log");
  GoBack();
  ReadOn();
  Settle();
  EXPECT_EQ(told_, true);
}

TEST_F(AdventureTopTest, TheMenuShowsTheOpeningUntilThePlayerHasSeenEnough) {
  Open<HomeTop>();
  Tap("btn_SwitchMenu");
  Tap("btn_Website");
  Tap("btn_Opening");
  WaitUntil([this] { return Front() == "AdventureTop" && On<AdventureTop>().img_MovieImage->Object().IsActive(); });
  Picture("opening");
  GoBack();
  // The first time the question is declined and the film goes on; btn_Button1 further down agrees
  // to leave.
  Tap("btn_Button2");
  Tap("go_Blocker"); // asks nothing
  EXPECT_EQ(Front(), "AdventureTop");
  GoBack();
  Tap("btn_Button1");
  WaitUntil([this] { return Front() == "MenuWebsitePopup"; });
  EXPECT_FALSE(MovieManager::instance()->IsPlaying());
}

TEST_F(AdventureTopTest, AStoryGoesOnByItself) {
  Begin(400010101);
  Tap("go_MenuBtnTop");
  Tap("btn_Auto");
  WaitUntil([this] { return told_ || IsThere("btn_ChoiceA"); });
  Picture("choice");
  // Read before the tap, while the button still shows it, to be looked for in the log afterwards.
  const std::string answer = On<AdventureTop>().txt_ChoiceB->GetText();
  Tap("btn_ChoiceB");
  EXPECT_TRUE(On<AdventureTop>().IsAuto()) << "an answer changes nothing";
  Tap("go_MenuBtnTop");
  Tap("btn_Log");
  EXPECT_FALSE(IsSeenInLog(answer)) << answer;
  GoBack();
  WaitUntil([this] { return told_.has_value(); });
}

// The line has its time whatever is touched, the next one goes with that touch, and the one after it stays.
TEST_F(AdventureTopTest, ATouchWhileItGoesOnByItselfCountsForTheNextLine) {
  AdventureTop& page = Begin(100010106);
  page.SetAuto(true);
  const std::string first = Line();
  WaitForLineAfter(first);
  const std::string read = Line();
  // Without a voice to wait for, the pause before the next line begins, and the touch is meant to
  // fall into it.
  page.StopVoice();
  PassSeconds(0.2); // the pause has begun
  page.SendEvent("BLOCKER");
  EXPECT_FALSE(page.IsAuto());
  PassSeconds(0.5);
  EXPECT_EQ(Line(), read);
  WaitForLineAfter(read);
  WaitForLineAfter(Line());
  const std::string last = Line();
  PassSeconds(10);
  EXPECT_EQ(Line(), last);
}

TEST_F(AdventureTopTest, ATouchBesideTheAnswersIsNotForTheNextLine) {
  AdventureTop& page = Begin(400010101);
  page.SetAuto(true);
  WaitUntil([] { return IsThere("btn_ChoiceA"); });
  const std::string question = Line();
  // This touch must not be kept for later: if it were, it would carry away the line that follows
  // the answer.
  page.SendEvent("BLOCKER");
  Tap("btn_ChoiceA");
  WaitForLineAfter(question);
  const std::string next = Line();
  PassSeconds(10);
  EXPECT_EQ(Line(), next);
}

TEST_F(AdventureTopTest, ALineAndAPictureTakeATouchEach) {
  AdventureTop& page = Begin(100010106);
  WaitUntil([&page] { return page.go_TalkNext->IsActive(); });
  const std::string read = Line();
  // The picture waits for a touch at the same time as the line does. The first touch goes to the
  // line and leaves the handle valid, the second ends the wait for the picture.
  const engine::TaskHandle picture = page.StartTask(page.DoWaitTapImage());
  page.SendEvent("BLOCKER");
  WaitForLineAfter(read);
  EXPECT_TRUE(picture);
  page.SendEvent("BLOCKER");
  PassSeconds(0.2);
  EXPECT_FALSE(picture);
}

TEST_F(AdventureTopTest, WhatIsGivenAwayIsShownUntilATouch) {
  const AdventureTop& page = Begin(500120101);
  // HasFailure is part of the condition because a wait that fails would otherwise be repeated
  // without end.
  while (!IsThere("btn_ChoiceB") && !HasFailure()) {
    WaitUntil([this] { return IsThere("btn_ChoiceB") || IsSomethingSaid(); });
    if (!IsThere("btn_ChoiceB")) Tap("go_Blocker");
  }
  Tap("btn_ChoiceB");
  WaitUntil([&page] { return page.go_ItemTop->IsActive(); });
  PassSeconds(1);
  Picture("given");
  Tap("go_Blocker");
  EXPECT_FALSE(page.go_ItemTop->IsActive());
}

TEST_F(AdventureTopTest, WhoStaysReadsTheLineBehindTheQuestionWhetherToSkip) {
  const AdventureTop& page = Begin(100010106);
  Tap("go_MenuBtnTop");
  Tap("btn_Auto");
  WaitUntil([this] { return IsSomethingSaid(); });
  Tap("go_MenuBtnTop");
  Tap("btn_Skip");
  // The line now lies behind the question. It must still be there after ten seconds and after the
  // refusal, and may change only when the player can see it again.
  const std::string covered = page.txt_TalkText_01->GetText();
  PassSeconds(10);
  Tap("btn_Button2");
  EXPECT_EQ(page.txt_TalkText_01->GetText(), covered);
  WaitUntil([&] { return page.txt_TalkText_01->GetText() != covered; });
}

TEST_F(AdventureTopTest, LinesStayOnceTheStoryNoLongerGoesOnByItself) {
  AdventureTop& page = Begin(100010106);
  // The automatic mode ends by its own button or because the window loses the focus.
  const std::function<void()> ends[] = {[&page] { page.SendEvent("Auto"); },
                                        [] { engine::World::Current().TellFocused(false); }};
  for (const auto& end : ends) {
    page.SetAuto(true);
    WaitForLineAfter(Line());
    page.StopVoice();
    PassSeconds(0.2); // the pause has begun
    const std::string read = Line();
    end();
    // Since the pause had already begun, one more line still comes; it is the one after which
    // nothing moves.
    WaitForLineAfter(read);
    const std::string next = Line();
    PassSeconds(10);
    // The difference of the addresses is the index of the case, 0 for the button and 1 for the
    // focus.
    EXPECT_EQ(Line(), next) << &end - ends;
  }
}

TEST_F(AdventureTopTest, WhoReadsTwelveLettersASecondKeepsUpWithAuto) {
  AdventureTop& page = Begin(100010106);
  page.SetAuto(true);
  const engine::Clock& clock = engine::Clock::Current();
  for (int line = 0; line < 4; line++) {
    const std::string text = page.txt_TalkText_01->ShownText();
    const double start = clock.GameTime();
    WaitUntil([&] { return page.txt_TalkText_01->ShownText() != text; });
    // Seconds times twelve must reach the length in UTF-16 units: a line of 24 has to stay for at
    // least two seconds.
    EXPECT_GE((clock.GameTime() - start) * 12, double(engine::Utf16Length(text))) << text;
  }
}

TEST_F(AdventureTopTest, APageOfTextAppearsAsSlowlyAsItIsRead) {
  const AdventureTop& page = Begin(400020102);
  Tap("go_MenuBtnTop");
  Tap("btn_Auto");
  WaitUntil([&page] { return page.go_FullMessageTop->IsActive(); });
  const auto& lines = page.txt_FullTextLineList;
  WaitUntil([&lines] { return lines[0]->compelete(); });
  // The lines of a page follow one another, so when the first is complete the second may show one
  // letter at most.
  EXPECT_LE(lines[1]->displayedTextIndex(), 1);
  WaitUntil([&lines] { return lines[2]->compelete(); });
}

// Every other one goes on by itself, and only its questions are answered.
TEST_F(AdventureTopTest, TheFirstChapterIsToldToItsLastLine) {
  for (const int32_t story : {100010101, 100010102, 100010103, 100010104, 100010105, 100010106}) {
    // The value of the story before would end the reading loop at once.
    told_.reset();
    Begin(story);
    // The stories ending in 2, 4 and 6 run by themselves, those ending in 1, 3 and 5 are touched.
    const bool isAuto = story % 2 == 0;
    if (isAuto) {
      Tap("go_MenuBtnTop");
      Tap("btn_Auto");
    }
    while (!told_ && !HasFailure()) {
      // In an automatic story the blocker is left alone, because a touch on it would end that
      // mode.
      WaitUntil([&] { return told_ || IsThere("btn_ChoiceA") || (!isAuto && IsThere("go_Blocker")); });
      if (told_) break;
      Tap(IsThere("btn_ChoiceA") ? "btn_ChoiceA" : "go_Blocker");
    }
    EXPECT_EQ(told_, true) << story;
    Settle();
  }
}

TEST_F(AdventureTopTest, AStoryIsSkippedOnceItsSummaryIsRead) {
  Begin(100010103);
  Tap("go_MenuBtnTop");
  Tap("btn_Skip");
  EXPECT_EQ(Front(), "SkipSummary");
  Picture("summary");
  // Declines the skip, so the story must still be playing; the second time btn_Button1 accepts it.
  Tap("btn_Button2");
  EXPECT_TRUE(AdventureTop::IsPlaying());
  Tap("go_MenuBtnTop");
  Tap("btn_Skip");
  Tap("btn_Button1");
  WaitUntil([this] { return told_.has_value(); });
  EXPECT_EQ(told_, true);
}

TEST_F(AdventureTopTest, AStoryWithoutAScriptIsNotTold) {
  // Begin isn't used here, because it waits until a story is playing.
  AdventureTop::PlayAdventure(123456789, {}, {PageManager::instance().Get(), [this](bool isTold) { told_ = isTold; }});
  WaitUntil([this] { return told_.has_value(); });
  EXPECT_EQ(told_, false);
}

TEST_F(AdventureTopTest, FilmsFillAWindowThatChangesItsSize) {
  const AdventureTop& page = Begin(500010101);
  engine::Screen& screen = engine::Screen::Current();
  const int width = screen.width, height = screen.height;
  // The window grows to twice its height and then returns, so the film has to follow in both
  // directions.
  for (const int newHeight : {2 * height, height}) {
    screen.Resize(width, newHeight);
    PassSeconds(0.1);
    EXPECT_EQ(page.img_MovieImage->Object().LocalScale(), UIUtility::ScaleOfWidePicture()) << newHeight;
  }
}

TEST_F(AdventureTopTest, NothingIsMissedBehindAHiddenWindow) {
  const AdventureTop& page = Begin(100010106);
  Tap("go_MenuBtnTop");
  Tap("btn_Auto");
  WaitUntil([this] { return IsSomethingSaid(); });
  Tap("go_MenuBtnTop");
  Tap("btn_Hide");
  EXPECT_FALSE(IsThere("go_MenuBtnTop"));
  // Hiding the window holds the automatic mode without ending it: the line stays for ten seconds,
  // and moves on by itself after the touch that brings the window back.
  const std::string next = page.txt_TalkText_01->GetText();
  PassSeconds(10);
  EXPECT_EQ(page.txt_TalkText_01->GetText(), next);
  Tap("go_Blocker");
  WaitUntil([&] { return page.txt_TalkText_01->GetText() != next; });
}

// In the dark between two scenes only the menu is there to be hidden.
TEST_F(AdventureTopTest, AStoryGoesOnWithoutItsMenu) {
  AdventureTop& page = Begin(100010302);
  page.SetAuto(true);
  WaitUntil([&page] { return !page.go_MessageTop->IsActiveSelf(); });
  page.SendEvent("Hide");
  // With an empty former line, any complete line will do.
  WaitForLineAfter("");
  EXPECT_FALSE(page.go_MenuTop->IsActive());
  // A further line without a touch shows that hiding the menu has not stopped the story.
  WaitForLineAfter(Line());
}

} // namespace
