// The map of the recapture event: what a player and the guild reach there, and what is refused.
#include "records/methods/Cards.h"
#include "records/methods/Guilds.h"
#include "records/methods/Home.h"
#include "records/methods/RecaptureBattle.h"
#include "records/player/Battles.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/People.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Recapture.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::HasSubstr;

namespace {

// Plays the recapture event by its requests and reads the guild's map where the replies don't tell
// enough. A battle takes two steps: a request to start it, then a result in ended_battles that the
// request to end it turns into gauge, score and rewards. The rest is driven by the clock, since
// the battles of guild members, rankings and payments appear as time passes. Asking for the home
// screen or the map also hands out what is due, so the order of such requests decides what a test
// sees.
struct RecaptureTest : ServerRulesTest {
  static constexpr int32_t firstPlace = 101, secondPlace = 102;
  static constexpr int64_t guild = 1;

  RecaptureTest() {
    // The event has decks of its own. Four copies of the common deck 101 get the ids 1 to 4, so
    // that tests can change decks when one has fought enough for the day.
    const auto deck = turn.Find<proto::UserDeckInfo>(DeckType::Common, int16_t{101}).value();
    for (const int16_t id : {1, 2, 3, 4}) {
      turn.Put(proto::UserDeckInfo{.deck_type = DeckType::RecaptureBattle, .deckid = id, .decks = deck.decks});
    }
    // An empty guild record leaves the player without a guild. Tests that need one put their own
    // record or join.
    turn.Put(proto::UserGuildInfo());
  }

  proto::GetEventRecaptureBattleTopReceiveData Top() { return Get(proto::GetEventRecaptureBattleTopSendData{6}); }

  // Where the guild has still to fight, and nobody does.
  int32_t FreePlace() {
    // The map is reckoned for the present moment, so the answer may be outdated as soon as the
    // clock moves on.
    const GuildMap map = MapNow(turn, RecaptureEvent(turn).value());
    for (const auto& place : map.locations) {
      const bool isFree = place.location_base.complete_count == 0 && place.battle_user.empty();
      if (isFree && map.IsOpen(place, turn.Now())) return place.location_base.recapture_battle_locationid;
    }
    // No place has the id 0, so it tells the caller that nothing is free.
    return 0;
  }

