/*
 * Plays the arena for one team and the one for three teams as a player would: choosing an
 * opponent, fighting, seeing results and replays, and living through a change of season.
 * OpenTrinity starts from the page that OpenArena reaches, so the two are called in that order.
 * The tests compare the page in front with the state in ArenaManager and UserManager and with the
 * requests sent. Requests() is often called just to empty its record, so that the next call tells
 * what was sent since. Refuse() is set before the step whose request is to fail.
 */
#include <gmock/gmock.h>

#include "battle/result/InGameBattleResultTop.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/device/ManualClock.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "pages/arena/ArenaBattleResults.h"
#include "pages/arena/ArenaHistory.h"
#include "pages/arena/ArenaNotices.h"
#include "pages/arena/ArenaRanking.h"
#include "pages/arena/ArenaTop.h"
#include "pages/arena/ArenaTrinityTop.h"
#include "pages/decks/DeckQuestTop.h"
#include "pages/home/HomeTop.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

namespace {

// The arenas as a player goes through them, over the quests.
struct ArenaTest : BattlePageTest {
  ArenaTest() { HaveBeenHome(); }

  // Enters by way of the quests, which is why going back from the arena can end at home. It also
  // stops at a SystemMessage, so a test can meet a refused request. OpenArena is for those who
  // need the arena itself.
  void GoToArena() {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = "ToArena";
    PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    WaitUntil([this] { return Front().starts_with("Arena") || Front() == "SystemMessage"; });
  }
  void OpenArena() {
    GoToArena();
    Reach("ArenaTop");
  }
  void OpenTrinity() {
    TapFor("ToTrinity");
    ASSERT_EQ(Front(), "ArenaTrinityTop");
  }
  // A lower number is a better place.
  static int32_t Place() { return ArenaManager::userArenaInfo()->arena_last_rank; }
  // Won or lost, it leads back to where it was asked for.
  void SeeReplay(const std::string& from) {
    constexpr const char *won = "InGameBattleResult", *lost = "InGameDefeatTipsScreen";
    WaitUntil([this] { return Front() == won || Front() == lost; });
    Settle();
    if (Front() == lost) {
      Tap("btn_Next");
    } else {
      // The result page is in front before its button is, so the button has to be waited for.
      WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
      TapFor("Next");
    }
    Reach(from);
  }
  // Starts from either arena's top page and ends there again. The game is the index of the battle
  // within the detail page: 0 for a single battle, up to 2 where three teams fought.
  void SeeReplayOfTheLast(const std::string& detail, size_t game) {
    const std::string arena = Front();
    TapFor("ToHistory");
    ASSERT_EQ(Front(), "ArenaHistory");
    Picture("history_" + arena);
    Tap("lst_List/btn_Button");
    ASSERT_EQ(Front(), detail);
    Picture(detail);
    Tap("btn_ReplayButton", game);
    SeeReplay(detail);
    GoBack();
    EXPECT_EQ(Front(), "ArenaHistory");
    GoBack();
    EXPECT_EQ(Front(), arena);
  }
  void Choose(size_t opponent = 0) {
    Tap("lst_OpponentList/btn_Button", opponent);
    Dismiss("SystemYesNo"); // one who stands behind them, a play that has its price
  }
  // From the teams to the arena again.
  void FightWithThreeTeams() {
    ASSERT_EQ(Front(), "DeckBuildTop");
    Tap("btn_Fight");
    // Agrees to the confirmation that the fight button has opened.
    Tap("btn_Button1");
    Reach("ArenaTrinityBattleResult");
    GoBack();
    CloseDialogs("ArenaTrinityTop");
  }
  // Whatever the battle has brought is told in dialogs.
  void CloseDialogs(const std::string& page) {
    Settle();
    BackTo(page);
    // The page may be in front while the system still blocks, and the taps that follow need it
    // free.
    WaitUntil([] { return !UISystemManager::instance()->isSystemBlocking(); });
    Settle();
  }
};

TEST_F(ArenaTest, ABattleFromTheChoiceOfAnOpponentToItsReplay) {
  OpenArena();
  Picture("arena");
  const int32_t before = Place();
  // A refused lock must leave the player in the arena, with the same opponent still there to be
  // tapped again.
  Refuse("LockArenaTargetUser");
  Tap("lst_OpponentList/btn_Button");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  Tap("lst_OpponentList/btn_Button");
  ASSERT_EQ(Front(), "DeckQuestTop");
  // This time the battle itself is over and the question for its result fails. After the message
  // the result must still arrive.
  Refuse("BackstageCheckResultActionsvRoom");
  Tap("go_BtnGrpArena");
  Reach("SystemMessage");
  Tap("btn_Button1");
  Reach("ArenaBattleResult"); // it is asked for again
  Picture("result");
  const bool isWon = On<ArenaBattleResult>().go_Results1[0]->IsActive();
  // Holds in both directions: a win must lower the number of the place, a defeat must not.
  EXPECT_EQ(Place() < before, isWon);
  EXPECT_FALSE(ArenaManager::instance()->isCanBattle()) << "the team rests";

  Tap("btn_Replay");
  SeeReplay("ArenaBattleResult");
  GoBack();
  CloseDialogs("ArenaTop");
  Picture("afterwards");
  SeeReplayOfTheLast("ArenaHistoryDetail", 0);
  // Counted in minutes: 5 * 60 passes 300 minutes, while 9 * 60 * 60 below gives the zone offset
  // as 32400 seconds.
  constexpr int32_t hour = 60;
  PassMinutes(5 * hour);
  dynamic_cast<engine::ManualClock&>(engine::Clock::Current()).zoneOffset = 9 * hour * 60;
  TapFor("ToHistory");
  // The battle just fought stands first in the list. Its age must read five hours although the
  // device's zone was moved by nine.
  const auto* battle = On<ArenaHistory>().lst_List->GetItemList().front()->As<ArenaHistoryListItem>();
  EXPECT_EQ(battle->txt_Date->GetText(), "5時間前") << "wherever the device is";
  GoBack();
  GoBack();
  Dismiss("CommonCoopStaminaGet", "btn_Later"); // it has grown meanwhile
  EXPECT_EQ(Front(), "HomeTop") << "the quests have only led here";
}

TEST_F(ArenaTest, ABattleOutlivesTheClientAndARefusedEnd) {
  OpenArena();
  Tap("lst_OpponentList/btn_Button");
  On<DeckQuestTop>().PostEvent("StartArenaAttack"); // it may be over before all is at rest
  // The client must go down while a battle is marked as running, or there would be nothing left to
  // end after the restart.
  WaitUntil(&ArenaManager::isPlay);
  Restart();
  HaveBeenHome();
  // The end is refused twice, first on entering and then on choosing an opponent. Each time the
  // player lands in the arena and the battle stays pending. The third entry isn't refused and
  // brings the result.
  Refuse("EndBattleArena");
  GoToArena();
  Reach("SystemMessage");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "ArenaTop");
  Refuse("EndBattleArena");
  Tap("lst_OpponentList/btn_Button");
  ASSERT_EQ(Front(), "SystemMessage") << "it comes before the next one";
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "ArenaTop");
  GoBack();
  // Goes straight to the arena, without GoToArena, so the pending end must be taken up by the page
  // itself.
  PageManager::instance()->mainContext->Change("ArenaTop");
  Reach("ArenaBattleResult");
  GoBack();
  CloseDialogs("ArenaTop");
}

