// The event in which guilds fight floods: what opens when, what battles bring to players and guilds, and the rankings.
#include "records/methods/FloodCoop.h"
#include "records/methods/Home.h"
#include "records/methods/Rooms.h"
#include "records/player/Battles.h"
#include "records/player/Story.h"
#include "servers/battle/Parties.h"
#include "servers/battle/Room.h"
#include "servers/rules/Coops.h"
#include "servers/rules/Floods.h"
#include "servers/rules/Goods.h"
#include "servers/rules/GuildBoosts.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Stories.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// Each test starts in the first season of a running flood, at a rank that opens the first quest
// and with three tickets. Battles are mostly not fought: Receive and Reach write their outcome
// into the player's records.
struct FloodsTest : ServerRulesTest {
  static constexpr int32_t event = 2, first = 2000201, second = 2000202, endless = 3000201;
  static constexpr int64_t guild = 1;
  static constexpr int32_t withOthers = 100000007; // a mission
  // Counted in the flood's cycle of 28 days. From here the second season is 2 days away, and after
  // 9 days the event answers no more requests.
  static constexpr int daysBefore = 14;

  FloodsTest() {
    common.chance = Chance(7);
    // The days must pass before Top is asked, as it is refused while no flood is on.
    GoOn(daysBefore);
    SetRank(50);
    Top(); // brings tickets
  }

  void SetRank(int32_t rank) {
    auto status = Status();
    status.rank = rank;
    turn.Put(status);
  }
  // More than a look: the first call of a day also brings that day's tickets, so tests that count
  // tickets mind when they make it.
  proto::GetEventFloodCoopTopReceiveData Top() { return Get(proto::GetEventFloodCoopTopSendData{event}); }
  int32_t Tickets() { return int32_t(Held(turn, RewardType::MoneyFloodCoopTicket, 0, event)); }
  // Gives the raw reply, so that a test can read a refusal in it; a granted start costs one
  // ticket.
  std::string Start(int32_t coopid) { return Ask(proto::StartEventFloodCoopSendData{coopid, 101}); }

  // A battle that has ended so is paid out.
  proto::ReceiveEventFloodCoopRewardListReceiveData Receive(int32_t coopid, GameResult result, int64_t damage = 0,
                                                            const std::string& rank = "") {
    const auto now = int32_t(turn.Now());
    CoopGame game{.history = {coopid, result, now, now}, .members = {}, .damage_battle = {}};
    game.members.push_back({.member = {}, .attack_ctb = 30, .offer_ctb = 5, .attack_damage = damage});
    // Without the player's id here the shares would belong to nobody.
    game.members[0].member.userid = turn.player->userid;
    if (!rank.empty()) game.damage_battle = {{rank, damage}};
    // Replaces all earlier games, so the reply tells of this one alone, found by its time.
    turn.player->coop_games = {game};
    return Get(proto::ReceiveEventFloodCoopRewardListSendData{{game.history.history_time}});
  }
  std::string Open() {
    std::string open;
    // One digit for each quest in the order of the list, 1 for open: "1101" means that just the
    // third is locked.
    for (const proto::CoopInfo& coop : Top().coops) open += coop.is_lock.at(0) ? "0" : "1";
    return open;
  }
  static int32_t Sum(const std::vector<cache::RewardSimple>& rewards, RewardType type) {
    int32_t sum = 0;
    for (const cache::RewardSimple& reward : rewards) sum += reward.type == type ? reward.num : 0;
    return sum;
  }
  // So far, when the player comes home.
  int64_t GuildPlacesPaid() {
    // Going home is what pays the places out, so it comes first. Presents stay in the box, so the
    // count grows over a test: a second 1 means that nothing was added.
    Ask(proto::GetHomeSendData());
    return std::ranges::count_if(turn.player->presents, [](const proto::PresentInfo& present) {
      return present.reason == PresentBoxReason::Ranking && present.reward.type == RewardType::MoneyGuild;
    });
  }
  // As if the player had done so much damage in this season.
  void Reach(int64_t damage, int64_t guildid = guild) {
    // Throws if no flood is on, which ends the test. The record goes to the season of this moment,
    // so tests let days pass between two calls to fill two seasons. A guildid of 0 means that the
    // player had no guild.
    const Flood flood = FindFlood(turn, event).value();
    ProgressIn(turn, flood).bests.push_back({flood.Now().number, guildid, damage, {}});
  }
};

