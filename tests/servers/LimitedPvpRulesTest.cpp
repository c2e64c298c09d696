// The cup of limited PvP, from its first day to the next one.
#include "records/methods/PvpAndRaids.h"
#include "records/methods/Rooms.h"
#include "records/player/Battles.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/LimitedPvp.h"
#include "servers/rules/Opponents.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;

namespace {

// The tests move through the cup with GoTo and act through Visit, Start and Fight. A cup lasts 168
// hours: two phases of two days and one of three. A day begins with the defence, and by its third
// hour the battles are on.
struct LimitedPvpRulesTest : ServerRulesTest {
  static constexpr int32_t event = 5;
  static constexpr double hour = 3600;

  LimitedPvpRulesTest() {
    common.chance = Chance(1);
    GoTo(2); // the first battles
  }

  // So many hours after the cup began.
  void GoTo(double hours) {
    // The hours are a place in the cup and not a step: at hour 25, GoTo(27) passes 7200 seconds.
    // The cup is looked up at each call, so once the next one has begun, the hours count from its
    // start.
    const auto cup = *FindLimitedPvp(turn, event);
    clock.Pass(double(cup.info.schedule.start_time) + hours * hour - double(turn.Now()));
  }

  proto::GetEventLimitedPvpTopReceiveData Visit() { return Get(proto::GetEventLimitedPvpTopSendData{event}); }
  // The first one who isn't the player.
  proto::EventLimitedPvpBattleUser Rival() {
    // Asks for the top page each time, so it also uses up what that page tells once, such as the
    // result of a day. If there is nobody else, an empty user comes back.
    for (const auto& user : Visit().data.users) {
      if (user.b.battle_user.userid != turn.player->userid) return user;
    }
    return {};
  }

