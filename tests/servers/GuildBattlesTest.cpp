// The bosses that guilds wear down: what a team does to them, what the others do, and when nobody may fight.
#include <set>

#include "records/methods/GuildBattle.h"
#include "records/methods/Guilds.h"
#include "records/methods/Home.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Goods.h"
#include "servers/rules/GuildHunts.h"
#include "servers/rules/People.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Rankings.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Sets up a player who can fight at once: a member of guild 4 since a week before the event, with
// three teams and the first day opened. Fight plays a whole battle from start to end, and the
// counters below look at what has come to the present box.
struct GuildBattlesTest : ServerRulesTest {
  static constexpr DeckType deckType = DeckType::EventGuildBattleRaid;
  static constexpr int32_t event = 3;

  // Noon of its first day, in a guild with others.
  GuildBattlesTest() {
    // Joining comes before the week passes, because rewards go by the time of joining: who joins
    // later gets nothing for what was before.
    JoinGuild(4);
    GoOn(7);
    const auto deck = turn.Find<proto::UserDeckInfo>(DeckType::Common, int16_t{101}).value();
    // The same team three times is enough, since the rules tell teams apart by their index.
    const cache::CardDeckCache team = deck.decks.at(0);
    turn.Put(proto::UserDeckInfo{.deck_type = deckType, .deckid = 1, .decks = {team, team, team}});
    turn.Put(proto::UserDeckTypeInfo{deckType, 1});
    // Opens the day. Without it Start is refused, and each new day needs it again.
    Ask(proto::UseTicketEventGuildBattleSendData{event});
  }

  // More than a look: it hands out the rewards of falls, once, and takes note of the day's boss.
  // Keep the reply if its rewards are needed later.
  proto::GetEventGuildBattleTopReceiveData Top() { return Get(proto::GetEventGuildBattleTopSendData{event}); }
  std::string Start() { return Ask(proto::StartBattleEventGuildBattleSendData{event}); }
  // Stores the choice in the deck, where it stays until another is made; a later Start without a
  // choice uses the same team.
  void ChooseTeam(int8_t team) {
    auto deck = turn.Find<proto::UserDeckInfo>(deckType, int16_t{1}).value();
    deck.select_deck_idx = {team};
    turn.Put(deck);
  }
  // So many things have come for places, also with this visit at home.
  int64_t PlacesPaid() {
    Get(proto::GetHomeSendData());
    return std::ranges::count(turn.player->presents, PresentBoxReason::Ranking, &proto::PresentInfo::reason);
  }
  // Finds these presents by a text in their comment. Like PlacesPaid it visits home first and
  // counts all that have come so far.
  int64_t LateRewards() {
    Get(proto::GetHomeSendData());
    return std::ranges::count_if(turn.player->presents, [](const proto::PresentInfo& present) {
      return present.comment.find("丘の綱引き") != std::string::npos;
    });
  }
  // A battle of that team, which leaves so much of the boss.
  proto::EndBattleEventGuildBattleReceiveData Fight(
      int8_t team, int32_t hpLeft, const std::function<void()>& meanwhile = [] {}) {
    // A team that has fought rests for the day, so several fights in one day need different teams.
    ChooseTeam(team);
    EXPECT_EQ(Start(), R"({"cancel_reason":[]})");
    // Start must have gone through, because value() throws if it left no play behind.
    const auto play = FindPlay(turn, BattleType::GuildBattle).value();
    // Writes the result as if the battle had been fought, under the id of the play just started,
    // so that the end of the battle can match the two. No life left counts as a win, anything else
    // as a draw.
    turn.player->ended_battles = {{.battle_type = BattleType::GuildBattle,
                                   .contentid = play.battle_contentid,
                                   .game_result = hpLeft > 0 ? GameResult::Draw : GameResult::Win,
                                   .deckid = 1,
                                   .team = team,
                                   .action_count = 20,
                                   .party = {{{0, 5, {}}, 100, 0}},
                                   .enemies = {{{0, hpLeft, {}}, Top().enemy_infos.at(0).hp_max, 0}}}};
    // Runs after the battle was fought and before it is reported, which lets a test change the day
    // or let others strike in between.
    meanwhile();
    return Get(proto::EndBattleEventGuildBattleSendData());
  }
};