TEST_F(ArenaTest, ThreeTeamsFightThreeOthers) {
  OpenArena();
  OpenTrinity();
  Picture("trinity");
  const int64_t coins = UserManager::instance()->moneyArenaTrinity();
  Choose(2);
  ASSERT_EQ(Front(), "DeckBuildTop");
  TapFor("DeckLong", 0);
  ASSERT_EQ(Front(), "CharacterDetailTop_Quorin") << "the opponent waits meanwhile";
  GoBack();
  ASSERT_EQ(Front(), "DeckBuildTop");
  Tap("btn_Fight");
  ASSERT_EQ(Front(), "ArenaTrinityBattleStartConfirm");
  Picture("trinity_confirm");
  Tap("btn_Button1");
  Reach("ArenaTrinityBattleResult");
  Picture("trinity_result");
  EXPECT_GT(UserManager::instance()->moneyArenaTrinity(), coins) << "it is paid in its own coins";
  // The second of the three battles. The history below takes the third, so that more than the
  // first entry is tried.
  Tap("btn_ReplayButton", 1);
  SeeReplay("ArenaTrinityBattleResult");
  GoBack();
  CloseDialogs("ArenaTrinityTop");
  SeeReplayOfTheLast("ArenaTrinityHistoryDetail", 2);
  GoBack();
  EXPECT_EQ(Front(), "ArenaTop");
  // Leaving the arena of three teams must set the mode back, since both share one manager.
  EXPECT_EQ(ArenaManager::instance()->mode, ArenaType::Normal);
}

