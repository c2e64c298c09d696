/*
 * Goes through the story page by touches: from the shelf of books into a book, from there into a
 * story and back. The page's status tells shelf (Chapter) from book (Scenario), and StoryManager
 * holds what reaches beyond the page, such as the filter and the story being read. Further tests
 * cover a refused start, the popup of newly opened stories and a new player who reads the first
 * book to its end.
 */
#include "engine/ui/graphics/Text.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "pages/story/StorySelectTop.h"
#include "pages/story/StorySummaryDialogue.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct StorySelectTopTest : PageTest {
  StorySelectTopTest() { HaveBeenHome(); }

  // The page is handed back by reference and asked again after a story was read, so the page
  // object has to stay alive behind the story.
  StorySelectTop& OpenTab(size_t tab) {
    auto& page = Open<StorySelectTop>();
    Tap("swt_StoryTypeTab/switchers", tab);
    return page;
  }
};

TEST_F(StorySelectTopTest, AStoryIsReadFromTheShelf) {
  auto& page = OpenTab(1);
  EXPECT_EQ(page.nowCategory(), StoryType::Chara);
  Picture("people");
  Tap("btn_Base", 1);
  EXPECT_EQ(page.nowPageStatus(), StorySelectTop::SelectStatus::Chapter)
      << "a book beside the middle comes there first";
  Tap("btn_Base", 1);
  EXPECT_EQ(page.nowPageStatus(), StorySelectTop::SelectStatus::Scenario);
  Picture("book");
  // Throws away the requests made on the way to the book, which the exact comparison below would
  // trip over.
  Requests();
  Tap("lst_StoryList/btn_Button", 1); // the next one waits until they know each other better
  EXPECT_TRUE(AdventureTop::IsPlaying());
  AdventureTop::Skip();
  Settle();
  EXPECT_EQ(Requests(), "StartStory ReceiveStoryOnceReward");
  EXPECT_FALSE(StoryManager::instance()->isShowSideStory);
  GoBack();
  EXPECT_EQ(page.nowPageStatus(), StorySelectTop::SelectStatus::Chapter);
}

TEST_F(StorySelectTopTest, ARefusedStoryLeadsHome) {
  OpenTab(2);
  Picture("events");
  Tap("btn_Base");
  // Applies to the start that follows; the second try further down goes through.
  Refuse("StartStory");
  Tap("lst_StoryList/btn_Button");
  EXPECT_EQ(Front(), "SystemMessage");
  EXPECT_EQ(StoryManager::instance()->storyId, 0);
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");

  OpenTab(2);
  Tap("btn_Base");
  Tap("lst_StoryList/btn_Button");
  EXPECT_TRUE(AdventureTop::IsPlaying()) << "the page hears the player again";
}

TEST_F(StorySelectTopTest, TheFilterCountsBeforeItIsChosen) {
  OpenTab(1);
  Tap("go_FilterBtn");
  EXPECT_EQ(Front(), "StoryScenarioFilter");
  Tap("swt_SwitcherTop/switchers", 1);
  Picture("filter");
  // The choice works at once, while the dialogue is still open. Going back takes it away again,
  // and so does leaving for another page; the touch on [CLOSE] keeps it.
  EXPECT_EQ(StoryManager::instance()->currentSideTab, StoryManager::TitleFilter::AToSa);
  GoBack();
  EXPECT_EQ(StoryManager::instance()->currentSideTab, StoryManager::TitleFilter::None);

  Tap("go_FilterBtn");
  Tap("swt_SwitcherTop/switchers", 1);
  PageManager::instance()->mainContext->Change("HomeTop"); // the player has agreed to nothing
  Settle();
  EXPECT_EQ(StoryManager::instance()->currentSideTab, StoryManager::TitleFilter::None);
  OpenTab(1);
  Tap("go_FilterBtn");
  Tap("swt_SwitcherTop/switchers", 1);
  TapFor("[CLOSE]");
  EXPECT_EQ(StoryManager::instance()->currentSideTab, StoryManager::TitleFilter::AToSa);
}

TEST_F(StorySelectTopTest, TheShelfKeepsItsPlaceForWhoComesBack) {
  constexpr int ninth = 8;
  // Asks for the page anew at each call instead of holding a reference across the changes of page.
  const auto focus = [this] { return On<StorySelectTop>().lst_ChapterList->focusIndex; };
  OpenTab(1).lst_ChapterList->FocusIndex(ninth, true);
  Tap("go_FilterBtn");
  GoBack();
  EXPECT_EQ(focus(), ninth);
  Tap("btn_Quest");
  EXPECT_EQ(Front(), "QuestSelectTop");
  GoBack();
  EXPECT_EQ(focus(), ninth);
}

TEST_F(StorySelectTopTest, ThePopupOfNewStoriesLeadsToThem) {
  StoryManager& stories = *StoryManager::instance();
  // Put in by hand, so the popup comes without a story having been read.
  stories.addedStory = {StoryManager::GetStory(500040101), StoryManager::GetStory(500020101)};
  stories.ShowAdded({});
  Settle();
  EXPECT_EQ(Front(), "CommonStoryChapterUnlock");
  Picture("unlocked");
  Tap("lst_DynamicList/btn_Button", 1); // by their ids
  Settle();
  EXPECT_EQ(On<StorySelectTop>().nowPageStatus(), StorySelectTop::SelectStatus::Scenario);
  Picture("led");
}

// Somebody who has only seen the prologue.
struct FirstBookTest : PageTest {
  FirstBookTest() : PageTest(Player::New) { HaveBeenHome(); }
};

TEST_F(FirstBookTest, EachStoryLeadsToTheNextAndTheLastToAnotherBook) {
  auto& page = Open<StorySelectTop>();
  Picture("first_book");
  Tap("btn_Base");
  Picture("first_story");
  Tap("lst_StoryList/btn_Button"); // the next one, which says what opens it
  EXPECT_FALSE(AdventureTop::IsPlaying());
  Tap("lst_StoryList/btn_Button", 1);
  // Stories 1 and 2 end in an offer, and accepting it starts the next one, which the assertion at
  // the top of the loop checks. The third ends in the popup of a new book, so the loop is left
  // before an offer is expected.
  for (int story = 1;; story++) {
    ASSERT_TRUE(AdventureTop::IsPlaying());
    AdventureTop::Skip();
    WaitUntil([this] { return Front() == "SystemItemGet"; });
    if (story == 1) Picture("reward");
    Tap("btn_Button1");
    if (story == 1) Picture("next");
    if (story == 3) break;
    ASSERT_EQ(Front(), "SystemYesNo") << "it is offered";
    Tap("btn_Button1");
  }
  ASSERT_EQ(Front(), "CommonStoryChapterUnlock");
  Picture("new_book");
  GoBack();
  EXPECT_EQ(page.nowPageStatus(), StorySelectTop::SelectStatus::Chapter);
  Picture("second_book");
  Tap("lst_ChapterList/go_SummaryBtn"); // of the book beside the middle
  EXPECT_EQ(On<StorySummaryDialogue>().txt_Title->GetText(), "坂道の日記");
  GoBack();
  Tap("btn_Base", 1);
  EXPECT_EQ(page.nowPageStatus(), StorySelectTop::SelectStatus::Scenario);
}

} // namespace
