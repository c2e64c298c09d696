#pragma once

#include <cstdint>
#include <vector>

#include "records/data/Guilds.h"
#include "servers/SocialTurn.h"

// Guilds that last as long as an event, for players who have none.
namespace servers {

struct PersonRow;

// The types that the player is due to join.
std::vector<proto::InstantGuildJoinInfo> InstantGuildsToJoin(const SocialTurn& turn);
// Those that the player is in, and the guild itself.
std::vector<proto::InstantGuildInfo> InstantGuildsOf(const SocialTurn& turn);
// In the turn of its event to which that game day belongs, this one or the last. Null for none.
Guild* FindInstantGuild(const SocialTurn& turn, int64_t guildid, int32_t day);
Guild* InstantGuildFor(const SocialTurn& turn, int32_t event_topid, int32_t day); // that the player was in
Guild& MyInstantGuild(const SocialTurn& turn, int64_t instant_guild_typeid);

// With which the player takes part in this event. Who is in the one for it stays there until it is over, also when they
// have found their own. Null without either.
Guild* GuildFor(const SocialTurn& turn, int32_t event_topid);

void JoinInstant(const SocialTurn& turn, int64_t instant_guild_typeid);

// Where the leader lets them, a few people without a guild fight along until such an event ends. They are no members,
// and do nothing for the guild in other events.
void WelcomeGuests(const SocialTurn& turn, Guild& guild, int64_t since);
std::vector<const PersonRow*> PeopleAndGuestsAt(const SocialTurn& turn, const Guild& guild, int64_t time);

} // namespace servers