TEST_F(GuildBattlesTest, ATeamWearsTheBossDown) {
  const auto before = Top();
  const proto::GuildBattleEnemyInfo boss = before.enemy_infos.at(0);
  // More than 1000 must be there, or the blow below would fell the boss instead of hurting it.
  EXPECT_GT(boss.hp_now, 1000);
  const auto hurt = Fight(0, boss.hp_now - 1000);
  EXPECT_EQ(hurt.result.damage, 1000);
  // Each point of damage is a point of score, for the player as well as for the guild.
  EXPECT_EQ(hurt.score_point, 1000);
  EXPECT_EQ(hurt.guild_score_point, before.guild_score_point + 1000);
  EXPECT_EQ(Top().enemy_infos.at(0).hp_now, boss.hp_now - 1000);
  EXPECT_THAT(Start(), HasSubstr("refused")) << "the team rests";

  // The next one fights what is left, and fells it: it comes back stronger, and everybody gets something.
  const auto felled = Fight(1, 0);
  // The second team meets the boss as the first one left it, so its damage is the whole rest.
  EXPECT_EQ(felled.result.damage, boss.hp_now - 1000);
  ASSERT_EQ(felled.result.scores.size(), 2u);
  // The second score is a tenth of the damage on top: a last blow of 5000 would bring 500 more.
  EXPECT_EQ(felled.result.scores[1].score_point, felled.result.damage / 10) << "for the last blow";
  const auto after = Top();
  // A fall raises the level by two and gives full life again, with more of it than before.
  EXPECT_EQ(after.enemy_infos.at(0).enemy_level, boss.enemy_level + 2);
  EXPECT_EQ(after.enemy_infos.at(0).hp_now, after.enemy_infos.at(0).hp_max);
  EXPECT_GT(after.enemy_infos.at(0).hp_max, boss.hp_max);
  ASSERT_EQ(after.received_rewards.size(), 1u);
  EXPECT_FALSE(after.received_rewards[0].rewards.empty());
  EXPECT_TRUE(Top().received_rewards.empty()) << "given once";
  EXPECT_EQ(after.played_daily_num, 2);

  GoOn(1);
  Top(); // the new day has another boss
  EXPECT_THAT(Start(), HasSubstr("refused")) << "the new day wasn't opened";
  EXPECT_EQ(Ask(proto::UseTicketEventGuildBattleSendData{event}), R"({"cancel_reason":[]})");
  // Team 1 is still the chosen one and fought yesterday, so this shows that rest ends with the
  // day.
  EXPECT_EQ(Start(), R"({"cancel_reason":[]})") << "all have rested";
  // The battle was started, but no result was written for it, so ending it cancels.
  EXPECT_THAT(Get(proto::EndBattleEventGuildBattleSendData()).cancel_reason,
              ElementsAre(GuildBattleCancelReason::CancelBattle))
      << "nobody fought";
}

TEST_F(GuildBattlesTest, ABattleOfYesterdayTiresNobodyToday) {
  // The new day's boss is already looked up while yesterday's battle is still open.
  const auto nextDay = [this] {
    GoOn(1);
    Top();
  };
  // The damage counts in full although the day has changed before the report.
  EXPECT_EQ(Fight(0, Top().enemy_infos.at(0).hp_now - 1000, nextDay).result.damage, 1000);
  Ask(proto::UseTicketEventGuildBattleSendData{event});
  // Same team, no refusal: the battle tires it on the day it began, not on the day it was
  // reported.
  EXPECT_EQ(Start(), R"({"cancel_reason":[]})");
}

