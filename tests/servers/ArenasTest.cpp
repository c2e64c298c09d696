// The ladder of the arenas, from one season to the next.
#include <set>

#include "records/methods/Arena.h"
#include "records/methods/Home.h"
#include "records/methods/Rooms.h"
#include "records/player/Battles.h"
#include "servers/rules/ArenaPrizes.h"
#include "servers/rules/Backstage.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Plays.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;

namespace {

// Puts requests to the server rules and reads the answers, as text by Ask or as a record by Get.
// The acting player is turn.player, which some tests exchange for another, and the tests move time
// on by clock.Pass, in seconds.
struct ArenasTest : ServerRulesTest {
  static constexpr double hour = 3600;

  // A fixed start for chance, so that the battles come out alike at every run; the tests that need
  // both victories and defeats rely on it.
  ArenasTest() { common.chance = Chance(1); }

  // More than a look: the tests below show it paying hourly coins, bringing the attacks of the
  // time away, giving back a play that was never used and starting the next season. It is
  // therefore often called for its effect alone.
  proto::GetArenaTargetUserListReceiveData Visit() { return Get(proto::GetArenaTargetUserListSendData()); }
  // Returns a copy; a changed place counts only after turn.Put.
  proto::UserArenaInfo Arena() { return ArenaOf(turn, ArenaType::Normal); }