  // Begins a battle there, which then ends like that.
  proto::EndEventRecaptureBattleReceiveData Fight(int32_t location, int32_t deck, GameResult result = GameResult::Win,
                                                  int32_t seconds = 0) {
    // Two empty lists mean that the battle was accepted. A cancelled start would name its reason
    // here, and the result below would belong to no battle.
    EXPECT_EQ(Ask(proto::StartEventRecaptureBattleSendData{location, deck}),
              R"({"cancel_reason":[],"battle_user":[]})");
    // Time may pass between start and end, in which guild members go on fighting. By default both
    // happen at the same moment.
    clock.Pass(seconds);
    // Replaces whatever battles had ended before, so that the request finds just this one. The
    // party's 5 comes back later as nowhp of the deck, and the 10 actions decide how many turns
    // are left for the score.
    turn.player->ended_battles = {{.battle_type = BattleType::RecaptureBattle,
                                   .contentid = location,
                                   .game_result = result,
                                   .deckid = deck,
                                   .action_count = 10,
                                   .party = {{{0, 5, {}}, 100, 0}},
                                   .enemies = {{{0, 0, {}}, 100, 0}}}};
    return Get(proto::EndEventRecaptureBattleSendData());
  }
};

TEST_F(RecaptureTest, APlaceIsTakenAlone) {
  EXPECT_EQ(Top().total_gauge, 0) << "nobody helps without a guild";
  EXPECT_THAT(Ask(proto::StartEventRecaptureBattleSendData{secondPlace, 1}), HasSubstr("refused")) << "still locked";
  // A defeat is accepted and adds nothing to the gauge, but it uses up one of the deck's three
  // battles of the day.
  EXPECT_EQ(Fight(firstPlace, 1, GameResult::Lose).get_gauge, 0);
  const auto won = Fight(firstPlace, 1);
  EXPECT_EQ(won.get_gauge, 100);
  EXPECT_EQ(won.location_base.enemies.at(0).keep.at(0).maxhp, 0) << "it is marked as beaten";
  EXPECT_FALSE(won.drop_rewards.empty());
  EXPECT_GT(Held(turn, RewardType::MoneyEventPoint, 0, 6), 0) << "which the event's own stall takes";
  EXPECT_EQ(won.score_detail.at(0).score_point, 110);
  // Twenty turns at 2% make 40% of the 110 points above, which is 44.
  EXPECT_EQ(won.score_detail.at(2).score_point, 44) << "2% for each of 20 turns that were left";
  EXPECT_EQ(won.score, SumOf(won.score_detail));
  EXPECT_FALSE(won.is_retry.empty());
  const auto deck = turn.Find<proto::UserDeckInfo>(DeckType::RecaptureBattle, int16_t{1}).value();
  EXPECT_EQ(deck.keeps.at(0).keep.at(0).bprms[0].nowhp, 5) << "wounds stay";
  Fight(firstPlace, 1);
  // Deck 1 has lost once and won twice by now. The limit goes by deck and not by place: further
  // down eight battles are fought here on one day, two with each of the four decks.
  EXPECT_THAT(Ask(proto::StartEventRecaptureBattleSendData{firstPlace, 1}), HasSubstr("refused"))
      << "three times a day";

  GoOn(1);
  // The first request tells of the reset and clears the flag, so the same request right after it
  // answers 0.
  EXPECT_EQ(Top().is_reset_deck_used.at(0), 1);
  EXPECT_EQ(Top().is_reset_deck_used.at(0), 0) << "told once";
  // Two victories stand from the day before, and eight more make ten. At 100 each they fill the
  // gauge of the place with 1000. The decks take turns as 3, 4, 1, 2 and so on, which keeps each
  // below its limit.
  for (int battle = 2; battle < 10; battle++) Fight(firstPlace, 1 + battle % 4);
  const auto taken = Top();
  EXPECT_EQ(taken.locations.at(0).location_base.complete_count, 1);
  // One taken place is a twelfth of the whole town, whose gauge ends at 1000. The division drops
  // the rest, which leaves 83.
  EXPECT_EQ(taken.total_gauge, 1000 / 12);
  ASSERT_EQ(taken.received_rewards.size(), 1u);
  EXPECT_EQ(taken.received_rewards[0].number, 1);
  EXPECT_TRUE(Top().received_rewards.empty()) << "given once";
  // A place that is already taken is no refusal but a normal reply with a reason, unlike the
  // locked place and the tired deck above.
  EXPECT_THAT(Get(proto::StartEventRecaptureBattleSendData{firstPlace, 1}).cancel_reason,
              testing::ElementsAre(RecaptureBattleCancelReason::Complete));
  // The same place was refused at the beginning. Taking the first one is what unlocked it.
  EXPECT_EQ(Fight(secondPlace, 1).get_gauge, 100) << "the way is free";

  const auto log = Get(proto::GetEventRecaptureBattleLogSendData{6, 1}).logs;
  // One defeat and ten victories were fought at the first place, eleven in all, and the entry that
  // completes the place closes the list.
  ASSERT_EQ(log.size(), 11u);
  EXPECT_EQ(log.back().damage_log_type, RecaptureBattleDamageLogType::Complete);
  EXPECT_FALSE(log.back().deck.at(0).slots.empty());
}

TEST_F(RecaptureTest, LentCardsEarnWhatTheyPromise) {
  // The lent cards go to deck 3, so the battle has to be fought with that deck for them to earn
  // anything.
  ASSERT_EQ(Ask(proto::SetRentalDeckSendData{DeckType::RecaptureBattle, 3, 1}), "{}");
  EXPECT_GT(Fight(firstPlace, 3).score_detail.at(1).score_point, 0);
  const auto log = Get(proto::GetEventRecaptureBattleLogSendData{6, 1}).logs;
  EXPECT_EQ(log.at(0).deck.at(0).slots.at(1).battle_cardid, 100800101) << "the guild sees who fought";
}

TEST_F(RecaptureTest, TheGuildFightsAlong) {
  turn.Put(proto::UserGuildInfo{.cache_guildid = guild});
  // Both numbers are taken before the day changes. Afterwards the old total has to come back as
  // prev_total_gauge, while the new one has grown without any battle of the player.
  const int32_t before = Top().total_gauge;
  const size_t battles = Get(proto::GetEventRecaptureBattleLogSendData{6, -1}).logs.size();
  GoOn(1);
  const auto top = Top();
  EXPECT_GT(top.total_gauge, before);
  EXPECT_EQ(top.prev_total_gauge, before);
  const auto logs = Get(proto::GetEventRecaptureBattleLogSendData{6, -1}).logs;
  EXPECT_GT(logs.size(), battles);
  EXPECT_GT(logs.back().deck_power, 0);

  // Each guild has a map of its own, and they are compared.
  const auto rankings = Get(proto::GetEventRecaptureBattleRankingSendData{6}).ranking_infos;
  ASSERT_EQ(rankings.size(), 2u);
  EXPECT_EQ(rankings[0].ranking_users.size(), AllGuilds(turn).size());
  EXPECT_GT(rankings[0].score_point, rankings[1].score_point) << "all days against today";
  EXPECT_EQ(rankings[0].ranking_rank.size(), 1u);
  const auto days = Get(proto::GetEventRecaptureBattleDailyGuildGroupRankingDetailSendData{6}).ranking_infos;
  EXPECT_FALSE(days.empty());
  EXPECT_GT(days.back().daily_score, 0);

  // Without the guild the player looks at another map. The old total belongs to the former one and
  // must not be compared with it.
  Leave(turn, *FindGuild(turn, guild), turn.player->userid, turn.Now(), GuildChatSystemInfoType::ExileAuto);
  EXPECT_EQ(Top().prev_total_gauge, 0) << "the town of those who come from elsewhere hasn't become darker";
}

TEST_F(RecaptureTest, SixVictoriesADayTakeTheWholeTownInEachGuild) {
  const auto event = RecaptureEvent(turn).value();
  const int64_t start = event.main_schedule.start_time, end = event.main_schedule.end_time;
  for (const Guild& each : AllGuilds(turn)) {
    // A reference to the stored list of battles. It is emptied for each guild, so that the battles
    // of the one before don't count.
    auto& fights = ProgressIn(turn, event).fights;
    fights.clear();
    // A sixth of a day is four hours. The first battle falls four hours after the start, and none
    // falls on the end itself.
    for (int64_t time = start + day / 6; time < end; time += day / 6) {
      fights.push_back({.guildid = each.info.guildid, .time = time, .is_won = 1, .deck = {}});
    }
    EXPECT_EQ(MapOf(turn, each.info.guildid, start, end).TotalGauge(), 1000) << each.info.name;
  }
}

TEST_F(RecaptureTest, ALastBossIsAwaited) {
  const auto event = RecaptureEvent(turn).value();
  // A copy of the map, so the changes below stay within this test.
  GuildMap map = MapNow(turn, event);
  for (auto& place : map.locations) {
    if (place.location_base.location_type != RecaptureBattleLocationType::RaidLastBoss) {
      // With every other place taken, time is the one thing left that can keep the last boss
      // closed.
      place.location_base.complete_count = 1;
      continue;
    }
    EXPECT_FALSE(map.IsOpen(place, event.main_schedule.start_time)) << place.location_base.name;
    // Three days before the end the waiting is over, given that the other places are taken.
    EXPECT_TRUE(map.IsOpen(place, event.main_schedule.end_time - 3 * day)) << place.location_base.name;
  }
}

TEST_F(RecaptureTest, PlacesAreTakenAndPaid) {
  turn.Put(proto::UserGuildInfo{.cache_guildid = guild});
  // Asking for the home screen is what pays the rankings, so each call of this may change the
  // presents.
  const auto home = [this] { return Get(proto::GetHomeSendData{{true}}).ranking_results; };
  while (Get(proto::GetEventRecaptureBattleRankingSendData{6}).ranking_infos.at(1).score_point == 0) clock.Pass(3600);
  EXPECT_TRUE(home().empty()) << "the first day";
  GoOn(2);
  // Counted after the days have passed, since a new day may send presents of its own, and before
  // home() pays.
  const size_t presents = turn.player->presents.size();
  const auto yesterday = home();
  // The reply shows one day, yet both days that went by are paid. That is why at least two
  // presents are expected below.
  ASSERT_EQ(yesterday.size(), 1u) << "and the day before is paid, too";
  EXPECT_GT(yesterday[0].rank, 0);
  EXPECT_GE(turn.player->presents.size(), presents + 2);
  EXPECT_TRUE(home().empty()) << "once a day";
}

TEST_F(RecaptureTest, SomebodyMayFightThere) {
  turn.Put(proto::UserGuildInfo{.cache_guildid = guild});
  const auto event = RecaptureEvent(turn).value();
  int32_t fighting = 0;
  // Steps of 120 seconds, 360 times, cover twelve hours. Much longer steps could jump over a
  // battle between two looks at the map.
  for (int tries = 0; tries < 360 && fighting == 0; tries++) { // each has a battle in half a day
    clock.Pass(120);
    for (const auto& location : MapNow(turn, event).locations) {
      if (!location.battle_user.empty()) fighting = location.location_base.recapture_battle_locationid;
    }
  }
  ASSERT_NE(fighting, 0);
  // No time passes after the search, so the battle found there is still going on.
  const auto refused = Get(proto::StartEventRecaptureBattleSendData{fighting, 1});
  EXPECT_THAT(refused.cancel_reason, testing::ElementsAre(RecaptureBattleCancelReason::Battle));
  EXPECT_FALSE(refused.battle_user.at(0).name.empty());
}

TEST_F(RecaptureTest, TwoPlayersFightAtDifferentPlaces) {
  turn.Put(proto::UserGuildInfo{.cache_guildid = guild});
  // A copy, because turn.player points to somebody else soon. The second player gets the same
  // guild and the same decks from it.
  const auto belongings = turn.player->belongings;
  const int32_t place = FreePlace();
  ASSERT_TRUE(Get(proto::StartEventRecaptureBattleSendData{place, 1}).cancel_reason.empty());
  // The first player stays in the common state with the battle still running, and that is what the
  // second one runs into.
  turn.player = &common.state.Add("another device");
  turn.player->belongings = belongings;
  EXPECT_THAT(Get(proto::StartEventRecaptureBattleSendData{place, 1}).cancel_reason,
              testing::ElementsAre(RecaptureBattleCancelReason::Battle));
  EXPECT_NE(FreePlace(), place);
  clock.Pass(3600); // nobody fights that long
  // FreePlace is asked again, as guild members may have taken or entered places during that hour.
  EXPECT_TRUE(Get(proto::StartEventRecaptureBattleSendData{FreePlace(), 1}).cancel_reason.empty());
}

TEST_F(RecaptureTest, WhoGivesUpKeepsNobodyFromThePlace) {
  turn.Put(proto::UserGuildInfo{.cache_guildid = guild});
  const int32_t place = FreePlace();
  ASSERT_TRUE(Get(proto::StartEventRecaptureBattleSendData{place, 1}).cancel_reason.empty());
  // Ends the play without any result. The clock stands still in this test, so the place is free at
  // once and not just after the hour that a forgotten battle would block it.
  EndPlay(turn, BattleType::RecaptureBattle);
  const auto belongings = turn.player->belongings;
  turn.player = &common.state.Add("another device");
  turn.player->belongings = belongings;
  EXPECT_TRUE(Get(proto::StartEventRecaptureBattleSendData{place, 1}).cancel_reason.empty());
}

// They go elsewhere: what the player has won there is the player's.
TEST_F(RecaptureTest, SomebodyWouldHaveFoughtThereMeanwhile) {
  turn.Put(proto::UserGuildInfo{.cache_guildid = guild});
  constexpr int32_t fight = 1200;
  const int64_t start = RecaptureEvent(turn)->main_schedule.start_time;
  // Reckons the map up to any time, even one ahead of the clock. This shows what the other members
  // will have done by then.
  const auto gaugeOf = [&](int32_t location, int64_t time) {
    for (const auto& place : MapOf(turn, guild, start, time).locations) {
      if (place.location_base.recapture_battle_locationid == location) return place.location_base.gauge;
    }
    return 0;
  };
  int32_t place = 0;
  for (int tries = 0; tries < 100 && place == 0; tries++) {
    clock.Pass(fight);
    const int32_t free = FreePlace();
    // Looks for a place whose gauge will grow within the next 1200 seconds though the player does
    // nothing. If FreePlace finds none, both sides are 0 and the search goes on.
    if (gaugeOf(free, turn.Now() + fight) > gaugeOf(free, turn.Now())) place = free;
  }
  ASSERT_NE(place, 0);
  // The battle lasts just as long as the span looked at above, so the victory of the other member
  // falls into it. The player's own must still count.
  EXPECT_GT(Fight(place, 1, GameResult::Win, fight).get_gauge, 0);
}

TEST_F(RecaptureTest, AGuildForTheEventIsPaidWhenItIsOver) {
  // An instant guild can't be joined on all days. Two weeks are the limit, so that the loop ends
  // even if the offer never comes.
  for (int days = 0; days < 14 && Get(proto::GetInstantGuildJoinSendData()).instant_guild_join_list.empty(); days++) {
    GoOn(1);
  }
  const auto types = Get(proto::GetInstantGuildJoinSendData()).instant_guild_join_list;
  ASSERT_EQ(types.size(), 1u);
  ASSERT_EQ(Ask(proto::JoinInstantGuildSendData{types[0].instant_guild_typeid}), "{}");
  Get(proto::GetHomeSendData{{true}});
  Fight(FreePlace(), 1);
  // Noted before the player joins a usual guild. The owner of the map must stay the same
  // afterwards.
  const int64_t map = MapOwner(turn, GameDay(turn, turn.Now()));
  JoinGuild(guild);
  EXPECT_EQ(MapOwner(turn, GameDay(turn, turn.Now())), map) << "who finds a guild meanwhile leaves nobody alone";
  const auto members = Get(proto::GetRankingInstantGuildInGuildSendData{{}, map}).ranking_instant_guild_in_guild_infos;
  // One member carries a guild, which fits the player who has just joined one.
  EXPECT_EQ(std::ranges::count_if(members, [](const auto& member) { return !member.guild_info.empty(); }), 1);
  // Kept before the clock moves, since the event found later may already be its next turn. It is
  // the end of schedule and not of main_schedule that counts here.
  const int64_t end = RecaptureEvent(turn)->schedule.end_time;
  while (turn.Now() < end) GoOn(1);
  EXPECT_FALSE(Get(proto::GetHomeSendData{{true}}).ranking_results.empty()) << "the last day";
  // Ranking presents with an item belong to a whole turn, those with the event's money to a single
  // day. The type tells them apart.
  EXPECT_EQ(std::ranges::count_if(turn.player->presents,
                                  [](const proto::PresentInfo& present) {
                                    return present.reason == PresentBoxReason::Ranking &&
                                           present.reward.type == RewardType::Item;
                                  }),
            1)
      << "and the whole turn";
}

TEST_F(RecaptureTest, WhoOnlyComesOnTheLastDayIsPaidEachTime) {
  JoinGuild(guild);
  for (int turns = 0; turns < 3; turns++) {
    // At least one day passes in each round. Without that the second round would stop at once, as
    // it begins on the last day of the turn before.
    do {
      GoOn(1);
    } while (RecaptureEvent(turn)->main_schedule.end_time - turn.Now() > day);
    // The comparison gives 0 in the first turn and 1 later on: the hall tells of the turn before,
    // and the first has none.
    EXPECT_EQ(Get(proto::GetTopGuildSendData()).recapture_battle_result.size(), turns > 0) << turns;
    // The visit to the map makes the player take part in this turn. It comes after the check, so
    // that the result shown there can only stem from earlier ones.
    Top();
  }
}

TEST_F(RecaptureTest, TheEventEnds) {
  // Starts the play directly and adds no ended battle, so the request to end it has nothing to
  // reckon.
  BeginPlay(turn, BattleType::RecaptureBattle, firstPlace);
  EXPECT_THAT(Get(proto::EndEventRecaptureBattleSendData()).cancel_reason,
              testing::ElementsAre(RecaptureBattleCancelReason::CancelBattle))
      << "nobody fought";
  while (IsRunning(turn, RecaptureEvent(turn)->main_schedule)) clock.Pass(3600);
  // Past main_schedule no battle begins any more, even though the map can still be looked at.
  EXPECT_THAT(Get(proto::StartEventRecaptureBattleSendData{firstPlace, 1}).cancel_reason,
              testing::ElementsAre(RecaptureBattleCancelReason::EventEnd));
  EXPECT_THAT(Ask(proto::GetEventRecaptureBattleTopSendData{6}), testing::Not(HasSubstr("refused"))) << "still shown";
}

TEST_F(RecaptureTest, WhoComesOrGoesChangesNothingOfWhatHasBeen) {
  JoinGuild(guild);
  GoOn(2);
  Guild& own = *GuildOf(turn, turn.player->userid);
  // Compares the whole reply as text, so a change in any entry would be noticed.
  const auto log = [this] { return Ask(proto::GetEventRecaptureBattleLogSendData{6, -1}); };
  const std::string before = log();
  const auto battles = MapNow(turn, RecaptureEvent(turn).value()).battles;
  ASSERT_FALSE(battles.empty());
  const PersonRow* best = nullptr;
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    // People of the table have the negative of their key as user id. The search takes the one of
    // highest rank who isn't a member yet.
    if (!FindMember(own, -person.key) && (!best || person.rank > best->rank)) best = &person;
  }
  Join(turn, own, -best->key, turn.Now());
  // Whoever fought the first battle has at least one on record, so a loss of old battles would
  // show.
  Leave(turn, own, battles[0].userid, turn.Now(), GuildChatSystemInfoType::Exile);
  EXPECT_EQ(log(), before);
  GoOn(1);
  const auto later = MapNow(turn, RecaptureEvent(turn).value()).battles;
  const auto fightsOf = [](const auto& all, int32_t userid) {
    return std::ranges::count(all, userid, &MapBattle::userid);
  };
  EXPECT_GT(fightsOf(later, -best->key), 0);
  // The same count as before, not 0: what the exiled one fought stays, and nothing is added after
  // they left.
  EXPECT_EQ(fightsOf(later, battles[0].userid), fightsOf(battles, battles[0].userid));
}