TEST_F(GuildBattlesTest, TheGuildFightsAlong) {
  const auto first = Top();
  GoOn(1);
  const auto next = Top();
  // The player hasn't struck once, so all that was gained comes from the other members.
  EXPECT_GT(next.guild_score_point, first.guild_score_point);
  EXPECT_NE(next.enemy_infos.at(0).enemy_cardid, first.enemy_infos.at(0).enemy_cardid) << "each day has its own boss";
  EXPECT_EQ(next.score_point, 0);

  // The log tells of both days, and who felled a boss before their blow.
  const auto lists = Get(proto::GetEventGuildBattleDamageLogSendData{event}).lists;
  ASSERT_FALSE(lists.empty());
  EXPECT_EQ(lists.front().day, 1);
  EXPECT_EQ(lists.back().day, 2);
  int falls = 0;
  for (const auto& list : lists) {
    for (size_t i = 0; i < list.logs.size(); i++) {
      // The entry for a fall stands right before the entry of the blow that caused it, and both
      // name the same member. A fall is therefore not the last entry of its list; at() would throw
      // if it were.
      constexpr int8_t enemyDead = 3;
      if (list.logs[i].type != enemyDead) continue;
      falls++;
      EXPECT_EQ(list.logs.at(i + 1).userid, list.logs[i].userid);
    }
  }
  EXPECT_GT(falls, 0) << "a guild fells a boss a day by itself";

  // The first ranking holds members with today's scores, the last one all guilds with the scores
  // of all days.
  const auto rankings = Get(proto::GetEventGuildBattleRankingSendData{event}).ranking_infos;
  ASSERT_EQ(rankings.size(), 3u);
  EXPECT_GT(rankings[0].ranking_users.size(), 1u);
  for (const auto& user : rankings[0].ranking_users) EXPECT_GT(user.score_point, 0) << "who hasn't fought has no place";
  EXPECT_EQ(rankings[2].ranking_users.size(), AllGuilds(turn).size());
  EXPECT_GT(rankings[2].score_point, rankings[0].score_point) << "all days against today";
  EXPECT_TRUE(rankings[1].ranking_rank.empty()) << "the player hasn't fought";
  // Yesterday's place is paid by the first visit at home, and the second visit must add nothing.
  const size_t presents = turn.player->presents.size();
  Get(proto::GetHomeSendData());
  EXPECT_GT(turn.player->presents.size(), presents) << "the guild's place yesterday";
  const size_t rewarded = turn.player->presents.size();
  Get(proto::GetHomeSendData());
  EXPECT_EQ(turn.player->presents.size(), rewarded);

  // From the second day to the fifth, the last.
  GoOn(3);
  EXPECT_EQ(Top().enemy_infos.size(), 2u) << "the last day leaves a choice";
  const int32_t second = Top().enemy_infos.at(1).enemy_cardid;
  EXPECT_EQ(Ask(proto::SelectEventGuildBattleEnemySendData{event, second}), "{}");
  // The details follow the choice: they name the chosen boss and no other.
  EXPECT_THAT(Get(proto::GetEventGuildBattleRewardDetailSendData{event}).enemy_cardids, ElementsAre(second));
  // Bosses of earlier days can't be chosen any more.
  EXPECT_THAT(Ask(proto::SelectEventGuildBattleEnemySendData{event, first.enemy_infos[0].enemy_cardid}),
              HasSubstr("refused"));
}

