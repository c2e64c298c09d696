/*
 * Plays the cup against the test server: choosing a rival, letting the server play or fighting by
 * hand, and the results of days and of the whole cup. GoTo sets the time in hours since the cup's
 * start, and the helpers follow the player's path: GoToCup or OpenCup first, then ChooseRival,
 * then Entrust or Fight. The tests read the client's own copy of the cup through Info and
 * sometimes write to it, to reach states that would take many battles. Several tests refuse a
 * request or end the client midway to see that the battle is not lost.
 */
#include <gmock/gmock.h>

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "pages/arena/LimitedPvpBattleStart.h"
#include "pages/arena/LimitedPvpDirectionTop.h"
#include "pages/arena/LimitedPvpDirectionWinningPoints.h"
#include "pages/arena/LimitedPvpOpponent.h"
#include "pages/arena/LimitedPvpOpponentListItem.h"
#include "pages/arena/LimitedPvpRankingResult.h"
#include "pages/arena/LimitedPvpTop.h"
#include "pages/quests/QuestSelectTop.h"
#include "settings/GlobalSettings.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "tests/pages/arena/CupTest.h"
#include "ui/navigation/PageManager.h"

namespace {

// The cup of limited PvP as a player goes through it, from its card among the events.
struct LimitedPvpTest : CupTest {
  // On the first day. All rivals have fought once, and rest for an hour: their scores stand still.
  LimitedPvpTest() { GoTo(5.5); }

  void GoToCup() {
    Open<QuestSelectTop>([] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->name = "ToEvent";
      PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
    });
    for (int i = 0; i < 2 && Front() == "QuestSelectTop"; i++) { // the first touch brings its card to the middle
      TapFor("ToEventLimitedPvp", event);
    }
  }
  // Also hears out the opening. A test that wants to look at the opening itself calls GoToCup or
  // the base's version.
  void OpenCup() {
    GoToCup();
    HearAll();
  }
  // A reference into the client's data, so a test can change what the client believes without
  // telling the server. The cup must have been opened before, as the pointer is followed
  // unchecked.
  static proto::EventLimitedPvpInfo& Info() { return *LimitedPvp().eventLimitedPvpInfo; }

  // By what the player is told of the day's only battle; now and then it is lost.
  static void ExpectScore() {
    const auto told = LimitedPvp().GetBattleResult().history;
    ASSERT_TRUE(told);
    EXPECT_EQ(Info().day_total_score, told->eva_point);
  }

  // Needs the cup's page in front and ends on the page of the deck, where both Entrust and Fight
  // begin.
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
  void Fight() {
    Tap("btn_Challenge");
    ASSERT_EQ(Front(), "DeckLLimitedPvpBattleChallengeNumConfirm");
    Picture("confirm");
    Tap("btn_Manual");
    // The battle has to be loaded first; until then there is no actor.
    WaitUntil([] { return Actor() != nullptr; });
  }
};

TEST_F(LimitedPvpTest, ABattleThatTheServerPlaysAndOneThatThePlayerFights) {
  OpenCup();
  Picture("cup");
  ASSERT_EQ(Info().users.size(), 4u);
  EXPECT_TRUE(Visitor::PlacesOf("btn_Defence").empty()) << "no finger reaches what is shut";
  ChooseRival(0);
  Picture("team");
  Entrust();
  Picture("result");
  ExpectScore();
  GoBack();
  ASSERT_EQ(Front(), "LimitedPvpOpponent");
  Picture("opponents");
  EXPECT_EQ(Info().first_battle_userids.size(), 1u);

  // Keyed by user, so that two snapshots are equal when everybody has kept their rank, even if the
  // list has been put in another order.
  const auto places = [] {
    std::map<int32_t, int32_t> places;
    for (const auto& user : Info().users) places[user.b.battle_user.userid] = user.rank_number;
    return places;
  };
  const auto before = places();
  Tap("btn_SelctUser", 1);
  ASSERT_EQ(Front(), "DeckQuestTop");
  // A reference, so the check after the battle's start reads the setting as it is then and not as
  // it was set here.
  bool& isAutoChosen = GlobalSettings::instance()->option.ingameQuorinAuto;
  isAutoChosen = true;
  Fight();
  EXPECT_FALSE(On<InGameTop>().isAuto()) << "whoever fights a rival begins by hand";
  EXPECT_TRUE(isAutoChosen) << "and plays on as before elsewhere";
  FightToTheEnd();
  Reach("InGameBattleResult");
  // The button appears only some time after the page, and a tap before that would find nothing.
  WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
  Picture("fought");
  TapFor("Next");
  Reach("LimitedPvpOpponent");
  EXPECT_EQ(Info().first_battle_userids.size(), 2u);
  // The second battle may have changed the scores, yet the ranks in the client's copy stay as they
  // were until the cup's page is opened again.
  EXPECT_EQ(places(), before) << "they are told anew on the cup's page";
  GoBack();
  HearAll();
  EXPECT_EQ(LimitedPvp().playerOpponentData->total_score, Info().day_total_score);
  // Two battles were fought, but both were the first against their rival. Those are kept in
  // first_battle_userids and take nothing from the day's number.
  EXPECT_EQ(Info().battle_num, 0);
  GoBack();
  EXPECT_GT(On<QuestSelectTop>().lst_QuestChapterScrollList->focusIndex, 0) << "its card waits in the middle";
}