TEST_F(RecaptureTest, WhoMissesATurnIsStillPaidForTheOneBefore) {
  JoinGuild(guild);
  // The player is seen at home and on the map in this turn, and then stays away for 30 days.
  Get(proto::GetHomeSendData{{true}});
  Top();
  GoOn(30);
  const auto itemsPaid = [this] {
    Get(proto::GetHomeSendData{{true}});
    // Counts all presents and not just new ones. The same 1 after a second request therefore means
    // that nothing was paid twice.
    return std::ranges::count_if(turn.player->presents, [](const proto::PresentInfo& present) {
      return present.reason == PresentBoxReason::Ranking && present.reward.type == RewardType::Item;
    });
  };
  EXPECT_EQ(itemsPaid(), 1) << "only whole turns give any";
  EXPECT_EQ(itemsPaid(), 1) << "once";
}

// Alone in their guild: nobody else earns anything meanwhile.
TEST_F(RecaptureTest, WhoHasFoughtIsPaidHoweverLongTheyStayAway) {
  constexpr int32_t tookPart = 60006201;
  // A new guild has nobody but the player, so whatever is paid stems from the one battle below.
  ASSERT_EQ(Ask(proto::CreateGuildSendData{.name = "ひとりの会", .comment = "ひとり"}), "{}");
  Get(proto::GetHomeSendData{{true}});
  Fight(firstPlace, 1);
  GoOn(30);
  Get(proto::GetHomeSendData{{true}});
  // The event's own money marks the payment for a day. Thirty days went by, and only the one with
  // a battle is paid.
  const auto isForDay = [](const proto::PresentInfo& present) {
    return present.reason == PresentBoxReason::Ranking && present.reward.type == RewardType::MoneyRecaptureBattle;
  };
  EXPECT_EQ(std::ranges::count_if(turn.player->presents, isForDay), 1);
  const auto& titles = GuildOf(turn, turn.player->userid)->titles;
  EXPECT_TRUE(std::ranges::count(titles, tookPart, [](const auto& title) { return title.guild_title.guild_titleid; }));
}

