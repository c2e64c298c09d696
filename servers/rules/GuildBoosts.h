#pragma once

#include <optional>
#include <vector>

#include "records/data/EventGachas.h"
#include "servers/SocialTurn.h"
#include "servers/battle/Fighter.h"
#include "servers/rules/Floods.h"

// What guilds find in floods, and what it does there: guildboosts.csv. Each turn of the event begins anew.
namespace servers {

// Those that can be found by now, as far as the player's guild has raised them. None without a guild.
std::vector<cache::GuildBoostCache> BoostsOf(const SocialTurn& turn, const Flood& flood);
// What a victory finds: rare ones seldom, those that can't rise any more never.
std::optional<cache::RewardSimple> FindBoost(const SocialTurn& turn, const Flood& flood);
void RaiseBoost(SocialTurn& turn, int32_t boostid, int32_t by);

// Before a battle against that flood.
void Strengthen(const SocialTurn& turn, int32_t coopid, std::vector<Fighter>& party);

} // namespace servers