// With a player in it who fights with three teams a day, as good as those of most.
TEST_F(GuildBattlesTest, AGuildFellsItsBossOnSomeDaysButNotOnAll) {
  // All days have to be over, so that each guild's hunt is complete when it is counted.
  GoOn(5);
  const auto info = GuildBattleEvent(turn).value();
  size_t days = 0, won = 0;
  for (const Guild& guild : AllGuilds(turn)) {
    // The same player is lent to one guild after the other. The list is emptied each time, or the
    // blows for the guild before would still be in it.
    auto& fights = turn.player->guild_battle.fights;
    fights.clear();
    for (const cache::ScheduleBossCache& day : info.guild_battles.at(0).boss_schedules) {
      int64_t time = day.battle_limit_schedule.at(0).start_time;
      // Three blows a day, 28000 in all, struck 10, 20 and 30 minutes after the day's start, each
      // begun five minutes earlier.
      for (const int32_t damage : {12000, 9000, 7000}) {
        time += 600;
        fights.push_back({.guildid = guild.info.guildid,
                          .enemy_cardid = day.boss_cardids.back(),
                          .level = 30,
                          .begin_time = time - 300,
                          .time = time,
                          .damage = damage});
      }
      days++;
    }
    std::set<int32_t> falls;
    for (const BossFight& fight : GuildHunts(turn, info).Of(guild, turn.Now()).fights) {
      // Days go into a set, so a boss that falls several times in one day counts once.
      if (fight.isLast) falls.insert(fight.day);
    }
    won += falls.size();
  }
  // Keeps the balance of the event between 30% and 80% of all days. With 40 days in all, more than
  // 12 and fewer than 32 must be won.
  EXPECT_GT(won, days * 3 / 10);
  EXPECT_LT(won, days * 8 / 10);
}

TEST_F(GuildBattlesTest, HasItsTimes) {
  EXPECT_FALSE(Get(proto::GetTopGuildSendData()).guild_prohibit_info.empty());
  EXPECT_THAT(Ask(proto::LeaveGuildSendData()), HasSubstr("refused")) << "nobody leaves a guild meanwhile";
  // The fixture starts at noon, so 16.5 hours lead to the next morning, when battles are closed
  // though the event goes on.
  clock.Pass(16.5 * 3600); // half past four in the morning
  EXPECT_THAT(Get(proto::StartBattleEventGuildBattleSendData{event}).cancel_reason,
              ElementsAre(GuildBattleCancelReason::ScheduleClose));
  // Past the last day the reason changes from closed to ended.
  GoOn(5);
  EXPECT_THAT(Get(proto::StartBattleEventGuildBattleSendData{event}).cancel_reason,
              ElementsAre(GuildBattleCancelReason::ScheduleEnd));
  EXPECT_THAT(Ask(proto::GetEventGuildBattleTopSendData{event}), testing::Not(HasSubstr("refused"))) << "still shown";
  // The ban on leaving ends with the event. The same request was refused above.
  EXPECT_EQ(Ask(proto::LeaveGuildSendData()), "{}");
  EXPECT_THAT(Ask(proto::GetEventGuildBattleTopSendData{event}),
              testing::AllOf(HasSubstr("refused"), HasSubstr("プレイヤーランク10")))
      << "without a guild, and a newcomer can't look for another one yet";
}

TEST_F(GuildBattlesTest, WhoJoinsLaterChangesNothingOfWhatHasBeen) {
  // Two days of fights are there to be changed, if joining could reach back to them.
  GoOn(2);
  const auto before = Top();
  Guild& guild = *GuildOf(turn, turn.player->userid);
  const PersonRow* best = nullptr;
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    // People of the table are members under their negative key. The most skilled one who can still
    // join is taken, since their blows would show most clearly in the guild's past.
    const bool canJoin = person.hours < 24 && !FindMember(guild, -person.key);
    if (canJoin && (!best || person.skill > best->skill)) best = &person;
  }
  Join(turn, guild, -best->key, turn.Now());
  // No time has passed between the two looks, so any difference could come from the joining alone.
  const auto now = Top();
  EXPECT_EQ(now.guild_score_point, before.guild_score_point);
  EXPECT_EQ(now.enemy_infos.at(0).hp_now, before.enemy_infos.at(0).hp_now);
}

TEST_F(GuildBattlesTest, WhoComesLaterGetsWhatTheGuildReachesFromThenOn) {
  GoOn(2);
  // Makes the player a newcomer on the third day without the detour of leaving and joining.
  FindMember(*GuildOf(turn, turn.player->userid), turn.player->userid)->joined = turn.Now();
  EXPECT_EQ(PlacesPaid(), 0);
  EXPECT_TRUE(Top().received_rewards.empty());
  GoOn(1);
  // The day that has just ended is the first one they were there for, and its place is paid.
  EXPECT_GT(PlacesPaid(), 0);
}