TEST_F(RecaptureTest, WhatNobodyFetchedFromTheMapComesAfterwards) {
  JoinGuild(guild);
  Get(proto::GetHomeSendData{{true}});
  // This visit already hands out what was taken so far. Those rewards must not be sent again
  // later.
  const size_t fetched = Top().received_rewards.size();
  while (IsRunning(turn, RecaptureEvent(turn)->main_schedule)) clock.Pass(3600);
  const proto::EventTopCacheInfo event = RecaptureEvent(turn).value();
  size_t taken = 0;
  // Each taken place is worth one reward, so the sum tells how many there are in all. With 8 taken
  // and 3 fetched, 5 presents have to come.
  for (const auto& place : MapNow(turn, event).locations) taken += place.location_base.complete_count;
  // If nothing had been left on the map, the comparisons below would prove nothing.
  ASSERT_GT(taken, fetched);
  const auto gemsSent = [this] {
    Get(proto::GetHomeSendData{{true}});
    return size_t(std::ranges::count_if(turn.player->presents, [](const proto::PresentInfo& present) {
      return present.reason == PresentBoxReason::Recapture && present.reward.type == RewardType::PaypointFree;
    }));
  };
  EXPECT_EQ(gemsSent(), 0u) << "the map still shows them";
  OpenEvents();
  GoOn(1);
  EXPECT_TRUE(HasEarned(RewardType::PaypointFree, 50)) << "the mission to take four places";
  // Counted by the reason Recapture, so the gems of the mission above don't disturb the number.
  EXPECT_EQ(gemsSent(), taken - fetched);
  GoOn(1);
  EXPECT_EQ(gemsSent(), taken - fetched) << "once";
}

