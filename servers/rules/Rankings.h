#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "records/data/Rankings.h"
#include "servers/SocialTurn.h"
#include "servers/World.h"
#include "servers/rules/People.h"

// The rankings of events, by content/server/rankings.csv:
//
//   std::vector<proto::RankingUserInfo> others;
//   for (const PersonRow& person : people) others.push_back(RankingRow(turn, type, person, ScoreOf(person)));
//   reply.ranking_infos = {RankingOf(turn, type, std::move(others), &own)};
namespace servers {

// What people and guilds reach who have this skill, per mille, once that share of the time has passed.
int64_t SampleScore(const SocialTurn& turn, RankingType type, int32_t skill, double share = 1);

// With all that such a ranking shows of them, but without a place.
proto::RankingUserInfo RankingRow(const SocialTurn& turn, const Guild& guild, int64_t score);
proto::RankingUserInfo RankingRow(const SocialTurn& turn, RankingType type, const PersonRow& person, int64_t score);
proto::RankingUserInfo RankingRow(const SocialTurn& turn, RankingType type, const GuildMember& member, int64_t score);
proto::RankingUserInfo RankingRow(const SocialTurn& turn, RankingType type, int64_t score); // the player

// Everybody at their place, the best first, the player's own one or that of their guild, and what the places give.
// `own` is null for who has no score yet: they have no place.
proto::RankingInfo RankingOf(const SocialTurn& turn, RankingType type, std::vector<proto::RankingUserInfo> others,
                             const proto::RankingUserInfo* own);

// What this place among so many gives when all is over.
std::vector<cache::RewardSimple> RankingRewards(const SocialTurn& turn, RankingType type, int32_t place, size_t all);
// Sends what the own place gives to the present box, and tells of it. Nothing for who has no place.
std::optional<proto::RankingResultInfo> PayPlace(SocialTurn& turn, const proto::RankingInfo& ranking);

} // namespace servers
