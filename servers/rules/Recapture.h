#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "records/data/GuildBattles.h"
#include "records/player/Events.h"
#include "servers/SocialTurn.h"

// The map of the recapture event, of which each guild has its own. Its players and its other members take it back place
// by place, and nothing has to run for that: what players did is kept, and what the others do follows from the time.
namespace servers {

struct MapBattle {
  int32_t userid = 0;
  int32_t number = 0; // of the place
  int64_t time = 0;
  RecaptureBattleDamageLogType type = RecaptureBattleDamageLogType::Damage;
  int32_t gauge = 0; // by which the place has become brighter
  int64_t score = 0;
  int32_t deck_power = 0; // with what players fought; the others have their usual team
  cache::CardDeckSimpleCache deck{};
};

struct GuildMap {
  proto::RecaptureBattleInfo info;
  std::vector<proto::RecaptureBattleLocationInfo> locations; // as they stand, with who fights there right now
  std::vector<int32_t> rank_gauges;                          // from which on the ranks begin
  std::vector<MapBattle> battles;                            // the oldest first

  proto::RecaptureBattleLocationInfo* Find(int32_t number);
  bool IsOpen(const proto::RecaptureBattleLocationInfo& location, int64_t time) const;
  int32_t TotalGauge() const; // 1000 when everything is taken
  int64_t ScoreSince(int64_t from, int64_t to) const;
};

// The event that can be seen now, whether it is still played or not.
std::optional<proto::EventTopCacheInfo> RecaptureEvent(const SocialTurn& turn);

// Whose map the player sees in the turn of the event to which that game day belongs. Who has no guild, and had none for
// the event, has a map alone: its id is negative.
int64_t MapOwner(const SocialTurn& turn, int32_t day);
// In the turn of the event that began then, as it stood at that time.
GuildMap MapOf(const SocialTurn& turn, int64_t guildid, int64_t start, int64_t until);
GuildMap MapNow(const SocialTurn& turn, const proto::EventTopCacheInfo& event);

// What the player did in this turn of the event.
RecaptureProgress& ProgressIn(const SocialTurn& turn, const proto::EventTopCacheInfo& event);

// What taken places, and the player's repeated victories there, bring that they haven't had yet.
std::vector<proto::RecaptureBattleCompleteRewardInfo> TakeRewards(const SocialTurn& turn, const GuildMap& map,
                                                                  RecaptureProgress& progress);

// With the guild and the team that the player has now.
RecaptureFight FightNow(const SocialTurn& turn);
// As if the player had won at those times, wherever the guild was fighting. What was before this turn is left out.
void RememberVictories(SocialTurn& turn, const std::vector<int64_t>& times);

// Of a victory there. The first one is the score without bonuses; shares are tenths of a percent of it.
std::vector<cache::BattleScoreCache> ScoresOf(const proto::RecaptureBattleLocationBaseInfo& place, int32_t event_bonus,
                                              int32_t turns_left);
int64_t SumOf(const std::vector<cache::BattleScoreCache>& scores);

} // namespace servers