TEST_F(GuildBattlesTest, PlacesArePaidWhenTheEventIsGone) {
  EXPECT_EQ(PlacesPaid(), 0);
  // Skips the rest of the event without a single visit, so the payment can't have happened while
  // it ran.
  GoOn(10);
  ASSERT_FALSE(GuildBattleEvent(turn));
  const auto paid = PlacesPaid();
  EXPECT_GT(paid, 0);
  EXPECT_EQ(PlacesPaid(), paid) << "once";
}

TEST_F(GuildBattlesTest, ATitleTellsTheBestPlaceOfAllDays) {
  // What a place of the day brings besides coins.
  const auto titles = [this](int32_t place) {
    // Builds a ranking by hand, which lets any place be paid without playing for it.
    proto::RankingInfo ranking{.ranking_type = RankingType::EventGuildBattleRankingGuildMemberDailyScore,
                               .ranking_rank = {place}};
    auto rewards = PayPlace(turn, ranking).value().rewards;
    // Keeps just the title, so an empty result means that this place brings none, or none that is
    // new.
    std::erase_if(rewards, [](const auto& reward) { return reward.type != RewardType::UserTitleRanking; });
    return rewards;
  };
  const auto told = [this] { return turn.Find<proto::UserUserTitleInfo>(90003301).value().user_title_param; };
  EXPECT_TRUE(titles(4).empty());
  // Both are worked out before either is granted, because a third place brings no title once the
  // second is held. Granting the worse one afterwards must leave the better one standing.
  const auto second = titles(2), third = titles(3);
  Grant(turn, second);
  Grant(turn, third);
  EXPECT_EQ(told(), 2);
  EXPECT_TRUE(titles(3).empty()) << "nothing new";
  // A lower number is the better place, so 1 replaces 2.
  Grant(turn, titles(1));
  EXPECT_EQ(told(), 1);
}

TEST_F(GuildBattlesTest, WhatAFallBroughtComesWhenTheEventIsGone) {
  // Fells the boss, and the event's page isn't opened afterwards, so the reward stays unclaimed.
  Fight(0, 0);
  EXPECT_EQ(LateRewards(), 0) << "the page tells of it";
  GoOn(10);
  // Once the event is gone there is no page left to claim it from, so it comes home as a present.
  const auto late = LateRewards();
  EXPECT_GT(late, 0);
  EXPECT_EQ(LateRewards(), late) << "once";
}

TEST_F(GuildBattlesTest, WhoHasLeftIsPaidForNothingThatFellBeforeTheyCame) {
  GoOn(3);
  Ask(proto::UseTicketEventGuildBattleSendData{event});
  Guild& guild = *GuildOf(turn, turn.player->userid);
  // Joined just now, so falls of the first three days are none of theirs.
  FindMember(guild, turn.player->userid)->joined = turn.Now();
  // Leaves the boss one point below its full life: the blow fells nothing, but it puts a fight of
  // this player on record.
  Fight(0, Top().enemy_infos.at(0).hp_max - 1);
  Leave(turn, guild, turn.player->userid, turn.Now(), GuildChatSystemInfoType::ExileAuto);
  GoOn(10);
  // Kept so that both payments below start from the same state. Without going back to it, the
  // second would find the first one's presents already given.
  const Player afterwards = *turn.player;
  const auto paid = LateRewards();
  *turn.player = afterwards;
  // For somebody who is no longer a member, their first fight tells since when they belonged.
  // Moved to the very beginning, the same fight lets all earlier falls count, and more is paid.
  turn.player->guild_battle.fights.front().begin_time = 0;
  EXPECT_GT(LateRewards(), paid) << "of who had been there from the beginning";
}

