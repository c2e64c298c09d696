#pragma once

#include <cstdint>
#include <vector>

#include "records/methods/Arena.h"
#include "servers/rules/Arenas.h"

// What the arenas bring: coins by the hour, prizes for the day's place, for new best places and for lanterns.
namespace servers {

constexpr LimitedPointType PlaysOf(ArenaType type) {
  return type == ArenaType::Trinity ? LimitedPointType::ArenaTrinityPlay : LimitedPointType::ArenaPlay;
}

// Coins an hour at this place.
int32_t HourlyCoins(const SocialTurn& turn, ArenaType type, int32_t place);
// Before the player stands elsewhere: the whole hours until now bring what this place pays.
void CountHours(const SocialTurn& turn, ArenaType type, int32_t place);
// What has gathered since the last time.
std::vector<cache::RewardCommon> PayHours(SocialTurn& turn, ArenaType type);

// Others attack while the player is away. Those whom their team beats bring coins, the others cost places.
struct ArenaDefence {
  int32_t count = 0;
  std::vector<cache::RewardCommon> rewards;
};
ArenaDefence DefendWhileAway(SocialTurn& turn, ArenaType type);

// Into the present box, for each ranking since the last visit: those before this season by the place that the player
// had in theirs.
void RewardDailyRanking(SocialTurn& turn, ArenaType type, int32_t formerPlace, int32_t place);

// After a battle that has led to this place: tells the prizes, and keeps what is a new best.
void RewardBestRanks(SocialTurn& turn, proto::UserArenaInfo& arena, proto::EndBattleArenaReceiveData& reply);

// Lanterns: what a battle lights, and how many there are.
proto::ArenaPointRewardInfo LampsOf(const SocialTurn& turn, ArenaType type);
void LightLamps(SocialTurn& turn, ArenaType type, bool isWon, proto::EndBattleArenaReceiveData& reply);

} // namespace servers
