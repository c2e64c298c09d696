#pragma once

#include <vector>

#include "records/data/Guilds.h"
#include "servers/SocialTurn.h"

// Members of guilds who ask for help with their office work.
namespace servers {

// Who asks today and hasn't been helped by this player yet.
std::vector<proto::GuildOfficeWorkSupportRequestInfo> SupportRequests(const SocialTurn& turn, const Guild& guild);
// So many helps still bring the player coins today.
int32_t RewardedSupportsLeft(const SocialTurn& turn);

} // namespace servers