// By the side menu, from the team and from its cards.
TEST_F(ArenaTest, WhoChangesHisMindOnTheWayOutFightsOn) {
  // Tries two entries of the side menu, declines the question and expects the same page again. The
  // question is passed in because it differs: the team page asks about leaving the fight, the card
  // page about the unsaved team.
  const auto turnBack = [this](const char* question) {
    const std::string page = Front();
    for (const char* place : {"cmp_Mission/btn_Button", "cmp_Chara/btn_Button"}) {
      Tap("btn_View");
      Tap(place);
      ASSERT_EQ(Front(), question) << place;
      Tap("btn_Button2");
      ASSERT_EQ(Front(), page) << place;
    }
  };
  Open<HomeTop>(); // the menu comes with it
  OpenArena();
  Choose();
  turnBack("SystemYesNo");
  Tap("btn_Battle", 1);
  Tap("btn", 0); // takes the card out: who has changed nothing isn't asked
  turnBack("DeckSaveConfirmation");
  Tap("btn_OK");
  ASSERT_EQ(Front(), "DeckQuestTop");
  // The fight still starts after four declined attempts to leave, so declining hasn't given the
  // opponent up.
  Tap("go_BtnGrpArena");
  Reach("ArenaBattleResult");
}

// One lies upon the other, and they share what is known of the visit.
TEST_F(ArenaTest, EachArenaLeadsToItsOwnTeams) {
  OpenArena();
  OpenTrinity();
  GoBack();
  ASSERT_EQ(Front(), "ArenaTop");
  Choose();
  // Having visited the other arena must not carry over: one team leads to DeckQuestTop, three
  // teams to DeckBuildTop.
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("go_BtnGrpArena");
  Reach("ArenaBattleResult");
  GoBack();
  CloseDialogs("ArenaTop");
  GoBack();
  ASSERT_EQ(Front(), "HomeTop");
  // Empties the record, so the request expected below can't be one from the first visit.
  Requests();
  OpenArena();
  EXPECT_THAT(Requests(), testing::HasSubstr("GetArenaTargetUserList")) << "it is visited anew";
  OpenTrinity();
  Choose();
  FightWithThreeTeams();
}

TEST_F(ArenaTest, WhoBuysStaminaThereFindsTheSameOpponents) {
  OpenArena();
  const auto opponents = ArenaManager::instance()->targetUserListData;
  UserManager::instance()->GetLimitedPointInfo(LimitedPointType::Stamina, 0)->point = 0;
  // Enough time passes for a new search to be possible, so finding the same list shows that coming
  // back didn't start one.
  PassSeconds(3); // others could be looked for
  Tap("btn_Stamina");
  ASSERT_EQ(Front(), "MoneyShortcut");
  GoBack();
  ASSERT_EQ(Front(), "ArenaTop");
  EXPECT_EQ(ArenaManager::instance()->targetUserListData, opponents);
}