  // As the client does it, up to the end of the battle.
  void Challenge(int32_t userid) {
    // The lock has to come first, as a start without it is answered with
    // ArenaTargetMatchingTimeout. EndBattleArena is left to the caller, and the battle stays open
    // until then.
    EXPECT_EQ(Ask(proto::LockArenaTargetUserSendData{userid}), R"({"is_lock":1})");
    EXPECT_EQ(Ask(proto::StartBattleArenaSendData{userid, 101}), "{}");
    EXPECT_EQ(Ask(proto::BackstageActionsvRoomSendData{WorkerType::Arena}), "{}");
    clock.Pass(6);
    Ask(proto::BackstageCheckResultActionsvRoomSendData{WorkerType::Arena});
  }
};

TEST_F(ArenasTest, EverybodyStaysWhoTheyAreAndIsFoughtAsShown) {
  const auto list = Visit();
  EXPECT_EQ(list.now_rank, 1000);
  ASSERT_EQ(list.users.size(), 3u);
  const rocache::ReadOnlyArenaUser& better = list.users[0];
  EXPECT_LT(better.arena_rank, 950);
  EXPECT_GT(list.users[2].arena_rank, 1000);
  // The same place shown again must give the same text, so its holder may not be drawn anew at
  // each look.
  const auto again = ShowPlace(turn, ArenaType::Normal, better.arena_rank);
  EXPECT_EQ(engine::ToJson(again), engine::ToJson(better));
  EXPECT_GT(ShowPlace(turn, ArenaType::Normal, 1).battle_user.rank, better.battle_user.rank);

  // Both refusals must leave nothing behind, since the proper challenge follows on the same
  // player.
  EXPECT_THAT(Ask(proto::StartBattleArenaSendData{better.battle_user.userid, 101}),
              testing::HasSubstr(std::to_string(int(SvErr::ArenaTargetMatchingTimeout))));
  EXPECT_THAT(Ask(proto::LockArenaTargetUserSendData{77}), testing::HasSubstr("refused"));
  Challenge(better.battle_user.userid);
  EXPECT_EQ(Get(proto::GetArenaBattleUserSendData()).user.name, better.name);
  const auto end = Get(proto::EndBattleArenaSendData());
  ASSERT_EQ(end.history.size(), 1u);
  EXPECT_EQ(end.history[0].vs_rank, better.arena_rank);
  EXPECT_EQ(engine::ToJson(end.history[0].vs_user.buser.player), engine::ToJson(better.battle_user.player));
}

TEST_F(ArenasTest, AVictoryTakesThePlaceAndADefeatCostsNone) {
  int victories = 0, defeats = 0;
  for (int battle = 0; battle < 10; battle++) {
    // The first five battles are fought with the belongings the player began with, the rest with
    // the grown player's. The place is read only after the change.
    if (battle == 5) turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("grown_player");
    const auto list = Visit();
    const rocache::ReadOnlyArenaUser& other = list.users[size_t(battle % 3)];
    const int32_t before = Arena().arena_last_rank, lamps = list.arena_point_reward_info.now;
    Challenge(other.battle_user.userid);
    const auto end = Get(proto::EndBattleArenaSendData());
    const bool isWon = end.rank_reason == ArenaRankReason::Win;
    (isWon ? victories : defeats)++;
    // A victory over somebody lower doesn't cost a place: from 1000, beating 930 gives 930, while
    // beating 1040 leaves 1000.
    EXPECT_EQ(Arena().arena_last_rank, isWon ? std::min(before, other.arena_rank) : before);
    EXPECT_EQ(end.get_arena_point, isWon);
    EXPECT_EQ(Visit().arena_point_reward_info.now, lamps + isWon);
    // The lock is still granted right after a battle; it is the start that is refused until the
    // team has rested, for which the 300 seconds below are enough.
    EXPECT_THAT(Ask(proto::LockArenaTargetUserSendData{Visit().users[0].battle_user.userid}), R"({"is_lock":1})");
    EXPECT_THAT(Ask(proto::StartBattleArenaSendData{Visit().users[0].battle_user.userid, 101}),
                testing::HasSubstr("refused"))
        << "the team rests";
    clock.Pass(300);
  }
  // Without one of each, the checks above would have tried just one of their two outcomes.
  EXPECT_GT(victories, 0);
  EXPECT_GT(defeats, 0);
}

TEST_F(ArenasTest, CoinsComeByTheHourAndOthersAttackMeanwhile) {
  Visit();
  EXPECT_FALSE(Visit().time_rewards) << "less than an hour";
  const int64_t before = Held(turn, RewardType::MoneyArena, 0);
  clock.Pass(2.5 * hour);
  const auto list = Visit();
  ASSERT_TRUE(list.time_rewards);
  // Only whole hours are paid: 2.5 hours give 2 times the hourly pay. The visit itself adds the
  // coins to what the player holds.
  EXPECT_EQ(list.time_rewards->at(0).num, 2 * list.arena_time_reward_hourly_pay);
  EXPECT_EQ(Held(turn, RewardType::MoneyArena, 0), before + list.time_rewards->at(0).num);

  constexpr int32_t place = 20;
  turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("grown_player");
  auto arena = Arena();
  arena.arena_last_rank = place;
  turn.Put(arena);
  clock.Pass(3 * 24 * hour);
  const auto later = Visit();
  EXPECT_EQ(later.time_rewards->at(0).num, 24 * HourlyCoins(turn, ArenaType::Normal, place)) << "a day at most";
  EXPECT_EQ(later.defend_count, 8) << "they hear of it even if all were lost";
  const auto battles = Get(proto::GetArenaBattleHistorySendData()).histories;
  ASSERT_EQ(battles.size(), 8u);
  const auto won = int32_t(std::ranges::count(battles, GameResult::Win, &proto::ArenaBattleHistoryInfo::game_result));
  ASSERT_GT(won, 0);
  // Each lost defence costs two places, ten at most: 5 won of 8 leads from 20 to 26, 2 won from 20
  // to 30 instead of 32.
  EXPECT_EQ(later.now_rank, place + std::min((8 - won) * 2, 10));
  EXPECT_EQ(later.defend_rewards.at(0).num, won * 10);
  // The newest battle is first and falls on the present moment; the oldest, at the back, was
  // against the place just below.
  EXPECT_EQ(battles.front().history_time, turn.Now());
  EXPECT_EQ(battles.back().vs_rank, place + 1);
  EXPECT_THAT(Ask(proto::ReplayActionsvRoomSendData{battles.back().roomid, 1}), testing::StartsWith("{"));
}

TEST_F(ArenasTest, NearTheTopThereAreOthersAtEachLook) {
  constexpr int32_t own = 9;
  std::set<std::vector<int32_t>> offered;
  for (int look = 0; look < 10; look++) {
    const std::vector<int32_t> places = PlacesToFight(turn, ArenaType::Normal, own);
    std::set<int32_t> people;
    // Counts people, not places, so one person standing at two of the places would be noticed.
    for (const int32_t place : places) people.insert(WhoStandsAt(turn, ArenaType::Normal, place).userid);
    EXPECT_EQ(people.size(), 3u);
    EXPECT_EQ(std::ranges::count(places, own), 0);
    offered.insert(places);
  }
  EXPECT_GT(offered.size(), 1u);
}

TEST_F(ArenasTest, ASeasonEndsWithASummaryAndTheNextBeginsLower) {
  Visit();
  auto arena = Arena();
  arena.arena_last_rank = arena.arena_best_rank = 40;
  turn.Put(arena);
  const auto first = Visit();
  clock.Pass(double(first.summary_sched.start_time - turn.Now()) + 1);
  const auto home = [this] { return Get(proto::GetHome2SendData()).close_arena_season_state; };
  EXPECT_THAT(home(), testing::ElementsAre(ArenaSeasonState::Summary));
  EXPECT_TRUE(Visit().users.empty());
  const std::string refused = std::to_string(int(SvErr::ArenaSummary));
  EXPECT_THAT(Ask(proto::LockArenaTargetUserSendData{first.users[0].battle_user.userid}), testing::HasSubstr(refused));
  EXPECT_THAT(Ask(proto::HealArenaPlayCountSendData()), testing::HasSubstr(refused)) << "the next day brings all back";
  // Read again here, since attacks during the season may have moved the player from 40.
  const int32_t last = Arena().arena_last_rank;

  clock.Pass(2 * hour);
  EXPECT_TRUE(home().empty());
  EXPECT_FALSE(Arena().is_notify_new_season.empty());
  const auto next = Visit();
  // Seasons run from 1 to 6 and begin again: 3 is followed by 4, 6 by 1.
  EXPECT_EQ(next.seasonid, first.seasonid % 6 + 1);
  EXPECT_EQ(next.now_rank, 2 * last);
  ASSERT_EQ(next.before_result.size(), 1u);
  EXPECT_EQ(next.before_result[0].rank, last);
  EXPECT_TRUE(Visit().before_result.empty()) << "it is told once";
  EXPECT_TRUE(Arena().is_notify_new_season.empty());

  GoOn(14);
  home();
  // Each new season doubles the place. The first made it 2 * last, and two more have begun since:
  // 40 would go to 80, 160 and 320.
  EXPECT_EQ(Arena().arena_last_rank, 8 * last) << "they have missed a whole one";
}

TEST_F(ArenasTest, TheDaysPrizeIsForWhoHasWonAPlace) {
  constexpr double day = 24 * hour;
  const auto prizes = [this] {
    return std::ranges::count(turn.player->presents, PresentBoxReason::ArenaDailyRanking, &proto::PresentInfo::reason);
  };
  const auto goHome = [this] {
    clock.Pass(day);
    Get(proto::GetHome2SendData());
  };
  goHome();
  goHome();
  // Two days of going home alone don't enter the player into the arena.
  EXPECT_EQ(ProgressIn(*turn.player, ArenaType::Normal).season, 0) << "they have never been there";
  Visit();
  goHome();
  EXPECT_EQ(prizes(), 0) << "they stand where everybody begins";
  auto arena = Arena();
  // One place better than the 1000 where they begin is already enough.
  arena.arena_last_rank = 999;
  turn.Put(arena);
  goHome();
  EXPECT_GT(prizes(), 0);
}

TEST_F(ArenasTest, EachDaysPrizeIsForWhoStoodThere) {
  constexpr double day = 24 * hour;
  const int32_t own = turn.player->userid;
  const auto stand = [this](int32_t place) {
    auto arena = Arena();
    arena.arena_last_rank = place;
    turn.Put(arena);
  };
  Visit();
  stand(200);
  // The neighbour starts with the same belongings, arena included, and then takes place 200; the
  // first player falls to 300, which was the neighbour's place until then.
  const auto belongings = turn.player->belongings;
  clock.Pass(2 * day);
  turn.player = &common.state.Add("another device");
  turn.player->belongings = belongings;
  Visit();
  stand(300);
  auto theirs = Arena();
  TakePlace(turn, ArenaType::Normal, theirs, 200);

  turn.player = common.state.Find(own);
  const auto prizes = [this] {
    EnterArena(turn, ArenaType::Normal);
    std::vector<int32_t> money;
    // The exchange empties the presents, so each call sees only those that came since the last
    // one.
    for (const proto::PresentInfo& present : std::exchange(turn.player->presents, {})) {
      const bool isPrize = present.reason == PresentBoxReason::ArenaDailyRanking;
      if (isPrize && present.reward.type == RewardType::Money) money.push_back(present.reward.num);
    }
    return money;
  };
  clock.Pass(day);
  // Two days at 200 before the loss and one at 300 after it, all handed over at the same visit.
  EXPECT_THAT(prizes(), testing::ElementsAre(2000, 2000, 1000)) << "since then they stand lower";

  stand(150);
  clock.Pass(double(SeasonNow(turn).summary.end_time - turn.Now()) + 1.5 * day);
  const std::vector<int32_t> overSeasons = prizes();
  // Four days near 150, then two in the next season, where the doubled place earns the lower
  // prize.
  EXPECT_THAT(overSeasons, testing::ElementsAre(2000, 2000, 2000, 2000, 1000, 1000)) << "the next season begins lower";
}

// The client may end at any moment.
TEST_F(ArenasTest, ABattleThatNeverBeganGivesThePlayBack) {
  const auto plays = [this] { return turn.Find<proto::UserLimitedPointInfo>(LimitedPointType::ArenaPlay, 0)->point; };
  const int32_t userid = Visit().users[0].battle_user.userid;
  Ask(proto::LockArenaTargetUserSendData{userid});
  EXPECT_EQ(Ask(proto::StartBattleArenaSendData{userid, 101}), "{}");
  EXPECT_EQ(plays(), 4);
  // The start took one of five plays. As the backstage workers were never asked to fight the
  // battle, the next visit undoes it.
  Visit();
  EXPECT_EQ(plays(), 5);
  EXPECT_EQ(Arena().play_state, PlayArenaState::None);
}

// Nothing else would ever end it, and nobody fights before that.
TEST_F(ArenasTest, ABattleWaitsForThePlayerHoweverManyTheyFightElsewhere) {
  const int32_t userid = Visit().users[0].battle_user.userid;
  Challenge(userid);
  BackstageBattle other = turn.player->backstage_battles.back();
  other.worker_type = WorkerType::ArenaTrinity;
  // Fills the list up to 30 with copies that belong to another arena, behind the battle still
  // waiting. The further battle and the attacks of two days then come on top, and none may push it
  // out.
  turn.player->backstage_battles.resize(30, other);
  AgreeOn(turn, BattleType::LimitedPvp, 5, {.opponents = {OpponentAt(turn, 0)}});
  FightAlone(turn, WorkerType::EventLimitedPvp);
  for (int attacked = 0; attacked < 2; attacked++) {
    clock.Pass(24 * hour);
    EXPECT_EQ(Visit().defend_count, 8);
  }
  const auto end = Get(proto::EndBattleArenaSendData());
  ASSERT_EQ(end.history.size(), 1u);
  EXPECT_EQ(end.history[0].vs_user.buser.userid, userid);
}

TEST_F(ArenasTest, ABattleOfWhichNothingIsKnownKeepsNobodyFromTheNext) {
  const int32_t userid = Visit().users[0].battle_user.userid;
  Ask(proto::LockArenaTargetUserSendData{userid});
  Ask(proto::StartBattleArenaSendData{userid, 101});
  Ask(proto::BackstageActionsvRoomSendData{WorkerType::Arena});
  // Leaves the player marked as fighting with no battle to show for it; the next request from home
  // must clear that state.
  turn.player->backstage_battles.clear();
  Get(proto::GetHome2SendData());
  EXPECT_EQ(turn.Find<proto::UserBattleBstgInfo>(WorkerType::Arena)->play_state, BattleState::None);
  Challenge(Visit().users[0].battle_user.userid);
  EXPECT_EQ(Get(proto::EndBattleArenaSendData()).history.size(), 1u);
}

TEST_F(ArenasTest, WhoIsBeatenByAnotherPlayerGetsTheirPlace) {
  const int32_t own = turn.player->userid;
  Visit();
  auto arena = Arena();
  arena.arena_last_rank = 300;
  turn.Put(arena);
  const auto belongings = turn.player->belongings;

  Player& neighbour = common.state.Add("another device");
  neighbour.belongings = belongings;
  turn.player = &neighbour;
  EXPECT_EQ(Visit().now_rank, 301) << "nobody shares a place";
  EXPECT_EQ(WhoStandsAt(turn, ArenaType::Normal, 300).userid, own);
  auto theirs = Arena();
  theirs.arena_last_rank = 350;
  // The two trade places: the neighbour comes from 350 and takes 300, and the beaten player is
  // found at 350 on the next visit.
  TakePlace(turn, ArenaType::Normal, theirs, 300);
  turn.Put(theirs);

  turn.player = common.state.Find(own);
  EXPECT_EQ(Visit().now_rank, 350);
  EXPECT_EQ(Get(proto::GetArenaTrinityTargetUserListSendData()).users.at(0).battle_user.player.decks.size(), 3u);
}

TEST_F(ArenasTest, HoursArePaidForThePlaceHeldThen) {
  const int32_t own = turn.player->userid;
  const auto standAt = [this](int32_t place) {
    auto arena = Arena();
    arena.arena_last_rank = place;
    turn.Put(arena);
  };
  // Adds a new neighbour at the given place who takes the one the player holds, then lets the
  // first player act again, looked up by id. The player ends at the given place without having
  // visited the arena.
  const auto loseTo = [&](int32_t place) {
    const auto belongings = turn.player->belongings;
    const int32_t lost = Arena().arena_last_rank;
    turn.player = &common.state.Add("another device");
    turn.player->belongings = belongings;
    Visit();
    standAt(place);
    auto theirs = Arena();
    TakePlace(turn, ArenaType::Normal, theirs, lost);
    turn.player = common.state.Find(own);
  };
  const int32_t high = HourlyCoins(turn, ArenaType::Normal, 40), low = HourlyCoins(turn, ArenaType::Normal, 400);
  // With equal pay the sums below couldn't tell which hours were counted.
  ASSERT_GT(high, low);
  Visit();
  standAt(40);
  clock.Pass(3 * hour);
  loseTo(400);
  clock.Pass(2 * hour);
  EXPECT_EQ(Visit().time_rewards->at(0).num, 3 * high + 2 * low);

  standAt(40);
  clock.Pass(20 * hour);
  loseTo(400);
  clock.Pass(20 * hour);
  // Forty hours have passed, and the paid day is filled from the earliest: 20 at place 40, then 4
  // of the 20 at place 400.
  EXPECT_EQ(Visit().time_rewards->at(0).num, 20 * high + 4 * low) << "a day at most";
}

// The client lets nobody leave an empty defence.
TEST_F(ArenasTest, TheUsualTeamDefendsUntilThereIsAnother) {
  const auto cards = [this](DeckType type, int16_t id) {
    const auto deck = turn.Find<proto::UserDeckInfo>(type, id);
    return deck && !deck->decks.empty() ? engine::ToJson(deck->decks[0]) : "none";
  };
  Visit();
  EXPECT_EQ(cards(DeckType::ArenaDefence, 1), cards(DeckType::Common, 101));
  auto chosen = *turn.Find<proto::UserDeckInfo>(DeckType::ArenaDefence, 1);
  // Cut to one slot, so that it differs from the usual team and a visit that overwrote it would
  // show.
  chosen.decks[0].slots.resize(1);
  turn.Put(chosen);
  Visit();
  EXPECT_EQ(cards(DeckType::ArenaDefence, 1), engine::ToJson(chosen.decks[0]));
}

TEST_F(ArenasTest, ThreeTeamsMeetThreeTeams) {
  constexpr ArenaType trinity = ArenaType::Trinity;
  constexpr int32_t place = 300;
  const int32_t own = turn.player->userid;
  // Visits first and writes the place afterwards, so that the visit can't move it.
  const auto stand = [&] {
    Get(proto::GetArenaTrinityTargetUserListSendData());
    auto arena = ArenaOf(turn, trinity);
    arena.arena_last_rank = place;
    turn.Put(arena);
  };
  stand();
  EXPECT_NE(WhoStandsAt(turn, trinity, place).userid, own) << "with their usual team alone nobody could fight them";
  clock.Pass(12 * hour);
  const auto unfought = Get(proto::GetArenaTrinityTargetUserListSendData());
  EXPECT_EQ(unfought.defend_count, 0);
  EXPECT_EQ(unfought.now_rank, place);

  turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("grown_player");
  const auto attack = turn.Find<proto::UserDeckInfo>(DeckType::ArenaTrinityAttack, 1).value();
  // With no team or only two the defence is incomplete, and the teams that attack stand in for it;
  // four cards in each team shown are the sign of that.
  for (const size_t teams : {0, 2}) { // of the three that should defend
    proto::UserDeckInfo defence{.deck_type = DeckType::ArenaTrinityDefence, .deckid = 1};
    defence.decks.assign(attack.decks.begin(), attack.decks.begin() + ptrdiff_t(teams));
    turn.Put(defence);
    stand();
    const rocache::ReadOnlyArenaUser seen = ShowPlace(turn, trinity, place);
    EXPECT_EQ(seen.battle_user.userid, own) << teams;
    for (const auto& team : seen.battle_user.player.decks) EXPECT_EQ(team.cards.size(), 4u) << "those that attack";
  }
}

} // namespace
