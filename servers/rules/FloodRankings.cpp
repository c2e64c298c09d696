/*
 * Builds the rankings of a flood from the scores that ScoresIn gives for one season: of players,
 * of guilds, and of the members of one guild. Each ranking keeps the row of the player, or of
 * their guild, apart from the others, and Rank passes both on to RankingOf. For guilds and
 * members, a null season means all seasons together.
 */
#include "FloodRankings.h"

#include <map>

#include "servers/rules/Guilds.h"
#include "servers/rules/Rankings.h"

namespace servers {
namespace {

RankingType GuildTypeOf(const Flood::Season* season) {
  return season ? RankingType::EventFloodCoopRankingInfinitySeasonGuildHighScore
                : RankingType::EventFloodCoopRankingInfinitySeasonGuildTotalHighScore;
}

// Scores of several seasons are only strung together: who fought in three of them can be there
// three times, and the callers add that up.
std::vector<FloodScore> ScoresOf(const SocialTurn& turn, const Flood& flood, const Flood::Season* season) {
  if (season) return ScoresIn(turn, flood, *season);
  std::vector<FloodScore> scores;
  for (const Flood::Season& one : flood.seasons) {
    std::ranges::move(ScoresIn(turn, flood, one), std::back_inserter(scores));
  }
  return scores;
}

// Whoever has reached nothing has no place.
proto::RankingInfo Rank(const SocialTurn& turn, RankingType type, std::vector<proto::RankingUserInfo> others,
                        const proto::RankingUserInfo& own) {
  std::erase_if(others, [](const proto::RankingUserInfo& row) { return row.score_point == 0; });
  return RankingOf(turn, type, std::move(others), own.score_point > 0 ? &own : nullptr);
}

// Somebody, with those beside whom the damage was done.
proto::RankingUserInfo RowOf(const SocialTurn& turn, const GuildMember& member, const FloodScore& score) {
  constexpr RankingType type = RankingType::EventFloodCoopRankingInfinitySeasonHighScore;
  proto::RankingUserInfo row = RankingRow(turn, type, member, score.damage);
  auto& users = row.detail.ev_fcoop_season_ranking_user;
  if (!users.empty()) users[0].other_users = score.companions;
  return row;
}

} // namespace

proto::RankingInfo RankPlayers(const SocialTurn& turn, const Flood& flood, const Flood::Season& season) {
  constexpr RankingType type = RankingType::EventFloodCoopRankingInfinitySeasonHighScore;
  std::vector<proto::RankingUserInfo> others;
  proto::RankingUserInfo own;
  for (const FloodScore& score : ScoresIn(turn, flood, season)) {
    proto::RankingUserInfo row = RowOf(turn, GuildMember{.userid = score.userid}, score);
    if (row.detail.ev_fcoop_season_ranking_user.empty()) continue; // has left
    // The casts to void give both branches the same type, as the conditional operator needs.
    score.userid == turn.player->userid ? void(own = std::move(row)) : others.push_back(std::move(row));
  }
  return Rank(turn, type, std::move(others), own);
}

proto::RankingInfo RankGuilds(const SocialTurn& turn, const Flood& flood, const Flood::Season* season,
                              int64_t foughtFor) {
  std::map<int64_t, int64_t> sums;
  // Damage counts for the guild that the score names; which one the player is in now isn't asked.
  for (const FloodScore& score : ScoresOf(turn, flood, season)) sums[score.guildid] += score.damage;
  const Guild* mine = GuildFoughtFor(turn, foughtFor);
  std::vector<proto::RankingUserInfo> others;
  proto::RankingUserInfo own;
  // The own guild is known by its address, so GuildFoughtFor must point into the same list that is
  // walked here. A copy would never match. Guilds without a score get 0 from the map and drop out
  // in Rank.
  for (const Guild& guild : AllGuilds(turn)) {
    proto::RankingUserInfo row = RankingRow(turn, guild, sums[guild.info.guildid]);
    &guild == mine ? void(own = std::move(row)) : others.push_back(std::move(row));
  }
  return Rank(turn, GuildTypeOf(season), std::move(others), own);
}

proto::RankingInfo RankMembers(const SocialTurn& turn, const Flood& flood, const Flood::Season* season,
                               int64_t guildid) {
  std::map<int32_t, FloodScore> sums;
  for (const FloodScore& score : ScoresOf(turn, flood, season)) {
    if (score.guildid != guildid) continue;
    FloodScore& sum = sums[score.userid];
    sum.damage += score.damage;
    // The last season replaces the companions: 300 damage in one and 500 in the next make 800,
    // shown with those of the latter.
    sum.companions = score.companions;
  }
  std::vector<proto::RankingUserInfo> others;
  proto::RankingUserInfo own;
  const Guild* guild = FindGuild(turn, guildid);
  // Only present members get a row. What somebody did before leaving still counts for the guild in
  // RankGuilds, but isn't listed here.
  for (const GuildMember& member : guild ? guild->members : std::vector<GuildMember>()) {
    proto::RankingUserInfo row = RowOf(turn, member, sums[member.userid]);
    member.userid == turn.player->userid ? void(own = std::move(row)) : others.push_back(std::move(row));
  }
  proto::RankingInfo ranking = Rank(turn, GuildTypeOf(season), std::move(others), own);
  ranking.ranking_per_rewards.clear(); // those are for the places of guilds
  return ranking;
}

} // namespace servers
