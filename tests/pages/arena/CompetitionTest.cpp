#include <gmock/gmock.h>

#include "battle/result/InGameBattleResultTop.h"
#include "game/arena/CompetitionManager.h"
#include "pages/arena/CompetitionQuestInfoDialog.h"
#include "pages/arena/CompetitionTop.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct CompetitionTest : BattlePageTest {
  CompetitionTest() { HaveBeenHome(); }

  // From the cards among the quests: the training stands first.
  void OpenCompetition(size_t card) {
    CompetitionManager::ChangeToList();
    Settle();
    Tap("lst_CompetionList/btn_Button", card);
    ASSERT_EQ(Front(), "CompetitionTop");
  }
  void Decide() {
    On<CompetitionQuestInfoDialog>().PostEvent("ConditionDecision");
    Settle();
  }
  static int32_t Best() { return CompetitionManager::instance()->competitionInfos.front().high_score; }
};

TEST_F(CompetitionTest, WhoSetsHimselfConditionsWinsMorePoints) {
  OpenCompetition(0);
  Picture("training");
  EXPECT_EQ(Best(), 0);
  const int32_t first = CompetitionManager::instance()->competitionInfos.front().competitionid;
  Tap("go_SelectCondButton");
  ASSERT_EQ(Front(), "CompetitionQuestInfoDialog");
  Tap("condButtons", 0);
  Picture("conditions");
  Refuse("SaveTrainingCompetitionConditionSetting");
  Decide();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Requests();
  Decide();
  ASSERT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(Requests(), "SaveTrainingCompetitionConditionSetting");
  Picture("team");

  Tap("btn_StartAuction");
  WaitUntil([] { return Actor() != nullptr; });
  Picture("battle");
  FightToTheEnd();
  Reach("InGameBattleResult");
  const auto& result = On<InGameBattleResultTop>();
  WaitUntil([&result] { return result.go_Button->IsActive(); });
  Settle();
  Picture("result");
  const auto end = CompetitionManager::instance()->GetEndBattleCompetitionInfo();
  ASSERT_TRUE(end);
  EXPECT_GT(end->score, end->detail.at(0).base_point);
  On<InGameBattleResultTop>().PostEvent("Next");
  Reach("CompetitionTop");
  EXPECT_NE(CompetitionManager::instance()->competitionInfos.front().competitionid, first) << "the next one waits";
  EXPECT_EQ(CompetitionManager::instance()->GetEventCompetitionInfo(first)->high_score, end->high_score);
}

TEST_F(CompetitionTest, TheWayBackFromTheTeamLeadsOverTheConditions) {
  OpenCompetition(1);
  Picture("event");
  Tap("go_SelectCondButton");
  Tap("condButtons", 1);
  const auto& manager = *CompetitionManager::instance();
  Decide();
  ASSERT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(manager.GetSelectConditionList(manager.selectCompetitionid).size(), 1u);
  GoBack();
  EXPECT_EQ(Front(), "CompetitionQuestInfoDialog");
  GoBack();
  EXPECT_EQ(Front(), "CompetitionTop");
  GoBack();
  EXPECT_EQ(Front(), "QuestSelectTop");
}

TEST_F(CompetitionTest, WhoGivesUpComesBackToIt) {
  OpenCompetition(0);
  Tap("go_SelectCondButton");
  Decide();
  Tap("btn_StartAuction");
  WaitUntil([] { return Actor() != nullptr; });
  GoBack();
  ASSERT_EQ(Front(), "InGameYesNo");
  Tap("btn_Button1");
  Reach("InGameDefeatTipsScreen");
  Tap("btn_Next");
  Reach("CompetitionTop");
  EXPECT_EQ(Best(), 0);
}

} // namespace
