#pragma once

#include <cstdint>
#include <vector>

#include "records/data/Guilds.h"
#include "records/data/Rankings.h"
#include "servers/SocialTurn.h"

// How guilds have done in events that are over, and the titles that they win by this and by growing.
namespace servers {

// The last three turns of each event of guilds, the latest first, with the guild's place among all.
std::vector<proto::GuildPlayRankingInfo> PastEvents(const SocialTurn& turn, const Guild& guild);
// The whole ranking of one of them; the id is that of the record above.
std::vector<proto::RankingUserInfo> PastRanking(const SocialTurn& turn, int32_t id);

// The titles that the guild has earned since the last time.
void ReceiveTitles(const SocialTurn& turn, Guild& guild);

} // namespace servers
