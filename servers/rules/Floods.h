#pragma once

#include <optional>
#include <vector>

#include "records/data/Arena.h"
#include "records/data/EventGachas.h"
#include "records/data/Rankings.h"
#include "servers/SocialTurn.h"

// The event in which guilds fight floods, by floods.csv and floodcoop.json. What players did is kept;
// what the people of their guilds reach follows from the time.
namespace servers {

class Room;

// One turn of it.
struct Flood {
  struct Season {
    int32_t number = 1;
    int64_t start = 0;
    int64_t end = 0; // when the next one begins
  };
  int32_t event_topid = 0;
  int64_t start = 0;
  int64_t end = 0;
  std::vector<Season> seasons; // that have begun

  const Season& Now() const { return seasons.back(); }
};
// How much of that time has passed, from 0 to 1.
double ShareOfTime(const SocialTurn& turn, int64_t start, int64_t end);

// Nothing unless it can be seen now.
std::optional<Flood> FindFlood(const SocialTurn& turn, int32_t event_topid);
// The turn that began then, which may be long over.
std::optional<Flood> FindFlood(const SocialTurn& turn, int32_t event_topid, int64_t start_time);
// The last one in which the player has fought.
std::optional<Flood> LastFlood(const SocialTurn& turn);

FloodProgress& ProgressIn(const SocialTurn& turn, const Flood& flood);
proto::EventFloodCoopInfo FloodInfoOf(const SocialTurn& turn, const Flood& flood);
bool IsOpen(const SocialTurn& turn, const Flood& flood, int32_t coopid);
// Whether a first victory opens the story, and nothing else.
bool OpensByFlood(const SocialTurn& turn, int32_t storyid);
// All its quests, as the player sees them now.
std::vector<proto::CoopInfo> FloodCoops(const SocialTurn& turn, const Flood& flood);

// The damage that somebody has done to an endless flood, with their companions, in their best battle of a season.
struct FloodScore {
  int32_t userid = 0;
  int64_t guildid = 0; // for which it counts
  int64_t damage = 0;
  std::vector<cache::EventFloodCoopSeasonRankingOtherUserCache> companions;
};
std::vector<FloodScore> ScoresIn(const SocialTurn& turn, const Flood& flood, const Flood::Season& season);
// Of all seasons together.
int64_t FloodScoreOf(const SocialTurn& turn, const Flood& flood, int32_t userid);
int64_t FloodScoreOf(const SocialTurn& turn, const Flood& flood, const Guild& guild);
int32_t FloodVictoriesOf(const SocialTurn& turn, const Flood& flood, const Guild& guild);

// After a battle against an endless flood.
void KeepScore(SocialTurn& turn, const Room& room);
// What a battle brings besides what each victory does: for the player's share in it, and for the guild.
std::vector<cache::RewardSimple> RewardFlood(SocialTurn& turn, const CoopGame& game);

} // namespace servers
