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
  Tap("btn_StaminaUseButton");
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("DeckQuestTop"));
  for (int i = 0; i < 3 && Front() == "SystemMessage"; i++) Tap("btn_Button1"); // the first time, news of teams
  EXPECT_EQ(Front(), "DeckQuestTop");
}

TEST_F(QuestSelectTopTest, TabsShowWhatTheySay) {
  auto& page = OpenQuests();
  for (const auto& [tab, category] : {std::pair{1, QuestCategory::Grow}, std::pair{6, QuestCategory::Tower}}) {
    Tap("swt_TabQuestSelect/quests_category", size_t(tab));
    EXPECT_EQ(page.nowQuestCategory(), category);
    Picture("tab" + std::to_string(tab));
  }
}

} // namespace