TEST_F(GuildBattlesTest, ThePastTellsWhatTheEventTold) {
  Fight(0, 0);
  GoOn(5);
  // The final standing, read after the last day while the event can still be shown.
  const auto told = Top().ranking_rank_infos.at(0);
  // Two rounds, because the score has to outlast not just the next event but the one after it as
  // well.
  for (int turns = 0; turns < 2; turns++) {
    GoOn(28);
    Ask(proto::UseTicketEventGuildBattleSendData{event}); // which begins the next one
    const auto past = Get(proto::GetPlayRankingGuildSendData{4}).play_rankings;
    std::vector<int64_t> scores;
    for (const auto& ranking : past) {
      const bool isSame = ranking.ranking_type == told.ranking_type && ranking.rank == told.ranking_rank.at(0);
      if (isSame) scores.push_back(ranking.score_point);
    }
    // Other events may have given the same rank in the same kind of ranking, so the score has to
    // be among those found and needn't be the only one.
    EXPECT_THAT(scores, testing::Contains(told.score_point));
  }
}

TEST_F(GuildBattlesTest, WhoIsExiledAfterwardsIsPaidForTheGuildTheyFoughtFor) {
  Fight(0, 0);
  GoOn(5);
  // The fight was for guild 4. Being in guild 5 by the time of payment must neither lose the
  // reward nor pay it again.
  Leave(turn, *FindGuild(turn, 4), turn.player->userid, turn.Now(), GuildChatSystemInfoType::ExileAuto);
  JoinGuild(5);
  const auto paid = PlacesPaid();
  EXPECT_GT(paid, 0);
  EXPECT_EQ(PlacesPaid(), paid) << "once";
}

// Another player of the guild fells the boss that this one is looking at.
TEST_F(GuildBattlesTest, NobodyMeetsTheNextBossUnseen) {
  // This look is what the player knows of the boss, and the start of a battle is measured against
  // it.
  const proto::GuildBattleEnemyInfo boss = Top().enemy_infos.at(0);
  // Leaves room for the other member's battle, which begins 200 seconds before now and so after
  // the look above.
  clock.Pass(300);
  // Takes over the player's own start time, so that these fights count for the same event. The
  // damage equals the boss's full life and fells it in one blow.
  const GuildBattleProgress theirs{.start_time = turn.player->guild_battle.start_time,
                                   .fights = {{.guildid = 4,
                                               .enemy_cardid = boss.enemy_cardid,
                                               .level = boss.enemy_level,
                                               .begin_time = turn.Now() - 200,
                                               .time = turn.Now(),
                                               .damage = boss.hp_max}}};
  const int32_t own = turn.player->userid;
  common.state.Add("friend").guild_battle = theirs;
  // Looked up anew by id, so that no pointer from before the new player was added is used any
  // longer.
  turn.player = common.state.Find(own);
  // The boss that was seen has fallen meanwhile, so the start is cancelled instead of leading to
  // an opponent the player hasn't looked at.
  EXPECT_THAT(Get(proto::StartBattleEventGuildBattleSendData{event}).cancel_reason,
              ElementsAre(GuildBattleCancelReason::KillBoss));
  // This look shows the next boss, two levels higher, and the battle further down can then start.
  EXPECT_EQ(Top().enemy_infos.at(0).enemy_level, boss.enemy_level + 2);
  clock.Pass(60);
  const proto::GuildBattleEnemyInfo next = Top().enemy_infos.at(0);
  const auto both = Fight(0, next.hp_now - 1000, [&] {
    auto& fights = common.state.Find(&Player::uuid, "friend")->guild_battle.fights;
    // The copy keeps guild, boss and times. Its level is set to the new boss's, so that the 500
    // are taken from that one and not from the one already felled.
    fights.push_back(fights[0]);
    fights[1].level = next.enemy_level;
    fights[1].damage = 500;
  });
  EXPECT_EQ(both.result.damage, 1000);
  // 1000 from the player and 500 from the other member. The player's own damage above stays at
  // 1000, so the other blow isn't credited to them.
  EXPECT_EQ(both.enemy_infos.at(0).hp_now, next.hp_now - 1500) << "the other one has struck, too";
}

} // namespace