TEST_F(FloodsTest, QuestsOpenByRankVictoriesAndSeasons) {
  SetRank(9);
  EXPECT_EQ(Open(), "0000");
  EXPECT_THAT(Start(first), HasSubstr("refused"));
  SetRank(50);
  EXPECT_EQ(Open(), "1000");
  EXPECT_EQ(Start(first), R"({"close_time":0})");
  EXPECT_EQ(Tickets(), 2);
  // The story doesn't exist for the player until the first victory creates it. Once read, it
  // brings the next one in closed, which waits for a victory in the second quest.
  EXPECT_FALSE(turn.Find<proto::UserStoryInfo>(400020101));

  const auto won = Receive(first, GameResult::Win);
  EXPECT_EQ(won.coops.at(1).is_lock.at(0), 0);
  EXPECT_EQ(turn.Find<proto::UserMissionInfo>(withOthers)->num, 1) << "there are no other co-op battles meanwhile";
  EXPECT_EQ(turn.Find<proto::UserStoryInfo>(400020101)->state, StoryState::Open);
  ClearStory(turn, 400020101);
  EXPECT_EQ(turn.Find<proto::UserStoryInfo>(400020102)->state, StoryState::Close) << "another victory opens it";
  // A defeat brings no event rewards and opens nothing, so the quests still stand as the first
  // victory left them.
  EXPECT_TRUE(Receive(second, GameResult::Lose).receive_histories.at(0).reward.event_rewards.empty());
  EXPECT_EQ(Open(), "1101");
  Receive(second, GameResult::Win);
  EXPECT_EQ(turn.Find<proto::UserStoryInfo>(400020102)->state, StoryState::Open);
  EXPECT_EQ(Open(), "1101") << "the third one comes with the second season";
  GoOn(2);
  EXPECT_EQ(Top().season_infos.at(0).season, 2);
  EXPECT_EQ(Open(), "1111");
  GoOn(7);
  EXPECT_THAT(Ask(proto::GetEventFloodCoopTopSendData{event}), HasSubstr("refused"));
  EXPECT_THAT(Start(first), HasSubstr("refused"));

  constexpr int turnOfEvent = 28;
  // 28 - 2 - 7 = 19 days, which with the 9 already gone make one whole cycle: the same day of the
  // next flood.
  GoOn(turnOfEvent - 2 - 7);
  const auto givenUp = Receive(first, GameResult::Retire);
  EXPECT_EQ(givenUp.season_info.season, 1) << "the next flood begins anew for who gives up, too";
  // Victories of the last flood and its second season no longer count, so the third quest is
  // locked again.
  EXPECT_EQ(givenUp.coops.at(2).is_lock.at(0), 1);
}

