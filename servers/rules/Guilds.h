#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "records/data/Guilds.h"
#include "records/enums/GuildProhibitType.h"
#include "servers/SocialTurn.h"

// The guilds of these servers, and who is in them. What happens there by itself is reckoned when somebody asks.
namespace servers {

struct PersonRow;

// Who may be in a guild: one of people.csv or a player.
struct Neighbour {
  std::string name;
  int32_t rank = 0;
  int32_t profile_cardid = 0;
  int64_t last_home_time = 0;
  cache::SelectUserTitleCacheList titles;
};
std::optional<Neighbour> FindNeighbour(const SocialTurn& turn, int32_t userid);

// All guilds but the instant ones. References to one are good until another is founded or ends.
std::vector<Guild>& AllGuilds(const SocialTurn& turn);
Guild* FindGuild(const SocialTurn& turn, int64_t guildid);
Guild* GuildOf(const SocialTurn& turn, int32_t userid); // null without one
// The one for which the player has fought in an event, whichever they are in by now. It is their own where they have
// fought for none, or that one has ended.
Guild* GuildFoughtFor(const SocialTurn& turn, int64_t guildid);
GuildMember* FindMember(Guild& guild, int32_t userid);
const GuildMember& LeaderOf(const Guild& guild);
// The people who were in the guild then. What they do in events is reckoned anew each time: whoever joins or leaves
// later must change nothing of what has been.
std::vector<const PersonRow*> PeopleAt(const SocialTurn& turn, const Guild& guild, int64_t time);
void AddWhoWasThere(const SocialTurn& turn, const std::vector<GuildMember>& members, int64_t time,
                    std::vector<const PersonRow*>& people);
void ForgetLongGone(std::vector<GuildMember>& people, int64_t time); // events before that are told without them
std::vector<int32_t> PeopleNotLost(const SocialTurn& turn, const Guild& guild);

constexpr bool Leads(GuildPostType post) {
  return post == GuildPostType::Leader || post == GuildPostType::SubLeader;
}
// Refuses when the player has none, or no post there that leads.
Guild& MyGuild(const SocialTurn& turn);
Guild& GuildThatILead(const SocialTurn& turn);

// As the client is shown them.
proto::GuildInfo InfoOf(const SocialTurn& turn, const Guild& guild);
proto::GuildGetInfo IntroductionOf(const SocialTurn& turn, const Guild& guild);
proto::GuildUserInfo UserOf(const SocialTurn& turn, int32_t userid);
std::vector<proto::GuildMemberInfo> MembersOf(const SocialTurn& turn, const Guild& guild);

// Membership. The chat tells of all of it, at that time.
int64_t PlacesLeft(const SocialTurn& turn, const Guild& guild);
bool HasPlace(const SocialTurn& turn, const Guild& guild);
void Join(const SocialTurn& turn, Guild& guild, int32_t userid, int64_t time,
          GuildPostType post = GuildPostType::General);
// Guilds, and people for them, that have come into the tables since the world began.
void WelcomeNewcomers(const SocialTurn& turn);
// When the leader goes, who helps to lead takes over. A guild that nobody is in ends.
void Leave(const SocialTurn& turn, Guild& guild, int32_t userid, int64_t time, GuildChatSystemInfoType news);
void LetLead(const SocialTurn& turn, Guild& guild, int32_t userid, int64_t time);
// Everywhere; who has found a guild wants no other.
void DropWishesOf(const SocialTurn& turn, int32_t userid);
GuildWish* FindWish(Guild& guild, int32_t userid);
bool IsAskedBy(Guild& guild, int32_t userid); // by those who lead it, or the member who has introduced them

// As long as guilds fight against bosses, nobody leaves theirs or is exiled.
std::vector<proto::GuildProhibitInfo> Prohibitions(const SocialTurn& turn);
void CheckAllowed(const SocialTurn& turn, GuildProhibitType what);

// Whoever has no guild can be asked to join the player's: by those who lead also whom a member has introduced, by
// others only whom nobody has asked.
UserGuildScoutState ScoutStateOf(const SocialTurn& turn, int32_t userid);
// So many want to join the guild that the player leads, or helps to.
int32_t WaitingRequests(const SocialTurn& turn);

void AddExp(const SocialTurn& turn, Guild& guild, int32_t exp, int64_t time);
// Battles bring their members experience for the guild, as much as the stamina that they cost.
void EarnGuildExp(SocialTurn& turn, int32_t stamina);

// Two guilds ask a player who has none, others the next day, but never the one that they were in last.
void MakeOffers(const SocialTurn& turn);
int32_t OffersFor(const SocialTurn& turn); // so many guilds ask the player now

// Before and after each request: others may have let the player in, or exiled them.
void TellGuild(SocialTurn& turn);

// Lets happen what has been due since the last time.
void LiveOn(const SocialTurn& turn);

} // namespace servers
