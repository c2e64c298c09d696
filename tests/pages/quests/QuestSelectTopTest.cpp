#include <random>

#include "game/story/StoryManager.h"
#include "pages/quests/QuestBattleInfo.h"
#include "pages/quests/QuestSelectTop.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

struct QuestSelectTopTest : PageTest {
  QuestSelectTop& OpenQuests(const std::string& event = "ToMainStory") {
    return Open<QuestSelectTop>([event] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = event;
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
  }
};

TEST_F(QuestSelectTopTest, FromAChapterOverAStageToTheTeam) {
  auto& page = OpenQuests();
  Picture("chapters");
  const int newest = page.lst_QuestChapterScrollList->focusIndex;
  Tap("btn_Group", size_t(newest));
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Quest);
  Picture("stages");
  Tap("lst_QuestList/btn_Button");
  EXPECT_EQ(Front(), "StoryDetail");
  Picture("detail");
  Tap("btn_TicketUseButton");
  EXPECT_EQ(Front(), "SystemMessageBelt") << "without all stars nobody skips";
  WaitUntil([this] { return Front() == "StoryDetail"; });
  Settle();
  Tap("btn_StaminaUseButton");
  EXPECT_EQ(Front(), "DeckQuestTop");
}

TEST_F(QuestSelectTopTest, FromTheStagesTheWayBackLeadsOverTheChapters) {
  auto& page = OpenQuests();
  Tap("btn_Group", size_t(page.lst_QuestChapterScrollList->focusIndex));
  GoBack();
  EXPECT_EQ(page.nowSelectStatus(), QuestSelectTop::SelectStatus::Chapter);
  GoBack();
  EXPECT_NE(Front(), "QuestSelectTop");
}

TEST_F(QuestSelectTopTest, TabsShowWhatTheySay) {
  auto& page = OpenQuests();
  for (const auto& [tab, category] : {std::pair{1, QuestCategory::Grow}, std::pair{6, QuestCategory::Tower}}) {
    Tap("swt_TabQuestSelect/quests_category", size_t(tab));
    EXPECT_EQ(page.nowQuestCategory(), category);
    Picture("tab" + std::to_string(tab));
  }
}

TEST_F(QuestSelectTopTest, TheArenaHasADoorHere) {
  OpenQuests();
  Tap("swt_TabQuestSelect/quests_category", 4);
  EXPECT_EQ(Front(), "ArenaTop");
  Picture("arena");
}

// Whatever the player does before a tab has opened: the last one that he asked for is shown, and nothing else.
TEST_F(QuestSelectTopTest, AHundredTabsInAHurry) {
  auto& page = OpenQuests();
  const std::pair<std::string_view, QuestCategory> tabs[] = {
      {"ToMainStory", QuestCategory::MainQuest}, {"ToGrow", QuestCategory::Grow},   {"ToCoop", QuestCategory::Coop},
      {"ToAuction", QuestCategory::Auction},     {"ToEvent", QuestCategory::Event}, {"ToTower", QuestCategory::Tower}};
  std::minstd_rand random(29);
  for (int i = 0; i < 100; i++) {
    const auto& [event, category] = tabs[random() % std::size(tabs)];
    page.PostEvent(event);
    int frames = int(random() % 16);
    WaitUntil([&] { return frames-- == 0; });
    if (i % 20 != 19) continue;
    Settle();
    EXPECT_EQ(page.nowQuestCategory(), category) << event;
    const bool hasCards = category != QuestCategory::Coop && category != QuestCategory::Auction;
    EXPECT_EQ(page.go_SelectChapterTop->IsActive() && page.lst_QuestChapterScrollList->ItemCount() > 0, hasCards)
        << event;
  }
}

} // namespace