  // Gives the raw reply, so that tests can compare reason 0 (it began) with reason 1 (it may not)
  // or look for an error code.
  std::string Start(int32_t userid) { return Ask(proto::StartEventLimitedPvpBattleSendData{event, 101, 1, userid}); }
  // The server fights it, and the client asks for the end.
  proto::EndEventLimitedPvpBattleReceiveData Fight(int32_t userid) {
    EXPECT_EQ(Start(userid), R"({"reason":0})");
    EXPECT_EQ(Ask(proto::BackstageActionsvRoomSendData{WorkerType::EventLimitedPvp}), "{}");
    clock.Pass(6);
    Ask(proto::BackstageCheckResultActionsvRoomSendData{WorkerType::EventLimitedPvp});
    return Get(proto::EndEventLimitedPvpBattleSendData());
  }
};

TEST_F(LimitedPvpRulesTest, FourMeetAndAreFoughtAsShown) {
  const proto::EventLimitedPvpInfo info = Visit().data;
  ASSERT_EQ(info.users.size(), 4u);
  EXPECT_EQ(info.battle_idx_rank, EventLimitedPvpRank::D);
  EXPECT_EQ(info.rankup_win_point, 30);
  EXPECT_EQ(info.limited_rule_info.prms.size(), 1u);
  EXPECT_TRUE(turn.Find<proto::UserDeckInfo>(DeckType::EventLimitedPvpDefence, 1)) << "their usual team stands there";

  const auto rival = Rival();
  const int32_t userid = rival.b.battle_user.userid;
  const auto end = Fight(userid);
  ASSERT_EQ(end.result.size(), 1u);
  const auto& history = end.result[0].history;
  EXPECT_EQ(engine::ToJson(history.vs_user.buser.player), engine::ToJson(rival.b.battle_user.player));
  EXPECT_GT(history.eva_point, 0);
  EXPECT_EQ(end.upd_total_score, history.eva_point);
  EXPECT_EQ(end.battle_num, 0) << "the first battle against each is free";
  EXPECT_THAT(end.first_battle_userids, testing::ElementsAre(userid));
  EXPECT_FALSE(turn.Find<proto::UserPlayBattleContentInfo>(BattleType::LimitedPvp)->limited_pvp.empty());

  int32_t best = end.upd_score;
  // After the free battle the count goes from 1 to battlesADay. Since this is the only rival
  // fought, the day's total is simply the best score so far, and a worse battle must leave it as
  // it was.
  for (int32_t battle = 1; battle <= battlesADay; battle++) {
    const auto next = Fight(userid);
    EXPECT_EQ(next.old_score, best);
    EXPECT_EQ(next.battle_num, battle);
    best = std::max(best, next.result.at(0).history.eva_point);
    EXPECT_EQ(next.upd_total_score, best) << "the best one of each counts";
  }
  EXPECT_THAT(Start(userid), testing::HasSubstr(std::to_string(int(SvErr::LimitedPvpNotEnoughBattleCount))));
  // The free battle is in the history too, hence one more than battlesADay.
  EXPECT_EQ(Get(proto::GetEventLimitedPvpBattleHistorySendData{event}).histories.size(), size_t(battlesADay) + 1);
}

TEST_F(LimitedPvpRulesTest, RivalsHaveFoughtAfterSomeHours) {
  GoTo(6);
  for (const auto& user : Visit().data.users) {
    if (user.b.battle_user.userid != turn.player->userid) EXPECT_GT(user.total_score, 300) << user.b.name;
  }
}

TEST_F(LimitedPvpRulesTest, RivalsAreAboutAsStrongAsThePlayer) {
  turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("grown_player");
  const auto powerOf = [](const proto::EventLimitedPvpBattleUser& user) {
    int32_t power = 0;
    for (const auto& card : user.b.battle_user.player.decks.at(0).cards) power += card.power;
    return power;
  };
  // The player may be measured by the defence team or by the usual one; the stronger counts. With
  // an own power of 10000, each rival must lie between 8000 and 12000.
  int32_t own = 0; // of the better team
  for (const DeckType type : {DeckType::EventLimitedPvpDefence, DeckType::Common}) {
    own = std::max(own, PowerOf(turn, FindOpponent(turn, turn.player->userid, type).value()));
  }
  const auto users = Visit().data.users;
  ASSERT_EQ(users.size(), 4u);
  for (const auto& user : users) {
    if (user.b.battle_user.userid != turn.player->userid) EXPECT_NEAR(powerOf(user), own, own * 0.2) << user.b.name;
  }
}

TEST_F(LimitedPvpRulesTest, PlacesBringPointsAndPointsLeadToTheNextClass) {
  turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("grown_player");
  // Each of the three rivals is fought once, so that the day ends with a score and a place. The
  // loop reads a member of the temporary reply, which keeps that whole reply alive until the loop
  // ends.
  for (const auto& user : Visit().data.users) {
    if (user.b.battle_user.userid != turn.player->userid) Fight(user.b.battle_user.userid);
  }
  const size_t presents = turn.player->presents.size();
  GoTo(25); // the next day's defence: its group is there, the result isn't told yet
  const auto defence = Visit();
  EXPECT_EQ(defence.data.day, 2);
  EXPECT_EQ(defence.data.day_total_score, 0);
  EXPECT_TRUE(defence.result.empty());
  // Hour 27 is three hours into the second day, when the battles begin and the first day's result
  // is told with its rewards. Nothing was won before, so the points in the cup equal those of that
  // one day.
  GoTo(27);
  const auto battles = Visit();
  ASSERT_EQ(battles.result.size(), 1u);
  const proto::EventLimitedPvpResult& result = battles.result[0];
  EXPECT_EQ(result.day, 1);
  EXPECT_EQ(result.before.at(0).ranking.size(), 4u);
  EXPECT_EQ(result.before[0].toprank_card_info.size(), 4u);
  EXPECT_FALSE(result.rewards.empty());
  EXPECT_GE(turn.player->presents.size(), presents + result.rewards.size());
  EXPECT_EQ(battles.data.win_point, result.day_win_point);
  EXPECT_TRUE(Visit().result.empty()) << "it is told once";

  // 30 + 60 = 90 points lead from D past C, so 95 reach B. The estimate shows this at once, while
  // the class itself is checked after the next phase has begun.
  turn.player->limited_pvp.win_point = 95; // two classes at once, D 30 and C 60
  EXPECT_EQ(Visit().data.estimate_rank, EventLimitedPvpRank::B);
  EXPECT_EQ(Visit().data.rankup_win_point, 170);
  // 51 = 2 * 24 + 3: the first battles of the second phase. The new class holds, and the points
  // begin at 0 again.
  GoTo(51);
  const auto phase = Visit().data;
  EXPECT_EQ(phase.battle_idx, 2);
  EXPECT_EQ(phase.battle_idx_rank, EventLimitedPvpRank::B);
  EXPECT_EQ(phase.win_point, 0);

  // 99 = 4 * 24 + 3, in the third phase. The second one brought no points, so B falls to C, and
  // the note about it is gone on the next visit.
  GoTo(99); // a phase without a single victory
  EXPECT_THAT(Visit().data.is_rank_down, testing::ElementsAre(1));
  EXPECT_EQ(Visit().data.battle_idx_rank, EventLimitedPvpRank::C);
  EXPECT_TRUE(Visit().data.is_rank_down.empty());
}

TEST_F(LimitedPvpRulesTest, WhomTheCupFavoursStrikesHarder) {
  const int32_t favoured = FindLimitedPvp(turn, event)->info.event_bonuses.at(0).chara_bonuses.at(0).charaid;
  const auto& cards = turn.Table<BattleCardContainer>().items;
  // Takes the first card of the character. The result isn't checked, so the character must have a
  // card in the table.
  const auto cardOf = [&](int32_t charaid) { return std::ranges::find(cards, charaid, &BattleCardRow::charaid)->key; };
  auto party = PartyAt(common.tables, {{.battle_cardid = cardOf(favoured)}, {.battle_cardid = ownCard}}, 10);
  // Favour changes the party in place, so a copy is kept to compare with. Only the favoured
  // character's attack may rise.
  const auto before = party;
  Favour(turn, WorkerType::EventLimitedPvp, event, party);
  EXPECT_GT(party[0].atk, before[0].atk);
  EXPECT_EQ(party[1].atk, before[1].atk);
}

TEST_F(LimitedPvpRulesTest, WhoGivesUpGetsNoPointsForThoseStillStanding) {
  EndedBattle end;
  end.party.resize(4);
  // All four cards stand at 100 of 100, so there is something to score. The same party then gives
  // points for a lost battle and none for one that was given up.
  for (auto& card : end.party) card.bprm.nowhp = card.maxhp = 100;
  end.game_result = GameResult::Lose;
  EXPECT_FALSE(ScoresOf(end).empty());
  end.game_result = GameResult::Retire;
  EXPECT_TRUE(ScoresOf(end).empty());
}

TEST_F(LimitedPvpRulesTest, NobodySitsForEverAtABattleThatNobodyWins) {
  const proto::StartEventLimitedPvpBattleSendData start{event, 101, 0, Rival().b.battle_user.userid};
  ASSERT_EQ(Ask(start), R"({"reason":0})");
  // A room of its own lets the test drive the battle turn by turn instead of leaving it to the
  // server backstage.
  const proto::CreateActionsvRoomSendData room{.worker_type = WorkerType::EventLimitedPvp, .is_rematch = {}};
  ASSERT_THAT(Ask(room), testing::Not(testing::HasSubstr("refused")));
  Battle& battle = common.rooms.OfUser(turn.player->userid)->battle;
  battle.BringWave();
  ASSERT_EQ(battle.GoOn(), Battle::Waits::ForOrder);
  // Both sides get the same mode, so that neither can bring the other down and the battle has to
  // find its end by other means.
  for (const char* side : {"0", "1"}) ASSERT_TRUE(battle.Obey("/buff_mode " + std::string(side) + " muteki on"));
  // The limit of 1000 turns keeps the test from hanging. A battle that still waits for orders by
  // then has no winner or loser, and the check below fails.
  for (int turns = 0; turns < 1000 && battle.GoOn() == Battle::Waits::ForOrder; turns++) {
    battle.CarryOut(battle.Advise(Battle::UsualMode()));
  }
  EXPECT_THAT(battle.ResultOf(turn.player->userid), testing::AnyOf(GameResult::Win, GameResult::Lose));
}

TEST_F(LimitedPvpRulesTest, ADayCountsABattleWhoseEndWasNotAskedFor) {
  const int32_t userid = Rival().b.battle_user.userid;
  EXPECT_EQ(Start(userid), R"({"reason":0})");
  Ask(proto::BackstageActionsvRoomSendData{WorkerType::EventLimitedPvp});
  // The battle is fought on day 1, but its end is asked for on day 2. The score goes to day 1: the
  // new day's total stays 0, and the result of the first day, told on the visit below, equals this
  // one battle.
  GoOn(1);
  GoTo(27);
  Ask(proto::BackstageCheckResultActionsvRoomSendData{WorkerType::EventLimitedPvp});
  const auto end = Get(proto::EndEventLimitedPvpBattleSendData());
  EXPECT_EQ(end.reason, EventLimitedPvpBattleReason::None);
  EXPECT_GT(end.result.at(0).history.eva_point, 0);
  EXPECT_EQ(end.result[0].day, 1);
  EXPECT_EQ(end.upd_total_score, 0) << "a new day has begun";
  EXPECT_EQ(Visit().result.at(0).score, end.result[0].history.eva_point);
}

TEST_F(LimitedPvpRulesTest, WhatIsTooLateCountsForNothing) {
  const int32_t userid = Rival().b.battle_user.userid;
  // Three seconds before the day ends the start is still accepted. The battle ends two seconds
  // into the next day and so brings no points.
  GoTo(24 - 3 / hour); // it takes five seconds
  EXPECT_EQ(Start(userid), R"({"reason":0})");
  Ask(proto::BackstageActionsvRoomSendData{WorkerType::EventLimitedPvp});
  GoTo(27);
  Ask(proto::BackstageCheckResultActionsvRoomSendData{WorkerType::EventLimitedPvp});
  const auto end = Get(proto::EndEventLimitedPvpBattleSendData());
  EXPECT_EQ(end.reason, EventLimitedPvpBattleReason::TimeOver);
  EXPECT_EQ(end.result.at(0).history.eva_point, 0) << "nobody is praised for it";
  EXPECT_EQ(end.upd_total_score, 0);
  EXPECT_EQ(Get(proto::EndEventLimitedPvpBattleSendData()).reason, EventLimitedPvpBattleReason::Error) << "no battle";

  // The rival was taken on day 1, and the groups are new each day.
  EXPECT_EQ(Start(userid), R"({"reason":1})") << "somebody of yesterday's group";
  // 167.5 is half an hour before the end at 7 * 24 = 168. It is still day 3 of the last phase, but
  // even a rival of the present group can no longer be challenged.
  GoTo(167.5);
  EXPECT_EQ(Visit().data.day, 3);
  EXPECT_EQ(Start(Rival().b.battle_user.userid), R"({"reason":1})") << "all battles are over";
  GoTo(168.5);
  EXPECT_EQ(Visit().data.battle_idx, 1) << "the next cup";
}

TEST_F(LimitedPvpRulesTest, TheLastPhaseCountsForWhoDoesNotComeBack) {
  OpenEvents();
  GoTo(150);
  Fight(Rival().b.battle_user.userid);
  turn.player->limited_pvp.win_point = 95; // from class D to B
  // Nobody opens the cup's page after its end. Passing the day must settle the last phase by
  // itself: the place's rewards go to the presents, and the class reached completes its mission.
  GoOn(1);
  EXPECT_GT(std::ranges::count(turn.player->presents, PresentBoxReason::EventLimitedPvpGroupRanking,
                               &proto::PresentInfo::reason),
            0);
  EXPECT_TRUE(HasEarned(RewardType::PaypointFree, 50)) << "the mission to reach that class";
}

TEST_F(LimitedPvpRulesTest, WhoComesAfterTheCupStillHearsHowItEnded) {
  GoTo(150); // its last battles
  Fight(Rival().b.battle_user.userid);
  GoTo(168 + 1);
  EXPECT_TRUE(Visit().result.empty()) << "the next cup begins with the defence";
  // The clock stands at hour 1 of the next cup, so this goes on by two hours to its first battles
  // and not back into the old cup. The result told there still carries the old cup's last phase
  // and day.
  GoTo(3);
  const auto cup = Visit();
  EXPECT_EQ(cup.data.battle_idx, 1);
  ASSERT_EQ(cup.result.size(), 1u);
  EXPECT_EQ(cup.result[0].battle_idx, 3);
  EXPECT_EQ(cup.result[0].day, 3);
  EXPECT_TRUE(Visit().result.empty()) << "it is told once";
}

} // namespace
