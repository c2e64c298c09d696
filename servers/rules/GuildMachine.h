#pragma once

#include <vector>

#include "records/data/Guilds.h"
#include "servers/SocialTurn.h"

// The guilds' machine, which sells a drink a day. The better the guild has done on the map, the better the drink.
namespace servers {

// At each rank of the machine.
std::vector<proto::GuildStaminaTradeInfo> MachineOffers(const SocialTurn& turn);
// How it stands for the player. A change of its rank is told once.
proto::GuildStaminaTradeMyInfo MachineFor(const SocialTurn& turn, const Guild& guild);

} // namespace servers
