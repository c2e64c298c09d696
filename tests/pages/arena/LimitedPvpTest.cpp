#include "battle/result/InGameBattleResultTop.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/quests/QuestUtility.h"
#include "pages/arena/LimitedPvpOpponent.h"
#include "pages/arena/LimitedPvpTop.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/data/PvpAndRaids.h"
#include "records/player/Events.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// The cup of limited PvP as a player goes through it.
struct LimitedPvpTest : BattlePageTest {
  static constexpr int32_t event = 5;

  LimitedPvpTest() {
    HaveBeenHome();
    GoTo(168 + 3); // the first battles of the next one
  }

  // So many hours after the cup has begun that runs now.
  void GoTo(double hours) {
    const auto top = QuestUtility::GetEventTopCacheInfoToTopID(event);
    ASSERT_TRUE(top);
    const double passed = (SvTime::NowUniversal() - UnixTime::FromUnixTime(top->schedule.start_time)).TotalHours();
    PassMinutes(int32_t((hours - passed) * 60));
    Restart(); // a new day leads home
    HaveBeenHome();
  }

  void GoToCup() {
    Open<QuestSelectTop>([] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = "ToEvent";
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
    for (int i = 0; i < 2 && Front() == "QuestSelectTop"; i++) { // the first touch brings its card to the middle
      On<QuestSelectTop>().PostEvent("ToEventLimitedPvp", event);
      Settle();
    }
  }
  // Through all that is told to whoever comes.
  void OpenCup() {
    GoToCup();
    HearAll();
  }
  void HearAll() {
    for (int i = 0; i < 8 && Front() != "LimitedPvpTop"; i++) {
      Picture("heard_" + Front());
      AdventureTop::IsPlaying() ? SkipStory() : GoBack();
      Settle();
    }
    if (Front() != "LimitedPvpTop") throw std::runtime_error("the cup isn't open, but " + Front());
  }
  static proto::EventLimitedPvpInfo& Info() { return *LimitedPvp().eventLimitedPvpInfo; }

  void ChooseRival(size_t place) {
    Tap("btn_Opponent");
    ASSERT_EQ(Front(), "LimitedPvpOpponent");
    Tap("btn_SelctUser", place);
    ASSERT_EQ(Front(), "DeckQuestTop");
  }
  // The server plays it, and the player sees how it ended.
  void Entrust() {
    Tap("btn_Entrust");
    ASSERT_EQ(Front(), "LimitedPvpBattleSelect");
    Tap("btn_Auto");
    Reach("LimitedPvpBattleResult");
  }
};

TEST_F(LimitedPvpTest, ABattleThatTheServerPlaysAndOneThatThePlayerFights) {
  OpenCup();
  Picture("cup");
  ASSERT_EQ(Info().users.size(), 4u);
  ChooseRival(0);
  Picture("team");
  Entrust();
  Picture("result");
  EXPECT_GT(Info().day_total_score, 0);
  GoBack();
  ASSERT_EQ(Front(), "LimitedPvpOpponent");
  Picture("opponents");
  EXPECT_EQ(Info().first_battle_userids.size(), 1u);

  Tap("btn_SelctUser", 1);
  ASSERT_EQ(Front(), "DeckQuestTop");
  Tap("btn_Challenge");
  ASSERT_EQ(Front(), "DeckLLimitedPvpBattleChallengeNumConfirm");
  Picture("confirm");
  Tap("btn_Manual");
  WaitUntil([] { return Actor() != nullptr; });
  FightToTheEnd();
  Reach("InGameBattleResult");
  WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
  Picture("fought");
  On<InGameBattleResultTop>().PostEvent("Next");
  Reach("LimitedPvpOpponent");
  EXPECT_EQ(Info().first_battle_userids.size(), 2u);
  GoBack();
  HearAll();
  EXPECT_EQ(Info().battle_num, 0);
}

// Nobody is locked out, whatever the server refuses, and whenever the client ends.
TEST_F(LimitedPvpTest, ABattleOutlivesRefusalsAndTheClient) {
  OpenCup();
  ChooseRival(0);
  Tap("btn_Entrust");
  for (const char* method : {"UpdateDeck", "StartEventLimitedPvpBattle", "BackstageActionsvRoom"}) {
    Refuse(method);
    Tap("btn_Auto");
    ASSERT_EQ(Front(), "SystemMessage") << method;
    Tap("btn_Button1");
    ASSERT_EQ(Front(), "LimitedPvpBattleSelect") << method;
  }
  Refuse("BackstageCheckResultActionsvRoom");
  Tap("btn_Auto");
  Reach("SystemMessage");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "LimitedPvpOpponent");
  Restart();
  HaveBeenHome();
  Refuse("GetEventLimitedPvpTop");
  GoToCup();
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "QuestSelectTop");
  GoToCup();
  Reach("LimitedPvpBattleResult");
  GoBack();
  EXPECT_GT(Info().day_total_score, 0);
}

TEST_F(LimitedPvpTest, DaysEndWithAResultAndTheCupWithTheLast) {
  OpenCup();
  ChooseRival(0);
  Entrust();
  GoTo(27);
  OpenCup();
  EXPECT_EQ(Info().day, 2);
  EXPECT_GT(Info().win_point, 0);
  ASSERT_TRUE(LimitedPvp().beforeResult());
  EXPECT_FALSE(LimitedPvp().beforeResult()->rewards.empty());
  Picture("second_day");

  GoTo(158.5);
  OpenCup();
  EXPECT_TRUE(On<LimitedPvpTop>().go_FinalRoundAfterBase->IsActive());
  Picture("summary");
  GoTo(160);
  OpenCup();
  Picture("final");
  Tap("go_FinalRoundResultButton");
  EXPECT_EQ(Front(), "LimitedPvpRankingResult");
  Picture("places");
}

} // namespace