// Nobody is locked out, whatever the server refuses, and whenever the client ends.
TEST_F(LimitedPvpTest, ABattleOutlivesRefusalsAndTheClient) {
  OpenCup();
  ChooseRival(0);
  Tap("btn_Entrust");
  // The three requests are refused one after another, and each time the player is back at the same
  // choice. So the next round can press the same button, and gets one request further than the
  // last.
  for (const char* method : {"UpdateDeck", "StartEventLimitedPvpBattle", "BackstageActionsvRoom"}) {
    Refuse(method);
    Tap("btn_Auto");
    ASSERT_EQ(Front(), "SystemMessage") << method;
    Tap("btn_Button1");
    ASSERT_EQ(Front(), "LimitedPvpBattleSelect") << method;
  }
  // This time the battle has been started and played, and only its result can't be fetched. The
  // player therefore lands among the opponents and not at the choice of how to play.
  Refuse("BackstageCheckResultActionsvRoom");
  Tap("btn_Auto");
  Reach("SystemMessage");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "LimitedPvpOpponent");
  Restart();
  HaveBeenHome();
  // After the restart the cup's page is refused once as well. The player stays among the events,
  // and the second attempt leads to the result of the battle from before the restart.
  Refuse("GetEventLimitedPvpTop");
  GoToCup();
  ASSERT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "QuestSelectTop");
  GoToCup();
  Reach("LimitedPvpBattleResult");
  GoBack();
  ExpectScore();
}

TEST_F(LimitedPvpTest, ABattleThatWasBegunComesBeforeAnotherOpponent) {
  OpenCup();
  ChooseRival(0);
  // The id is copied, because the selected opponent may be another one by the time it is compared.
  const int32_t first = LimitedPvp().selectOpponentData()->b.battle_user.userid;
  Tap("btn_Entrust");
  // The refusal comes after the start of the battle has gone through, so the battle is begun but
  // not played.
  Refuse("BackstageActionsvRoom");
  Tap("btn_Auto");
  Tap("btn_Button1");
  // Changes only the client's copy: no battles are left, and the rival counts as already fought.
  // What was begun must still be open to the player.
  Info().battle_num = Info().battle_num_max; // it was the day's last one
  Info().first_battle_userids.push_back(first);
  LimitedPvp().selectOpponentData()->my_score = 100;
  BackTo("LimitedPvpOpponent");
  // Another rival is tapped, but after the message the deck page opens for the one whose battle
  // was begun.
  Tap("btn_SelctUser", 1);
  ASSERT_EQ(Front(), "SystemMessage") << "they are told whose turn it is";
  Tap("btn_Button1");
  ASSERT_EQ(Front(), "DeckQuestTop");
  EXPECT_EQ(LimitedPvp().selectOpponentData()->b.battle_user.userid, first);
  BackTo("LimitedPvpOpponent");
  Tap("btn_SelctUser", 0);
  ASSERT_EQ(Front(), "DeckQuestTop") << "it is paid";
  Tap("btn_Challenge");
  const auto& confirm = On<LimitedPvpBattleChallengeNumConfirm>();
  // The number of battles before and after is the same, since the begun battle is not charged a
  // second time.
  EXPECT_EQ(confirm.txt_AfterChallengeNum->GetText(), confirm.txt_BeforeChallengeNum->GetText());
}