TEST_F(RecaptureTest, WhoIsExiledAfterwardsIsPaidForTheGuildTheyFoughtFor) {
  constexpr int64_t best = 10;
  JoinGuild(guild);
  Get(proto::GetHomeSendData{{true}});
  Fight(FreePlace(), 1);
  while (IsRunning(turn, RecaptureEvent(turn)->main_schedule)) clock.Pass(3600);
  const auto place = [this] {
    return Get(proto::GetEventRecaptureBattleRankingSendData{6}).ranking_infos.at(0).ranking_rank;
  };
  // Read while the player is still a member, to be compared after the change of guild.
  const auto former = place();
  Leave(turn, *FindGuild(turn, guild), turn.player->userid, turn.Now(), GuildChatSystemInfoType::ExileAuto);
  JoinGuild(best);
  EXPECT_EQ(place(), former);
  EXPECT_TRUE(Get(proto::GetTopGuildSendData()).recapture_battle_result.empty()) << "this hall tells of its own map";
  // One item present in all: the new guild's result for the same turn must not be paid on top.
  EXPECT_EQ(std::ranges::count_if(turn.player->presents,
                                  [](const proto::PresentInfo& present) {
                                    return present.reason == PresentBoxReason::Ranking &&
                                           present.reward.type == RewardType::Item;
                                  }),
            1);
}