TEST_F(ArenaTest, WhoPaysForAPlayFightsWhomHeHasChosen) {
  OpenArena();
  OpenTrinity();
  for (const char* event : {"ToCoolTimeHeal", "ToPlayCountHeal"}) {
    TapFor(event);
    ASSERT_EQ(Front(), "SystemMessageBelt") << event << ": nothing has run out";
    // The belt message goes away without a tap, so it is enough to wait for the page.
    Reach("ArenaTrinityTop");
  }
  Choose(2);
  FightWithThreeTeams();
  ASSERT_FALSE(ArenaManager::instance()->isCanBattle()) << "the teams rest";
  const auto plays = UserManager::instance()->GetLimitedPointInfo(LimitedPointType::ArenaTrinityPlay, 0);
  // Takes the plays away and remembers them in one step. They are put back below, because the same
  // button must then lead to the purchase instead of the question.
  const int32_t left = std::exchange(plays->point, 0);
  TapFor("ToCoolTimeHeal");
  ASSERT_EQ(Front(), "SystemYesNo") << "without a play the end of the rest is worth nothing";
  PassSeconds(3); // others could be looked for
  Requests();
  // The second button declines to go on without a play and looks for other opponents instead.
  Tap("btn_Button2");
  EXPECT_THAT(Requests(), testing::HasSubstr("TargetUserList")) << "others to fight are looked for";
  plays->point = left;
  TapFor("ToCoolTimeHeal");
  ASSERT_EQ(Front(), "MoneyShortcut");
  GoBack();
  ASSERT_EQ(Front(), "ArenaTrinityTop") << "nobody was chosen";
  // The same purchase page as before, but now with an opponent chosen. After paying, closing it
  // must lead on to the teams, which FightWithThreeTeams checks first.
  Choose(2);
  ASSERT_EQ(Front(), "MoneyShortcut");
  Tap("go_Buttons", 1);
  GoBack();
  FightWithThreeTeams();
}

// By the servers' clock: coins and attacks of some hours, then the summary, then the next season.
TEST_F(ArenaTest, WhoeverWasAwayHearsWhatHasHappened) {
  OpenArena();
  OpenTrinity();
  PassMinutes(5 * 60);
  Restart();
  HaveBeenHome();
  GoToArena();
  WaitUntil([] {
    const auto* top = PageManager::instance()->mainContext->FindPage<ArenaTop>();
    // The page may not exist yet while the change is under way, so the pointer is tested before
    // its member.
    return top && top->go_SkipNoticeBlocker->IsActive();
  });
  PassSeconds(1); // it moves in
  Picture("notice");
  Reach("ArenaDefendResult");
  EXPECT_THAT(On<ArenaDefendResult>().txt_Message->GetText(),
              testing::HasSubstr("いまは" + std::to_string(Place()) + "位"));
  Picture("defence");
  GoBack();
  ASSERT_EQ(Front(), "ArenaTop");
  // The other arena has a defence report of its own, even though the first was just read.
  TapFor("ToTrinity");
  Reach("ArenaDefendResult");
  Picture("trinity_defence");

  const auto passUntil = [this](int64_t time) {
    // The cast cuts off the fraction, so one minute is added to land past the moment: with 90.4
    // minutes left, 91 pass.
    const double left = (UnixTime::FromUnixTime(time) - SvTime::NowUniversal()).TotalMinutes();
    PassMinutes(int32_t(left) + 1);
    Restart(); // a new day leads home
    HaveBeenHome();
    // Doesn't insist on ArenaTop, because a report or the season's result may come up first.
    GoToArena();
  };
  // A copy, as its end is still needed after the client has restarted and the manager may hold
  // other dates.
  const cache::ScheduleSimple summary = ArenaManager::instance()->arenaSummarySchedule;
  passUntil(summary.start_time);
  CloseDialogs("ArenaTop");
  EXPECT_TRUE(ArenaManager::instance()->isSummary());
  Picture("summary");
  OpenTrinity();
  Picture("trinity_summary");
  passUntil(summary.end_time);
  Reach("ArenaSeasonResult");
  Picture("season");
  Tap("btn_Next");
  // The same page comes twice in a row, first for the season that ended and then for the new one,
  // so its name alone can't tell them apart.
  EXPECT_EQ(Front(), "ArenaSeasonResult") << "now the next one";
  Picture("next_season");
  Tap("btn_Next");
  CloseDialogs("ArenaTop");
  EXPECT_FALSE(ArenaManager::instance()->isSummary());
}