TEST_F(FloodsTest, AnUnfoughtRoomGivesItsTicketBack) {
  const proto::CreateActionsvRoomSendData book{.worker_type = WorkerType::EventFloodCoop, .is_rematch = {}};
  // Once with the battle only begun and once with a room booked for it. In both the ticket goes
  // from 3 to 2 and back to 3.
  for (const bool isInRoom : {false, true}) {
    Start(first);
    EXPECT_EQ(Tickets(), 2);
    if (isInRoom) EXPECT_THAT(Ask(book), Not(HasSubstr("refused")));
    Ask(proto::EndEventFloodCoopSendData());
    EXPECT_EQ(Tickets(), 3);
    EXPECT_FALSE(common.rooms.OfUser(turn.player->userid));
  }
  Start(first);
  Start(second); // is still closed: nothing has changed
  EXPECT_EQ(Tickets(), 2);
  // The unfought battle gives its ticket back, 2 to 3, and the new one takes it again, 3 to 2.
  // Without the first step there would be 1 left.
  Start(first);
  EXPECT_EQ(Tickets(), 2) << "the one that was broken off doesn't count";
  // Marks the battle as fought without playing it, so that ending it returns nothing.
  SetPlay(turn, *FindPlay(turn, BattleType::EventFloodCoop), PlayBattleContentState::BattleEnd, PlayStoryState::None);
  Ask(proto::EndEventFloodCoopSendData());
  EXPECT_EQ(Tickets(), 2) << "it was fought";
  Top();
  EXPECT_EQ(Tickets(), 2);
  GoOn(1);
  Top();
  // 2 were left and the new day brings 3. The call to Top before it, on the same day, brought
  // none.
  EXPECT_EQ(Tickets(), 5) << "each day brings some";
}

TEST_F(FloodsTest, ARoomIsFoundOnlyByWhoCanFightThere) {
  Start(first);
  const int32_t number = Get(proto::CreateActionsvRoomSendData{WorkerType::EventFloodCoop, 0, {}}).res.number;
  // Copied before turn.player points to the new player, who gets the same belongings but is
  // somebody else to the room.
  const auto belongings = turn.player->belongings;
  turn.player = &common.state.Add("another device");
  turn.player->belongings = belongings;
  const proto::SearchEventFloodCoopRoomSendData search{.room_number = number};
  EXPECT_EQ(Get(search).rooms.size(), 1u);
  // The rank at which no quest is open, so the same search is now turned down with the reason.
  SetRank(9);
  EXPECT_THAT(Ask(search), HasSubstr("まだ開いていません"));
}

// The room was lost with the servers.
TEST_F(FloodsTest, WhoClosedTheGameInABattleHearsThatTheTicketIsBack) {
  Start(first);
  // The player's record says that a battle is being played, but no room exists for it, as after a
  // restart.
  turn.Put(proto::UserBattleInfo{.worker_type = WorkerType::EventFloodCoop, .play_state = BattleState::Play});
  EXPECT_FALSE(HasLeftBattle(turn));
  std::string told;
  // All messages are joined, as other news may come before the one that matters.
  for (const auto& news : Get(proto::GetHomeSendData{{}}).info) told += news.message;
  EXPECT_THAT(told, AllOf(HasSubstr("部屋"), HasSubstr("もどっています"))) << "nobody need have fought there";
  Ask(proto::EndEventFloodCoopSendData()); // as home does
  EXPECT_EQ(Tickets(), 3);
}

TEST_F(FloodsTest, VictoriesRaiseTheGuildsBoosts) {
  EXPECT_EQ(
      Sum(Receive(first, GameResult::Win).receive_histories.at(0).reward.event_rewards, RewardType::GuildBattleBoost),
      0)
      << "there is no guild";
  JoinGuild(guild);
  const auto valueOf = [&](int32_t boostid) {
    for (const auto& boost : Top().event_info.event_coop_guild.boosts) {
      if (boost.boostid == boostid) return boost.value;
    }
    // No boost has this value, so a missing one can't pass for a match.
    return -1;
  };
  // Taken before the victory, to be compared by boost id: the new value must be the old one plus
  // the number in the reward.
  const auto before = BoostsOf(turn, *FindFlood(turn, event));
  const auto received = Receive(first, GameResult::Win);
  const auto& rewards = received.receive_histories.at(0).reward.event_rewards;
  const auto boost = std::ranges::find(rewards, RewardType::GuildBattleBoost, &cache::RewardSimple::type);
  ASSERT_NE(boost, rewards.end());
  const auto old = std::ranges::find(before, boost->id, &cache::GuildBoostCache::boostid);
  EXPECT_EQ(valueOf(boost->id), old->value + boost->num);
  EXPECT_EQ(received.event_infos.at(0).event_coop_guild.guild_point_guildid, guild);
  EXPECT_GT(received.event_infos.at(0).event_coop_guild.guild_point_score, 0);

  RaiseBoost(turn, 1, 1000);
  EXPECT_EQ(valueOf(1), 300) << "its highest value";
  std::vector<Fighter> usual = SampleParty(common.tables, 30), party = usual;
  // Works on the copy, so the usual party shows what was added: boost 1 at its limit of 300 gives
  // exactly 300 more hp_max, though 1000 was put in.
  Strengthen(turn, first, party);
  EXPECT_EQ(party[0].record.param.hp_max, usual[0].record.param.hp_max + 300);
}

