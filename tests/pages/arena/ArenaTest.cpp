#include "battle/result/InGameBattleResultTop.h"
#include "game/arena/ArenaManager.h"
#include "pages/arena/ArenaTop.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/player/Battles.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

namespace {

// The arenas as a player goes through them, over the quests.
struct ArenaTest : BattlePageTest {
  ArenaTest() { HaveBeenHome(); }

  void OpenArena() {
    Open<QuestSelectTop>([] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = "ToArena";
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
    ASSERT_EQ(Front(), "ArenaTop");
  }
  static int32_t Place() { return ArenaManager::userArenaInfo()->arena_last_rank; }
  // Whatever the battle has brought is told in dialogs.
  void CloseDialogs(const std::string& page) {
    for (int i = 0; i < 8 && Front() != page; i++) GoBack();
    ASSERT_EQ(Front(), page);
    WaitUntil([] { return !UISystemManager::instance()->isSystemBlocking(); });
    Settle();
  }
};

TEST_F(ArenaTest, ABattleFromTheChoiceOfAnOpponentToItsReplay) {
  OpenArena();
  Picture("arena");
  const int32_t before = Place();
  Refuse("LockArenaTargetUser");
  Tap("lst_OpponentList/btn_Button");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("lst_OpponentList/btn_Button");
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("go_BtnGrpArena");
  Reach("ArenaBattleResult");
  Picture("result");
  EXPECT_LT(Place(), before);

  Tap("btn_Replay");
  Reach("InGameBattleResult");
  WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
  On<InGameBattleResultTop>().PostEvent("Next");
  Reach("ArenaBattleResult");
  GoBack();
  CloseDialogs("ArenaTop");
  Picture("afterwards");
  EXPECT_FALSE(ArenaManager::instance()->isCanBattle()) << "the team rests";
  GoBack();
  EXPECT_EQ(Front(), "QuestSelectTop");
  EXPECT_EQ(On<QuestSelectTop>().nowQuestCategory(), QuestCategory::MainQuest);
}

TEST_F(ArenaTest, ThreeTeamsFightThreeOthers) {
  OpenArena();
  On<ArenaTop>().PostEvent("ToTrinity");
  Settle();
  ASSERT_EQ(Front(), "ArenaTrinityTop");
  Picture("trinity");
  Tap("lst_OpponentList/btn_Button", 2);
  if (Front() == "SystemYesNo") Tap("btn_Button1");
  ASSERT_EQ(Front(), "DeckBuildTop");
  Tap("btn_Fight");
  ASSERT_EQ(Front(), "ArenaTrinityBattleStartConfirm");
  Picture("trinity_confirm");
  Tap("btn_Button1");
  Reach("ArenaTrinityBattleResult");
  Picture("trinity_result");
  GoBack();
  CloseDialogs("ArenaTrinityTop");
  GoBack();
  EXPECT_EQ(Front(), "ArenaTop");
  EXPECT_EQ(ArenaManager::instance()->mode, ArenaType::Normal);
}

TEST_F(ArenaTest, ItsListsAndTheEndOfASeason) {
  OpenArena();
  for (const char* event : {"ToRanking", "ToRankingReward", "ToHistory", "ToStageInfo"}) {
    On<ArenaTop>().PostEvent(event);
    Settle();
    EXPECT_NE(Front(), "ArenaTop") << event;
    Picture(event);
    GoBack();
    ASSERT_EQ(Front(), "ArenaTop") << event;
  }
  Refuse("GetArenaTopRanking");
  On<ArenaTop>().PostEvent("ToRanking");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");

  ArenaManager& arena = *ArenaManager::instance();
  arena.arenaGroupRewardData = std::make_shared<ArenaManager::ArenaGroupRewardData>(
      ArenaManager::ArenaGroupRewardData{"2", 187, 214, "3"});
  On<ArenaTop>().PostEvent("ToSeasonResult");
  Settle();
  ASSERT_EQ(Front(), "ArenaSeasonResult");
  Picture("season");
  Tap("btn_Next");
  EXPECT_EQ(Front(), "ArenaSeasonResult") << "now the next one";
  Picture("next_season");
  Tap("btn_Next");
  EXPECT_EQ(Front(), "ArenaTop");
  EXPECT_FALSE(arena.arenaGroupRewardData);
}

} // namespace
