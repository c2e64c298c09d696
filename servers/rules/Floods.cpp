/*
 * Builds the turn of a flood event that a moment belongs to, cuts it into seasons, and works out
 * scores, victories and rewards in it. What deals with one turn takes a Flood, built by
 * FloodSince, and its start time is the key by which a player's stored progress is matched.
 * ProgressIn makes that progress ready for a turn; KeepScore then writes the best battles into it
 * and RewardFlood the victories and the day of the last reward. ScoresIn and FloodVictoriesOf join
 * the stored progress of players with figures for the people of the tables, which are worked out
 * anew from the clock at each call.
 */
#include "Floods.h"

#include <algorithm>
#include <map>

#include "data/tables/CoopId.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "servers/battle/Room.h"
#include "servers/rules/Coops.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/GuildBoosts.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/Missions.h"
#include "servers/rules/People.h"
#include "servers/rules/Rankings.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Victories.h"

namespace servers {
namespace {

// The conditions of one quest, found by its coopid. Zero in after asks for no earlier victory, and
// zero in story means that a victory opens none.
struct FloodRow {
  int32_t key = 0;
  int32_t rank = 0;
  int32_t after = 0;
  int32_t season = 1;
  int32_t story = 0;
  DESCRIBE(FloodRow, key, rank, after, season, story)
};
using FloodContainer = IntKeyContainerBase<FloodRow>;
const TableClass<FloodContainer> floods("floods");

// Its rewards are written as in the servers' tables.
proto::GetEventFloodCoopTopReceiveData ReadSample(const SocialTurn& turn) {
  auto sample = turn.common.content.Read<proto::GetEventFloodCoopTopReceiveData>("floodcoop");
  const auto complete = [](auto& steps) {
    for (auto& step : steps) {
      // RewardOf decides whether the id belongs in id or in param1, so the rewards have to pass
      // through it before anybody is given them.
      for (cache::RewardSimple& reward : step.rewards) reward = RewardOf(reward.type, reward.id, reward.num);
    }
  };
  for (proto::CoopInfo& quest : sample.coops) {
    complete(quest.reward.battle_result_rank_rewards);
    complete(quest.reward.attack_ctb_rewards);
    complete(quest.reward.offer_ctb_rewards);
  }
  return sample;
}

std::optional<proto::EventTopCacheInfo> FindFloodEvent(const SocialTurn& turn, int32_t event_topid) {
  auto event = FindEvent(turn, event_topid);
  // FloodSince reads the first entry of flood_coops and needs at least one season in it, so an
  // event without them counts as no flood at all.
  const bool isFlood = event && !event->flood_coops.empty() && !event->flood_coops[0].seasons.empty();
  return isFlood ? std::move(event) : std::nullopt;
}

// The turn that began then. Between its battles a season goes on until the next one begins.
Flood FloodSince(const SocialTurn& turn, const proto::EventTopCacheInfo& event, int64_t start_time) {
  // The schedules are written for one turn, and this moves all of them by the same distance. If
  // the main schedule starts on day 10 and the turn on day 40, a season written for day 17 starts
  // on day 47.
  const int64_t later = start_time - event.main_schedule.start_time;
  Flood flood{.event_topid = event.event_topid,
              .start = start_time,
              .end = event.main_schedule.end_time + later,
              .seasons = {}};
  for (const cache::EventFloodCoopSeasonCache& season : event.flood_coops[0].seasons) {
    const int64_t start = season.schedules.at(0).battle_limit_schedule.at(0).start_time + later;
    // This comes before the check below, so that the running season also learns its end from a
    // season that hasn't begun. With seasons on days 0, 7 and 14 and now on day 8, the second one
    // ends on day 14 and the third is left out.
    if (!flood.seasons.empty()) flood.seasons.back().end = start;
    // The first season is taken even before it begins, because Flood::Now() needs a list that
    // isn't empty.
    if (start > turn.Now() && !flood.seasons.empty()) break;
    // The end of the turn stands in as the season's end until a next season replaces it.
    flood.seasons.push_back({season.season, start, flood.end});
  }
  return flood;
}

// What somebody did in that turn of the event; null for nothing.
const FloodProgress* FindProgress(const Player& player, const Flood& flood) {
  // A player keeps two turns, the latest and the one before. Of anything older nothing is found.
  for (const FloodProgress* progress : {&player.flood, &player.former_flood}) {
    if (progress->start_time == flood.start) return progress;
  }
  return nullptr;
}

int64_t OwnGuild(const SocialTurn& turn) {
  const auto membership = turn.Find<proto::UserGuildInfo>();
  return membership ? membership->cache_guildid : 0;
}

} // namespace

double ShareOfTime(const SocialTurn& turn, int64_t start, int64_t end) {
  // The divisor is at least 1, so a span without length doesn't divide by zero, and the clamp
  // covers moments outside the span. From 100 to 300, the moment 150 gives 0.25.
  return std::clamp(double(turn.Now() - start) / double(std::max<int64_t>(end - start, 1)), 0.0, 1.0);
}

// The event

std::optional<Flood> FindFlood(const SocialTurn& turn, int32_t event_topid) {
  const auto event = FindFloodEvent(turn, event_topid);
  // Whether it can be seen goes by the schedule of the whole event, while the turn is counted from
  // the main schedule.
  if (!event || !IsRunning(turn, event->schedule)) return std::nullopt;
  return FloodSince(turn, *event, event->main_schedule.start_time);
}

std::optional<Flood> FindFlood(const SocialTurn& turn, int32_t event_topid, int64_t start_time) {
  const auto event = FindFloodEvent(turn, event_topid);
  return event ? std::optional(FloodSince(turn, *event, start_time)) : std::nullopt;
}

std::optional<Flood> LastFlood(const SocialTurn& turn) {
  // The stored start time picks the turn, so this also works after the event has ended. It gives
  // nothing if the stored event is no flood event in the tables.
  const FloodProgress& progress = turn.player->flood;
  return FindFlood(turn, progress.event_topid, progress.start_time);
}

FloodProgress& ProgressIn(const SocialTurn& turn, const Flood& flood) {
  FloodProgress& progress = turn.player->flood;
  // A different start means a different turn: the stored progress moves to former_flood, pushing
  // out what was there, and an empty one takes its place. Callers that write progress have to come
  // through here first, or they would add to the old turn.
  if (progress.start_time != flood.start) {
    turn.player->former_flood = std::exchange(
        progress, {.event_topid = flood.event_topid, .start_time = flood.start, .bests = {}, .rewarded = {}});
  }
  return progress;
}

bool IsOpen(const SocialTurn& turn, const Flood& flood, int32_t coopid) {
  const auto row = turn.Table<FloodContainer>().Get(coopid);
  const auto status = turn.Find<proto::UserStatusInfo>();
  // All conditions have to hold together: the turn has begun, the player's rank and the running
  // season are high enough, and the quest named by after, if there is one, has been won before.
  return row && status && turn.Now() >= flood.start && status->rank >= row->rank && flood.Now().number >= row->season &&
         (row->after == 0 || HasWonBefore(turn, BattleType::EventFloodCoop, row->after));
}

bool OpensByFlood(const SocialTurn& turn, int32_t storyid) {
  return std::ranges::count(turn.Table<FloodContainer>().items, storyid, &FloodRow::story) > 0;
}

std::vector<proto::CoopInfo> FloodCoops(const SocialTurn& turn, const Flood& flood) {
  std::vector<proto::CoopInfo> coops;
  for (const proto::CoopInfo& quest : ReadSample(turn).coops) {
    // The sample holds quests of several events; the large part of the coopid tells whose a quest
    // is.
    if (CoopId::Parse(quest.coopid).large != flood.event_topid) continue;
    // CoopOf makes the general part of the quest. The ticket number, the lock and the rewards are
    // then set over it, so these lines must stay after it.
    proto::CoopInfo& coop = coops.emplace_back(CoopOf(turn, quest.coopid));
    coop.use_ticket_num = quest.use_ticket_num;
    coop.is_lock = {int8_t(!IsOpen(turn, flood, quest.coopid))};
    coop.reward.battle_result_rank_rewards = quest.reward.battle_result_rank_rewards;
    coop.reward.attack_ctb_rewards = quest.reward.attack_ctb_rewards;
    coop.reward.offer_ctb_rewards = quest.reward.offer_ctb_rewards;
  }
  return coops;
}

proto::EventFloodCoopInfo FloodInfoOf(const SocialTurn& turn, const Flood& flood) {
  proto::EventFloodCoopInfo info = ReadSample(turn).event_info;
  info.event_topid = flood.event_topid;
  info.score = FloodScoreOf(turn, flood, turn.player->userid);
  proto::EventFloodCoopGuildInfo& own = info.event_coop_guild;
  // Points are earned through FloodCoopPoint rewards and belong to the guild noted with them,
  // which needn't be the guild whose damage is added up below.
  if (const auto points = turn.Find<proto::UserFloodCoopInfo>(flood.event_topid)) {
    own.guild_point_guildid = points->guild_point_guildid;
    own.guild_point_score = points->guild_point_score;
  }
  if (const Guild* guild = GuildOf(turn, turn.player->userid)) own.guild_score = FloodScoreOf(turn, flood, *guild);
  own.boosts = BoostsOf(turn, flood);
  return info;
}

// Scores

// People do their best battle in the course of the season, with those beside them.
std::vector<FloodScore> ScoresIn(const SocialTurn& turn, const Flood& flood, const Flood::Season& season) {
  std::vector<FloodScore> scores;
  const double share = ShareOfTime(turn, season.start, season.end);
  // The best score that the people could have by now; it follows the share of the season that has
  // passed. Each person gets their part of it by skill in thousandths: with a best of 2,000,000
  // and a skill of 750 it is 1,500,000.
  const int64_t best = SampleScore(turn, RankingType::EventFloodCoopRankingInfinitySeasonHighScore, 1000, share);
  std::map<int32_t, int64_t> guilds; // of each of them, when the season began
  for (const Guild& guild : AllGuilds(turn)) {
    // Membership is taken at the start of the season, so that later moves between guilds don't
    // carry damage along.
    for (const PersonRow* person : PeopleAt(turn, guild, season.start)) guilds[person->key] = guild.info.guildid;
  }
  const std::vector<PersonRow>& people = turn.Table<PersonContainer>().items;
  for (size_t i = 0; i < people.size(); i++) {
    FloodScore& score = scores.emplace_back();
    // People of the table appear under their key with the sign turned. Whoever isn't in the map
    // gets guild 0, which operator[] adds for them.
    score = {-people[i].key, guilds[people[i].key], best * people[i].skill / 1000, {}};
    for (const size_t next : {i + 1, i + 2}) {
      // The companions are the next two in the table, going round at its end: among 10 people the
      // last one, at index 9, gets those at 0 and 1.
      const PersonRow& other = people[next % people.size()];
      score.companions.push_back({-other.key, other.name});
    }
  }
  for (const Player& player : turn.common.state.Players()) {
    const FloodProgress* progress = FindProgress(player, flood);
    if (!progress) continue;
    for (const FloodBest& battle : progress->bests) {
      // Progress holds one best battle for each season that the player fought in; the others
      // belong to other calls.
      if (battle.season != season.number) continue;
      scores.push_back({player.userid, battle.guildid, battle.damage, battle.companions});
    }
  }
  return scores;
}

namespace {

// Adds up the damage of the scores that isMeant accepts, over the seasons that have begun.
// ScoresIn builds its whole list again for each season, so each call costs as much as a full
// ranking of all of them.
int64_t SumOf(const SocialTurn& turn, const Flood& flood, auto isMeant) {
  int64_t sum = 0;
  for (const Flood::Season& season : flood.seasons) {
    for (const FloodScore& score : ScoresIn(turn, flood, season)) sum += isMeant(score) ? score.damage : 0;
  }
  return sum;
}

} // namespace

int64_t FloodScoreOf(const SocialTurn& turn, const Flood& flood, int32_t userid) {
  return SumOf(turn, flood, [=](const FloodScore& score) { return score.userid == userid; });
}

int64_t FloodScoreOf(const SocialTurn& turn, const Flood& flood, const Guild& guild) {
  // Goes by the guild noted with the score, not by who is a member now: damage stays with the
  // guild for which it was done.
  return SumOf(turn, flood, [&](const FloodScore& score) { return score.guildid == guild.info.guildid; });
}

void KeepScore(SocialTurn& turn, const Room& room) {
  const auto flood = FindFlood(turn, CoopId::Parse(room.contentid).large);
  // Once the event can't be seen any more, a battle that ends late changes no score.
  if (!flood) return;
  const int32_t season = flood->Now().number;
  auto& bests = ProgressIn(turn, *flood).bests;
  auto best = std::ranges::find(bests, season, &FloodBest::season);
  // The entry is made even if the battle did no damage, so that there is one to hold the guild.
  if (best == bests.end()) best = bests.insert(best, {.season = season});
  const int64_t own = OwnGuild(turn);
  if (best->guildid == 0) best->guildid = own; // damage done alone is for the first one
  // An equal result keeps the older battle and its companions. The guild above is set before this
  // return, so a weaker battle can still give an earlier lone score its first guild.
  if (room.battle.TotalDamage() <= best->damage) return;
  *best = {.season = season, .guildid = own != 0 ? own : best->guildid, .damage = room.battle.TotalDamage()};
  // The assignment above has emptied the companions, so those of the former best battle don't mix
  // with these. Only side A counts, without the player.
  for (const Side& side : room.battle.Sides()) {
    const bool isOther = side.record.side == GameSide::A && side.record.userid != turn.player->userid;
    if (isOther) best->companions.push_back({side.record.userid, side.record.name});
  }
}

// The best people of a guild win twice a day.
int32_t FloodVictoriesOf(const SocialTurn& turn, const Flood& flood, const Guild& guild) {
  constexpr int64_t most = 6, each = 12 * hour;
  const int64_t until = std::min(turn.Now(), flood.end);
  int64_t victories = 0;
  // Only half days that are over count, and none after the end of the turn. After 54 hours that is
  // 4 of them, so a guild with 8 people at each of those times has 4 * 6 = 24 victories, before
  // those of players.
  for (int64_t time = flood.start; time + each <= until; time += each) {
    victories += std::min<int64_t>(std::ssize(PeopleAt(turn, guild, time)), most);
  }
  for (const Player& player : turn.common.state.Players()) {
    const FloodProgress* progress = FindProgress(player, flood);
    // A player's victories all go to the guild noted at their latest one.
    if (progress && progress->guildid == guild.info.guildid) victories += progress->victories;
  }
  return int32_t(victories);
}

// Rewards

namespace {

// Of the steps that the player's share has reached, the last one.
void AddShare(const std::vector<cache::ValueRewardSimple>& steps, int32_t share,
              std::vector<cache::RewardSimple>& rewards) {
  const cache::ValueRewardSimple* reached = nullptr;
  for (const cache::ValueRewardSimple& step : steps) {
    // Takes the last fitting step in the order of the list, so the list has to rise. With steps at
    // 10, 30 and 50, a share of 40 brings the rewards of 30 alone, not those of 10 as well.
    if (step.value <= share) reached = &step;
  }
  if (reached) std::ranges::copy(reached->rewards, std::back_inserter(rewards));
}

// The one that can be seen, or else the one in which it was fought.
std::optional<Flood> FloodOf(const SocialTurn& turn, const CoopGame& game) {
  const int32_t event_topid = CoopId::Parse(game.history.coopid).large;
  if (auto flood = FindFlood(turn, event_topid)) return flood;
  const auto event = FindFloodEvent(turn, event_topid);
  if (!event) return std::nullopt;
  const int32_t day = GameDay(turn, game.history.history_time);
  // The battle may be paid for after the event has gone, so the turn is looked up from the day on
  // which it was fought.
  return FloodSince(turn, *event, PlayedOn(turn, *event, day).start_time);
}

std::vector<cache::RewardSimple> RewardsOfShares(const SocialTurn& turn, const CoopGame& game) {
  std::vector<cache::RewardSimple> rewards;
  const std::vector<proto::CoopInfo> quests = ReadSample(turn).coops;
  const auto quest = std::ranges::find(quests, game.history.coopid, &proto::CoopInfo::coopid);
  const auto own = std::ranges::find(game.members, turn.player->userid,
                                     [](const proto::CoopHistoryMemberInfo& one) { return one.member.userid; });
  // Without a quest in the sample, or without the player among the members, there is no share to
  // go by and the list stays empty.
  if (quest == quests.end() || own == game.members.end()) return rewards;
  AddShare(quest->reward.attack_ctb_rewards, own->attack_ctb, rewards);
  AddShare(quest->reward.offer_ctb_rewards, own->offer_ctb, rewards);
  for (const cache::StringRewardSimple& rank : quest->reward.battle_result_rank_rewards) {
    // Ranks have to match exactly: a better rank doesn't bring the rewards of those below it.
    // Quests without damage battles skip this.
    const bool isReached = !game.damage_battle.empty() && game.damage_battle[0].result_battle_rank == rank.str;
    if (isReached) std::ranges::copy(rank.rewards, std::back_inserter(rewards));
  }
  return rewards;
}

} // namespace

// An endless flood takes no tickets, so it gives something only once a day. Who gives up gets nothing.
std::vector<cache::RewardSimple> RewardFlood(SocialTurn& turn, const CoopGame& game) {
  const auto flood = FloodOf(turn, game);
  if (!flood) return {};
  FloodProgress& progress = ProgressIn(turn, *flood); // of who gives up, too: their page is told how this flood stands
  if (game.history.game_result == GameResult::Retire) return {};
  if (!game.damage_battle.empty()) {
    const int32_t today = GameDay(turn, turn.Now());
    // The day is marked by the first endless battle that wasn't given up, won or not, and whatever
    // it brought. A better battle later that day brings nothing.
    if (std::exchange(progress.reward_day, today) == today) return {};
    return Grant(turn, RewardsOfShares(turn, game));
  }
  if (game.history.game_result != GameResult::Win) return {};

  // From here on it is a victory over a flood with an end. Guild and count are kept for
  // FloodVictoriesOf.
  progress.guildid = OwnGuild(turn);
  progress.victories++;
  Count(turn, CompleteCountType::EventFloodCoopClearCount, flood->event_topid);
  const auto row = turn.Table<FloodContainer>().Get(game.history.coopid);
  if (row && row->story != 0) OpenStory(turn, row->story);
  std::vector<cache::RewardSimple> rewards = RewardsOfShares(turn, game);
  // The boost comes on top of the shares and only with a victory; endless floods have returned
  // before this.
  if (const auto boost = FindBoost(turn, *flood)) rewards.push_back(*boost);
  return Grant(turn, std::move(rewards));
}

} // namespace servers