TEST_F(LimitedPvpTest, OnlyWhomNobodyFoughtIsLeftWhenTheBattlesAreSpent) {
  OpenCup();
  Info().battle_num = Info().battle_num_max;
  // The player is among the four users of the group, and has to be left out when a rival is looked
  // for.
  const auto isRival = [](const auto& user) { return user.b.battle_user.userid != UserManager::instance()->userID(); };
  const int32_t first = std::ranges::find_if(Info().users, isRival)->b.battle_user.userid;
  Info().first_battle_userids = {first}; // without points: the player gave up
  Tap("btn_Opponent");
  std::vector<bool> isShut;
  for (const auto& row : On<LimitedPvpOpponent>().limitedPvpOpponentListItems) {
    isShut.push_back(row->go_ButtonDisable->IsActive());
  }
  // Three rows for three rivals. The first has been fought and would need one of the day's
  // battles, which are spent; the other two can still be fought for the first time.
  EXPECT_THAT(isShut, testing::ElementsAre(true, false, false));
}

TEST_F(LimitedPvpTest, AFightIsTakenUpAtTheTitleAndItsEndAskedForAgain) {
  OpenCup();
  ChooseRival(0);
  Fight();
  // The session ends in the middle of the fight. Playing on from the title has to lead into a
  // battle again, without choosing a rival anew.
  LoseSession();
  PlayUntil([] { return Actor() != nullptr; });
  Picture("taken_up");
  GoBack();
  ASSERT_EQ(Front(), "InGameYesNo");
  // The request that reports the end is refused once, right as the player confirms giving up. The
  // result has to be reached all the same.
  Refuse("EndEventLimitedPvpBattle");
  Tap("btn_Button1");
  Reach("InGameBattleResult");
  WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
  TapFor("Next");
  Reach("LimitedPvpBattleResult");
  Picture("given_up");
  GoBack();
  ASSERT_EQ(Front(), "LimitedPvpOpponent");
  // A battle that was given up counts as the first one against this rival too.
  EXPECT_EQ(Info().first_battle_userids.size(), 1u);
  GoBack();
  HearAll();
}

TEST_F(LimitedPvpTest, DaysEndWithAResultAndTheCupWithTheLast) {
  OpenCup();
  ChooseRival(0);
  Entrust();
  // Three hours into the second day, as the check of the day below confirms.
  GoTo(27);
  GoToCup();
  WaitUntil([this] { return Front() == "LimitedPvpDirectionTop"; });
  // The gauge is kept by a Ref, which turns empty when the page goes. The wait ends in that case
  // too, and the check after it tells whether the gauge was filled or only vanished.
  const engine::Ref<engine::Image> gauge = On<LimitedPvpDirectionTop>().cmp_WinningPoints->img_Gauge;
  WaitUntil([&gauge] { return !gauge || gauge->FillAmount() > 0; });
  EXPECT_TRUE(gauge) << "the points of the first day fill it";
  HearAll();
  EXPECT_EQ(Info().day, 2);
  EXPECT_GT(Info().win_point, 0);
  ASSERT_TRUE(LimitedPvp().beforeResult());
  EXPECT_FALSE(LimitedPvp().beforeResult()->rewards.empty());
  Picture("second_day");

  // The last battles are over but the final result isn't out: a summary stands on the page. At 160
  // the button to the final ranking is there.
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
  GoBack();
  TapFor("ToRankingResult", 0);
  EXPECT_FALSE(On<LimitedPvpRankingResult>().go_BottomMessage->IsActive()) << "that day doesn't go on";
}

TEST_F(LimitedPvpTest, NothingBeginsOnceAllBattlesAreOver) {
  OpenCup();
  ChooseRival(0);
  Entrust();
  GoTo(160); // the result of the first day still waits
  GoToCup();
  WaitUntil([this] { return Front() == "LimitedPvpDirectionTop"; });
  // The points of the day that was played are still shown, but no start of a phase or round
  // follows them.
  EXPECT_EQ(On<LimitedPvpDirectionTop>().Steps().back(), "WinningPoints");
  HearAll();
}

TEST_F(LimitedPvpTest, WhoComesAfterTheCupStillSeesHowItEnded) {
  GoTo(150);
  OpenCup();
  ChooseRival(0);
  Entrust();
  // Seven days of 24 hours and three more, so the next cup already runs.
  GoTo(168 + 3);
  // Calls the base's version, which leaves the opening unheard, so that its steps can be read.
  // Each call goes in anew and may find other steps.
  const auto opening = [this] {
    CupTest::OpenCup();
    WaitUntil([this] { return Front() == "LimitedPvpDirectionTop"; });
    return On<LimitedPvpDirectionTop>().Steps();
  };
  EXPECT_EQ(opening().front(), "FinalRoundFinish");
  HearAll();
  // Until the old cup's end has been seen, the client still holds that cup. Only the next visit
  // starts with the new one.
  EXPECT_EQ(Info().battle_idx, 1);
  GoBack();
  EXPECT_EQ(opening().front(), "PhaseStart") << "then the new one begins";
  HearAll();
}

} // namespace
