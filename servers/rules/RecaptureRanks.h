#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "records/data/Guilds.h"
#include "records/data/Rankings.h"
#include "records/methods/Home.h"
#include "servers/SocialTurn.h"
#include "servers/World.h"
#include "servers/rules/Recapture.h"

// How the guilds do in the recapture event, and what that brings their members.
namespace servers {

// The maps of all guilds, as they stood at the end of that time or stand now.
class GuildScores {
 public:
  GuildScores(const SocialTurn& turn, const cache::ScheduleSimple& played);

  proto::RankingInfo Total() const;
  proto::RankingInfo OfDay(int32_t gameDay) const;

 private:
  proto::RankingInfo Rank(RankingType type, int64_t from, int64_t to) const;

  const SocialTurn& turn_;
  cache::ScheduleSimple played_;
  int64_t own_;
  std::vector<std::pair<const Guild*, GuildMap>> maps_;
};

// Pays the places of the days since the player was last at home, and tells yesterday's.
void TellDayOnMap(SocialTurn& turn, proto::GetHomeReceiveData& home);

// Of maps that can't be seen any more: what the player hasn't fetched there. Their missions still count it.
void SendLateRewards(SocialTurn& turn);

// The guild's machine is as good as the last map that is over. Whoever was on that map hears once how it ended, and
// gets what the guild's place brings.
void ReckonMachine(const SocialTurn& turn, Guild& guild);
std::vector<proto::GuildRecaptureBattleResult> TellEndedMap(SocialTurn& turn, const Guild& guild);

} // namespace servers
