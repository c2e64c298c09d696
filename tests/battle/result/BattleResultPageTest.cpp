/*
 * Fights whole battles on their page and checks what the result shows and where its buttons lead.
 * Each test starts a story by its id, lets FightToTheEnd play it and then walks through the pages
 * by taps. The outcome isn't forced: the fixtures differ in the player they start with, and that
 * decides between losing and winning.
 */
#include "app/start/Visitor.h"
#include "battle/result/InGameBattleResult01.h"
#include "battle/result/InGameBattleResultTowerQuest.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/HomeTop.h"
#include "records/methods/EventGachas.h"
#include "records/player/Events.h"
#include "sound/SoundManagerEx.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextEx.h"

namespace {

// Cards of the first level against the enemies of an event.
struct LostBattleTest : BattlePageTest {
  LostBattleTest() : BattlePageTest(Player::New) {
    // Asks for event 1 before any battle starts; the last test looks up the same id in
    // event_top_cache.
    SocialsvProtoGen::Send(proto::GetEventStoryTopSendData{.event_topid = 1}, {});
    Settle();
  }

  // Up to the result, which can be left.
  const InGameBattleResultTop& LoseToTheEventsBoss() {
    StartStory(400010301);
    FightToTheEnd();
    Reach("InGameBattleResult");
    const auto& result = On<InGameBattleResultTop>();
    // Reaching the page isn't enough, as its buttons appear later and the tests tap them next.
    WaitUntil([&result] { return result.go_Button->IsActive(); });
    Settle();
    return result;
  }
};

// Fights in the same way as the fixture above, but with the usual player of the page tests.
struct WonBattleTest : BattlePageTest {};

} // namespace

TEST_F(LostBattleTest, LeadsToAdviceAndBack) {
  StartStory(400010201);
  FightToTheEnd();
  Reach("InGameDefeatTipsScreen");
  Picture("lost");
  Tap("btn_Next");
  Reach("QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
  const PageHistory& history = PageManager::instance()->mainContext->history;
  // The last entry is the page in front, so count() - 2 is the one that a step back leads to.
  EXPECT_EQ(history.Get(history.count() - 2), "HomeTop") << "a step back doesn't lead into the battle that is over";
}

TEST_F(LostBattleTest, ThereIsMusicWhereCardsGrow) {
  HaveBeenHome();
  Open<HomeTop>();
  StartStory(400010201);
  FightToTheEnd();
  Reach("InGameDefeatTipsScreen");
  Tap("btn_Grow");
  EXPECT_EQ(Front(), "CharacterGrowUpList_Quorin");
  EXPECT_GT(SoundManagerEx::instance()->GetBGMID(), 0) << "a battle ends in silence";
}

TEST_F(LostBattleTest, TellsHowMuchOfAnEventsBossIsLeft) {
  const auto& result = LoseToTheEventsBoss();
  Picture("lost_boss");
  EXPECT_TRUE(result.cmp_EventBossLose->Object().IsActive());
  // A lost event boss offers no second fight from here, only the way on.
  EXPECT_TRUE(Visitor::PlacesOf("btn_RematchButton").empty());
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
}

TEST_F(WonBattleTest, TellsInHowManyTurnsAFloorWasWon) {
  StartStory(1000010101);
  FightToTheEnd();
  SeeResult();
  Picture("tower");
  EXPECT_TRUE(On<InGameBattleResultTop>().cmp_TowerQuest->Object().IsActive());
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
}

TEST_F(WonBattleTest, AStageWithoutGoalsSaysSo) {
  StartStory(321010001);
  FightToTheEnd();
  SeeResult();
  const auto& goals = *On<InGameBattleResultTop>().cmp_Sub01->go_ClearList;
  // Children count from zero, so this is the second row; it carries the words in place of a goal.
  const auto* middle = goals.Child(1).Get<InGameBattleResultSubGoal>();
  EXPECT_TRUE(middle->Object().IsActiveSelf());
  EXPECT_EQ(middle->txt_Condition->GetText(), Words("ingame_result", 4));
}

TEST_F(LostBattleTest, TheEndOfItsEventLeadsToTheEventsPageAndNotBackIntoTheBattle) {
  LoseToTheEventsBoss();
  // Changed only after the fight, so that the event still runs during the battle and is over when
  // the button is tapped.
  DiffResultDataManagerGen::Current().event_top_cache().Find(1)->main_schedule.end_time = UnixTime::Now() - 1;
  Tap("btn_NextButton");
  Dismiss("SystemMessage");
  Reach("QuestSelectTop");
  const PageHistory& history = PageManager::instance()->mainContext->history;
  EXPECT_EQ(history.Get(history.count() - 2), "HomeTop");
}
