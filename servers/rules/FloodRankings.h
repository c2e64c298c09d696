#pragma once

#include "records/data/Rankings.h"
#include "servers/rules/Floods.h"

// Who has done the most damage to endless floods, in one season or, without one, in all of them together.
namespace servers {

proto::RankingInfo RankPlayers(const SocialTurn& turn, const Flood& flood, const Flood::Season& season);
// The place is that of the player's guild, or of the one that they have fought for.
proto::RankingInfo RankGuilds(const SocialTurn& turn, const Flood& flood, const Flood::Season* season,
                              int64_t foughtFor = 0);
proto::RankingInfo RankMembers(const SocialTurn& turn, const Flood& flood, const Flood::Season* season,
                               int64_t guildid);

} // namespace servers