TEST_F(ArenaTest, ItsLists) {
  OpenArena();
  for (const auto& [event, page] :
       {std::pair("ToRanking", "ArenaRanking"), std::pair("ToRankingReward", "ArenaRankingReward"),
        std::pair("ToHistory", "ArenaHistory"), std::pair("ToStageInfo", "ArenaStageInfo")}) {
    TapFor(event);
    EXPECT_EQ(Front(), page);
    Picture(event);
    GoBack();
    ASSERT_EQ(Front(), "ArenaTop") << event;
  }
  // A refused list shows a passing message and leaves the arena open. The next tap must ask again
  // and get entries, so the failure isn't remembered.
  Refuse("GetArenaTopRanking");
  TapFor("ToRanking");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  Reach("ArenaTop");
  TapFor("ToRanking");
  EXPECT_FALSE(On<ArenaRanking>().lst_PlayerList->GetItemList().empty());
  GoBack();

  // A season may end while they look for others to fight.
  ArenaManager::instance()->arenaGroupRewardData = std::make_shared<ArenaManager::ArenaGroupRewardData>();
  // The reward data set above stands for a season that has just ended. The first search shows its
  // result, the second stays in the arena.
  TapFor("Matching");
  ASSERT_EQ(Front(), "ArenaSeasonResult");
  Tap("btn_Next");
  ASSERT_EQ(Front(), "ArenaTop");
  TapFor("Matching");
  EXPECT_EQ(Front(), "ArenaTop") << "it is told once";
}

TEST_F(ArenaTest, WhoWasLedHomeFromAReplayBeginsAnew) {
  OpenArena();
  // Sets the way back as a replay asked for from the history would. Going home must drop it, or
  // the next visit would count as a return and send no request for opponents.
  ArenaManager::instance()->backTo = ArenaManager::BackTo::HistoryDetail; // where it was asked for
  Open<HomeTop>();
  Requests();
  OpenArena();
  EXPECT_THAT(Requests(), testing::HasSubstr("GetArenaTargetUserList"));
}

TEST_F(ArenaTest, TheOpponentWaitsForWhoComesBackAndForNobodyElse) {
  // Reads and empties the record, so a call answers for the time since the last one. The name is
  // cut short to match the release in either arena.
  const auto isFree = [this] { return Requests().find("UnLockArena") != std::string::npos; };
  OpenArena();
  Choose();
  Requests();
  // A change of date forces the way home, so the player gets a message instead of the question
  // whether to leave, and the opponent is released.
  GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::DateChange);
  Reach("SystemEditButtonMessage");
  Tap("btn_Button2");
  Settle();
  EXPECT_NE(Front(), "SystemYesNo") << "there is no choice";
  EXPECT_TRUE(isFree());

  HaveBeenHome();
  OpenArena();
  OpenTrinity();
  Choose(2);
  PageManager::instance()->mainContext->PostEvent("DeckLong", 0);
  Settle();
  ASSERT_EQ(Front(), "CharacterDetailTop_Quorin");
  // Looking at a card is a detour from which the player returns, so the opponent stays reserved.
  // Going home from there must release him.
  EXPECT_FALSE(isFree());
  Open<HomeTop>();
  EXPECT_TRUE(isFree());

  OpenArena();
  OpenTrinity();
  Choose(2);
  ASSERT_EQ(Front(), "DeckBuildTop");
  Requests();
  PageManager::instance()->mainContext->Change("ArenaTop"); // as missions do
  Settle();
  EXPECT_THAT(Requests(), testing::HasSubstr("UnLockArenaTrinityTargetUser"));
}

} // namespace
