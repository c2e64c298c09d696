#pragma once

#include "records/data/Rankings.h"
#include "servers/rules/Floods.h"

// Who has done the most damage to endless floods, in one season or, without one, in all of them together.
namespace servers {

proto::RankingInfo RankPlayers(const SocialTurn& turn, const Flood& flood, const Flood::Season& season);
proto::RankingInfo RankGuilds(const SocialTurn& turn, const Flood& flood, const Flood::Season* season);
proto::RankingInfo RankMembers(const SocialTurn& turn, const Flood& flood, const Flood::Season* season,
                               int64_t guildid);

} // namespace servers