// An endless one costs nothing, and so gives something once a day.
TEST_F(FloodsTest, EndlessFloodsPayOnceADay) {
  const auto rewardsOf = [&](GameResult result = GameResult::Win) {
    const auto reward = Receive(endless, result, 400'000, "A").receive_histories.at(0).reward;
    EXPECT_TRUE(reward.battle_rewards.empty());
    return reward.event_rewards;
  };
  // Comes first to show that giving up doesn't use up the day's payment: the victory after it
  // still brings its 40 points, and the one after that nothing.
  EXPECT_TRUE(rewardsOf(GameResult::Retire).empty()) << "as who gives up is told before";
  EXPECT_EQ(Sum(rewardsOf(), RewardType::FloodCoopPoint), 40);
  EXPECT_TRUE(rewardsOf().empty());
  GoOn(1);
  EXPECT_FALSE(rewardsOf().empty());
}

TEST_F(FloodsTest, DamageCountsForPlayerAndGuild) {
  JoinGuild(guild);
  const auto before = Top();
  // Without a score the player has no place, shown by an empty list rather than a 0.
  EXPECT_TRUE(before.ranking_infos.at(0).ranking.at(0).rank.empty());
  Reach(300'000);
  const auto top = Top();
  EXPECT_EQ(top.event_info.score, 300'000);
  EXPECT_EQ(top.season_infos[0].high_score, 300'000);
  // Compared with the score before, as the other members have scores of their own; the player's
  // damage is added in full.
  EXPECT_EQ(top.event_info.event_coop_guild.guild_score, before.event_info.event_coop_guild.guild_score + 300'000);
  EXPECT_EQ(top.ranking_infos[0].ranking[0].rank, std::vector<int32_t>{1}) << "others need the whole season";
  EXPECT_THAT(top.ranking_infos[0].ranking_range.at(0).rank_pers, ElementsAre(2, 10, 30, 60, 100));

  const auto players = Get(proto::GetEventFloodCoopSeasonRankingSendData{event, 1}).ranking_rank_infos.at(0);
  EXPECT_EQ(players.ranking_users[0].detail.ev_fcoop_season_ranking_user.at(0).userid, turn.player->userid);
  EXPECT_EQ(players.ranking_users[1].detail.ev_fcoop_season_ranking_user.at(0).other_users.size(), 2u);
  // The second season hasn't begun, so it has no ranking yet.
  EXPECT_THAT(Ask(proto::GetEventFloodCoopSeasonRankingSendData{event, 2}), HasSubstr("refused"));

  const auto guilds = Get(proto::GetEventFloodCoopGuildSeasonTotalRankingSendData{event});
  EXPECT_EQ(guilds.user_high_score, 300'000);
  EXPECT_EQ(guilds.ranking_rank_infos.at(0).score_point, top.event_info.event_coop_guild.guild_score);
  const auto members = Get(proto::GetEventFloodCoopGuildMemberSeasonRankingSendData{guild, event, 1});
  EXPECT_EQ(members.ranking_rank_infos.at(0).ranking_rank, std::vector<int32_t>{1});
  const auto& best = members.ranking_rank_infos[0].ranking_users.at(0);
  EXPECT_EQ(best.detail.ev_fcoop_season_ranking_user.at(0).userid, turn.player->userid);
  EXPECT_THAT(members.ranking_rank_infos[0].ranking_per_rewards, IsEmpty()) << "only the guild's place brings any";

  // When the season is over, its places are paid out.
  const size_t presents = turn.player->presents.size();
  GoOn(2);
  Ask(proto::GetHomeSendData());
  const size_t paid = turn.player->presents.size();
  EXPECT_GT(paid, presents);
  Ask(proto::GetHomeSendData());
  EXPECT_EQ(turn.player->presents.size(), paid) << "once";
}

TEST_F(FloodsTest, OnlyWhoStaysGetsTheScoreOfTheRoom) {
  const int32_t own = turn.player->userid;
  // The run that gives up comes first. A score kept by the other run would remain as the player's
  // best and hide the 0 expected here.
  for (const bool stays : {false, true}) {
    const std::shared_ptr<Room> room = common.rooms.Open(WorkerType::EventFloodCoop, endless, common.chance);
    for (const int32_t userid : {own, -1}) room->Add({.userid = userid}, SampleParty(common.tables, 30));
    Battle& battle = room->battle;
    battle.Add(GameSide::B, -9, "", EnemiesOf(common.tables, BattleType::EventFloodCoop, endless));
    battle.isEndless = true;
    battle.turnMax = 3;
    battle.BringWave();
    // Plays the battle without a room's steps: whenever a choice is needed, the battle's own
    // advice is carried out. turnMax ends it, as an endless one would otherwise go on.
    while (battle.GoOn() == Battle::Waits::ForOrder) {
      battle.CarryOut(battle.Advise(Battle::UsualMode()));
      // The companion -1 fights on, so there is damage in both runs and the 0 can only come from
      // giving up.
      if (!stays) battle.GiveUp(own);
    }
    ASSERT_GT(battle.TotalDamage(), 0);
    // Marks the member as one whose game is still to be kept, which KeepCoopGames does next.
    room->FindMember(own)->awaitsOutcome = true;
    KeepCoopGames(turn);
    EXPECT_EQ(FloodScoreOf(turn, *FindFlood(turn, event), own), stays ? battle.TotalDamage() : 0);
  }
}

TEST_F(FloodsTest, WhatTheLastBattleBroughtComesWhenItsPageHasClosed) {
  GoOn(6);
  const auto now = int32_t(turn.Now());
  CoopGame game{.history = {first, GameResult::Win, now, now}, .members = {}, .damage_battle = {}, .is_full = true};
  game.members.push_back({.member = {}, .attack_ctb = 30, .offer_ctb = 5});
  game.members[0].member.userid = turn.player->userid;
  turn.player->coop_games = {game};
  Get(proto::GetHomeSendData());
  // On the sixth day the event's page can still pay this out, so home leaves the game alone. A day
  // later the page is closed, and home pays it itself.
  EXPECT_EQ(turn.player->coop_games.size(), 1u) << "the page tells of it";
  GoOn(1);
  // Read after the last day has passed but before the visits that pay, so the difference is what
  // they brought.
  const int64_t coins = Held(turn, RewardType::MoneyCoop, 0);
  std::vector<std::string> told;
  for (int visit = 0; visit < 2; visit++) { // another thing may come first
    for (const auto& info : Get(proto::GetHomeSendData()).info) told.push_back(info.title);
  }
  EXPECT_THAT(told, testing::Contains("水門の大波"));
  EXPECT_GE(Held(turn, RewardType::MoneyCoop, 0), coins + 50) << "for the share in it, too";
}

// The missions of the guild are only for those who have done their share.
TEST_F(FloodsTest, MissionsFollowTheScores) {
  constexpr int32_t own50000 = 300020605, guild500000 = 300020607;
  const auto stateOf = [&](int32_t id) {
    // Missions change when they are judged, not when a score is written, so this comes before each
    // look.
    JudgeMissions(turn);
    return Mission(id).state;
  };
  JoinGuild(guild);
  EXPECT_EQ(stateOf(own50000), MissionState::Open);
  Reach(600'000);
  EXPECT_EQ(stateOf(own50000), MissionState::Clear);
  // 600,000 is enough for both missions by score, but the player's own record for the guild is
  // still missing. The record put in next clears it.
  EXPECT_EQ(stateOf(guild500000), MissionState::Open);
  turn.Put(proto::UserFloodCoopInfo{event, guild, 100});
  EXPECT_EQ(stateOf(guild500000), MissionState::Clear);
}

TEST_F(FloodsTest, WhatTheGuildReachesAfterTheLastVisitStillCounts) {
  constexpr int32_t fiftyVictories = 300020603;
  OpenEvents();
  JoinGuild(guild);
  turn.Put(proto::UserFloodCoopInfo{event, guild, 100});
  JudgeMissions(turn);
  // If it were already cleared, the payment below could come from this visit and not from what the
  // guild did later.
  ASSERT_EQ(Mission(fiftyVictories).state, MissionState::Open);
  GoOn(10);
  EXPECT_TRUE(HasEarned(RewardType::MoneyGuild, 300));
}

TEST_F(FloodsTest, WhoJoinsLaterHasWonNothingYet) {
  Guild& small = *FindGuild(turn, guild);
  // A guild this small can't have won much, so victories wrongly added with a new member would
  // show.
  small.members.resize(3);
  GoOn(2);
  const Flood flood = FindFlood(turn, event).value();
  const int32_t before = FloodVictoriesOf(turn, flood, small);
  EXPECT_GT(before, 0);
  // Joins in the middle of the flood: the days before it must not be counted for the guild, and
  // the number stays as it was.
  Join(turn, small, -20, turn.Now());
  EXPECT_EQ(FloodVictoriesOf(turn, flood, small), before);
}

TEST_F(FloodsTest, WhoIsExiledAfterwardsIsPaidForTheGuildTheyFoughtFor) {
  JoinGuild(guild);
  Reach(600'000);
  GoOn(2); // the season is over
  // Before any visit home, so when the places are paid the player has no guild, and just the one
  // noted with the score can tell whose place it was.
  Leave(turn, *FindGuild(turn, guild), turn.player->userid, turn.Now(), GuildChatSystemInfoType::ExileAuto);
  EXPECT_EQ(GuildPlacesPaid(), 1);
}

TEST_F(FloodsTest, WhatWasDoneAloneIsForTheGuildOfALaterBattle) {
  Reach(600'000, 0);
  JoinGuild(guild);
  const auto guildScore = [this] { return Top().event_info.event_coop_guild.guild_score; };
  const int64_t before = guildScore();
  // The score itself is no better, but the battle was fought as a member, and so the best of this
  // season, 600,000, passes to the guild.
  KeepScore(turn, Room(1, WorkerType::EventFloodCoop, endless, common.chance)); // a worse one
  EXPECT_EQ(guildScore(), before + 600'000);
  GoOn(2);
  EXPECT_EQ(GuildPlacesPaid(), 1);
  // Again done alone, but this time no later battle follows in the season, so the count of
  // payments stays at 1.
  Reach(600'000, 0);
  GoOn(2);
  EXPECT_EQ(GuildPlacesPaid(), 1) << "in the second season they have done nothing for the guild";
}

TEST_F(FloodsTest, TheNextFloodTakesNothingFromTheLastOne) {
  constexpr int64_t damage = 1'000'000;
  constexpr int turnOfEvent = 28;
  Reach(damage);
  // Kept to ask for the old flood later, since without a start FindFlood gives the one that is on.
  const int64_t start = FindFlood(turn, event)->start;
  GoOn(turnOfEvent);
  // Writes a first, tiny score into the new flood. It must not replace the million in the old one.
  Reach(1);
  EXPECT_EQ(FloodScoreOf(turn, *FindFlood(turn, event, start), turn.player->userid), damage)
      << "guilds are still paid for it whose members come later";
}

} // namespace