TEST_F(RecaptureTest, PeopleWithoutAGuildFightAlongWhereTheyAreWelcome) {
  ASSERT_EQ(Ask(proto::CreateGuildSendData{.name = "灯りの下",
                                           .style = GuildStyle::Casual,
                                           .activity_time = GuildActivityTimeType::Night,
                                           .request_type = GuildRequestType::NeedPermit,
                                           .comment = "よろしく"}),
            "{}");
  Guild& own = *GuildOf(turn, turn.player->userid);
  // Lets days pass, visits the map and returns a copy of its battles, so an earlier list stays as
  // it was when a later one is fetched.
  const auto battlesOf = [this](int days) {
    GoOn(days);
    Top();
    return MapNow(turn, RecaptureEvent(turn).value()).battles;
  };
  EXPECT_TRUE(battlesOf(2).empty());
  // Changed directly in the guild. Until then the map stays empty, as the player is the only
  // member and doesn't fight.
  own.info.is_allow_instant = 1;
  const auto battles = battlesOf(2);
  ASSERT_FALSE(battles.empty());
  EXPECT_GT(battles[0].time, turn.Now() - 2 * day) << "not before they were welcome";
  // Guests fight along without becoming members.
  EXPECT_EQ(own.members.size(), 1u);
  EXPECT_TRUE(PeopleAt(turn, own, turn.Now()).empty()) << "other events are only for members";

  // Who stays for good still fights once at a time, and who finds another guild only for that one.
  const auto other = std::ranges::find_if(battles, [&](const auto& one) { return one.userid != battles[0].userid; });
  // The iterator is read further down, so there has to be a second person among the guests.
  ASSERT_NE(other, battles.end());
  const int64_t found = turn.Now();
  // The first guest becomes a member here, the other one joins a different guild at the same
  // moment.
  Join(turn, own, battles[0].userid, found);
  Join(turn, *FindGuild(turn, guild), other->userid, found);
  std::set<std::pair<int32_t, int64_t>> fights;
  for (const MapBattle& battle : battlesOf(2)) {
    // A guest who is now a member could be reckoned twice for the same moment. The pair of user
    // and time would then already be in the set.
    EXPECT_TRUE(fights.emplace(battle.userid, battle.time).second);
    // Battles within a day after the change are let pass; from then on the other one must no
    // longer appear.
    EXPECT_FALSE(battle.userid == other->userid && battle.time > found + day);
  }
  EXPECT_GT(fights.size(), battles.size());
}

} // namespace
