/*
 * Takes a player through competitions, where conditions chosen before a battle raise its score.
 * The path runs from the list of cards to CompetitionTop, the dialog of conditions, the team, the
 * battle and back. CompetitionManager holds the chosen competition and its conditions through all
 * these pages, and the tests read it beside the page in front. OpenCompetition must come first, as
 * the other steps start from the page it opens.
 */
#include <gmock/gmock.h>

#include "app/debug/Inspector.h"
#include "battle/result/InGameBattleResultAuction.h"
#include "battle/result/InGameBattleResultTop.h"
#include "game/arena/CompetitionManager.h"
#include "pages/arena/CompetitionQuestInfoDialog.h"
#include "pages/arena/CompetitionTop.h"
#include "pages/arena/CompetitionTopBossElementsInfo.h"
#include "pages/missions/MissionTop.h"
#include "records/player/Events.h"
#include "records/player/User.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"
#include "ui/text/ZunUIUtility.h"

namespace {

struct CompetitionTest : BattlePageTest {
  CompetitionTest() { HaveBeenHome(); }

  // From the cards among the quests: the training stands first.
  void OpenCompetition(size_t card) {
    // Card 0 is the training and 1 the event. The choice decides which kind of competition the
    // manager holds afterwards.
    CompetitionManager::ChangeToList();
    Settle();
    Tap("lst_CompetionList/btn_Button", card);
    ASSERT_EQ(Front(), "CompetitionTop");
  }
  void Decide() { TapFor("ConditionDecision"); }
  // Reads the entry that stands first. After a win another competition stands there, so a test
  // that wants the score just earned has to keep the id and ask by it.
  static int32_t Best() { return CompetitionManager::instance()->competitionInfos.front().high_score; }
};

TEST_F(CompetitionTest, WhoSetsHimselfConditionsWinsMorePointsAndTheFirstReward) {
  OpenCompetition(1);
  Picture("event");
  EXPECT_EQ(Best(), 0);
  const int32_t first = CompetitionManager::instance()->competitionInfos.front().competitionid;
  Tap("go_SelectCondButton");
  ASSERT_EQ(Front(), "CompetitionQuestInfoDialog");
  Tap("condButtons", 0);
  Picture("conditions");
  TapFor("ToChangeTab", 0);
  Picture("offers");
  // The refused save must keep the dialog and its choice, as the second attempt chooses nothing
  // again.
  Refuse("SaveCompetitionConditionSetting");
  Decide();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Requests();
  Decide();
  ASSERT_EQ(Front(), "DeckQuestTop");
  // Compares the whole record, so the step to the team must send this one request and no other.
  EXPECT_EQ(Requests(), "SaveCompetitionConditionSetting");
  Picture("team");
  EXPECT_EQ(Visitor::PlacesOf("go_CharaBonus").size(), 1u) << "some cards cost less";
  Tap("go_BtnCompetitionInfo");
  Picture("effects");
  GoBack();
  ASSERT_EQ(Front(), "DeckQuestTop") << "only what lay above it has closed";

  Tap("btn_StartAuction");
  // The battle can be played once there is an actor, which is later than the tap that starts it.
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
  // The condition chosen above must add to the base points; without one the score wouldn't have to
  // be higher.
  EXPECT_GT(end->score, end->detail.at(0).base_point);
  TapFor("Next");
  Reach("SystemItemsGet");
  Picture("first_reward");
  GoBack();
  ASSERT_EQ(Front(), "CompetitionTop");
  EXPECT_NE(CompetitionManager::instance()->competitionInfos.front().competitionid, first) << "the next one waits";
  EXPECT_EQ(CompetitionManager::instance()->GetEventCompetitionInfo(first)->high_score, end->high_score);
  // The reference stays in use after the arrow is tapped: the same item then shows the next
  // opponent.
  const auto& boss = *On<CompetitionTop>().cmp_CompetitionTopBossElementsInfo->drawBossListItem;
  EXPECT_TRUE(boss.go_Received->IsActive()) << "the page still shows who was fought";
  Picture("received");
  Tap("go_ArrowR");
  EXPECT_TRUE(boss.go_FirstChallenge->IsActive());
  EXPECT_NE(CompetitionManager::instance()->selectCompetitionid, first);
}

// The list of cards that earn more lies above the page and closes as one of them is looked at.
TEST_F(CompetitionTest, TheWayBackFromACardLeadsPastTheListOfBonuses) {
  OpenCompetition(1);
  Tap("go_CharaBonus");
  ASSERT_EQ(Front(), "CharacterBonusTop");
  TapFor("SelectLong", 0);
  ASSERT_EQ(Front(), "CharacterDetailTop_Quorin");
  Inspector().Look("");
  // Closing the detail must not bring the list back up, so its canvas has to be closed while the
  // card still covers it.
  EXPECT_FALSE(On<CompetitionTop>().hierarchyData->canvasItem.isOpen()) << "below the card";
  GoBack();
  EXPECT_EQ(Front(), "CompetitionTop");
}

TEST_F(CompetitionTest, TheWayBackFromTheTeamLeadsOverTheConditions) {
  OpenCompetition(1);
  Tap("go_SelectCondButton");
  Tap("condButtons", 1);
  const auto& manager = *CompetitionManager::instance();
  Decide();
  ASSERT_EQ(Front(), "DeckQuestTop");
  // The choice is one condition, and it has to be in the manager by the time the team is shown.
  EXPECT_EQ(manager.GetSelectConditionList(manager.selectCompetitionid).size(), 1u);
  GoBack();
  EXPECT_EQ(Front(), "CompetitionQuestInfoDialog");
  GoBack();
  EXPECT_EQ(Front(), "CompetitionTop");
  GoBack();
  ASSERT_EQ(Front(), "QuestSelectTop");

  // An event that comes back knows nothing of what was chosen, and hears it again.
  CompetitionManager& told = *CompetitionManager::instance();
  const int32_t id = manager.selectCompetitionid;
  // Right after saving, the choice and the stored settings agree. Once the settings are removed
  // from a copy and handed in again, the same choice counts as a change, so it would be saved
  // anew.
  EXPECT_FALSE(manager.IsChangeSelectCondition(id, manager.GetSelectConditionList(id)));
  auto infos = manager.competitionInfos;
  for (proto::CompetitionInfo& info : infos) info.detail.cond_settings.reset();
  told.TakeCompetitions(infos);
  EXPECT_TRUE(manager.IsChangeSelectCondition(id, manager.GetSelectConditionList(id)));

  // Another one begins with itself, and its result is its own.
  OpenCompetition(0);
  EXPECT_TRUE(manager.isTraining());
  Tap("go_SelectCondButton");
  // No condition is touched here, so one left over from the event would be carried into the
  // training.
  Decide();
  ASSERT_EQ(Front(), "DeckQuestTop");
  Requests();
  Tap("btn_StartAuction");
  // The kind of request shows that the training has replaced the event chosen before.
  EXPECT_THAT(Requests(), testing::StartsWith("StartBattleTrainingCompetition"));
  WaitUntil([] { return Actor() != nullptr; });
  FightToTheEnd();
  Reach("InGameBattleResult");
  WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
  const auto end = manager.GetEndBattleCompetitionInfo();
  ASSERT_TRUE(end);
  const auto& panel = *On<InGameBattleResultTop>().cmp_Sub03;
  // The panel must show the score of this battle, with its digits grouped.
  EXPECT_EQ(panel.txt_Score->GetText(), ZunUIUtility::Grouped(end->score));
}

TEST_F(CompetitionTest, ConditionsAreForTheOpponentWhoWasShownWhileTheStripGlides) {
  OpenCompetition(1);
  const int32_t shown = CompetitionManager::instance()->competitionInfos.front().competitionid;
  // Starts a glide to the second opponent, and the button is tapped before it has ended. The
  // conditions must belong to the first one, whose id was read beforehand.
  On<CompetitionTop>().cmp_CompetitionTopBossElementsInfo->lst_DynamicElements->FocusIndex(1, false);
  Tap("go_SelectCondButton");
  ASSERT_EQ(Front(), "CompetitionQuestInfoDialog");
  EXPECT_EQ(CompetitionManager::instance()->selectCompetitionid, shown);
}

TEST_F(CompetitionTest, WhoGivesUpComesBackToIt) {
  OpenCompetition(0);
  Tap("go_SelectCondButton");
  Decide();
  Tap("btn_StartAuction");
  WaitUntil([] { return Actor() != nullptr; });
  // Within a battle, going back asks whether to give up instead of leaving at once.
  GoBack();
  ASSERT_EQ(Front(), "InGameYesNo");
  Tap("btn_Button1");
  Reach("InGameDefeatTipsScreen");
  Tap("btn_Next");
  Reach("CompetitionTop");
  // A battle given up must leave no score behind.
  EXPECT_EQ(Best(), 0);
}

TEST_F(CompetitionTest, TheMissionsLeadBackOverTheConditionsButNotOnToThem) {
  OpenCompetition(0);
  Tap("go_SelectCondButton");
  TapFor("ToMission");
  ASSERT_EQ(Front(), "MissionTop_Quorin");
  GoBack();
  EXPECT_EQ(Front(), "CompetitionQuestInfoDialog");

  // A mission of an event leads to its competitions.
  TapFor("ToMission");
  CompetitionManager& manager = *CompetitionManager::instance();
  ASSERT_TRUE(manager.isTraining());
  // Switches from the training to the event while the missions are open. The opening event names
  // the page it comes from, as a mission that leads there would.
  manager.SetCheckContentType(ContentType::EventCompetition);
  const PageEvent::Var opening = PageEvent::Make();
  opening->page = Front();
  PageManager::instance()->mainContext->Change("CompetitionTop", opening.obj());
  Settle();
  EXPECT_EQ(Front(), "CompetitionTop");
  EXPECT_EQ(CompetitionManager::GetWorkerTypeByCompetitionid(manager.competitionInfos.at(0).competitionid),
            WorkerType::EventCompetition);
  Tap("go_SelectCondButton");
  TapFor("ToMission");
  const auto& missions = On<MissionTop>().missions();
  ASSERT_FALSE(missions.empty());
  // Drops the last four digits of the id and keeps the four before them: 200050003 gives 20005,
  // then 5, which must be the event's id.
  EXPECT_EQ(missions[0]->missionid / 10000 % 10000, manager.selectEventTopid) << "those of the event";
}

} // namespace
