#pragma once

#include <vector>

#include "records/data/Guilds.h"
#include "servers/SocialTurn.h"

// Members of guilds who are glad of help with their office work.
namespace servers {

// Who is at work now and hasn't been helped by this player yet.
std::vector<proto::GuildOfficeWorkSupportRequestInfo> SupportRequests(const SocialTurn& turn, const Guild& guild);
// Helps with those of them that are still asked for, and tells which ones these were.
std::vector<proto::GuildOfficeWorkSupportInfo> Support(SocialTurn& turn, Guild& guild,
                                                       const std::vector<proto::GuildOfficeWorkSupportInfo>& chosen);
// So many helps still bring the player coins today.
int32_t RewardedSupportsLeft(const SocialTurn& turn);

} // namespace servers
