// Who is asked to join the player's guild. Those with a post ask; all others introduce somebody to them.
#include "records/methods/Guilds.h"

#include "data/tables/GuildTables.h"
#include "records/player/Battles.h"
#include "servers/rules/People.h"
#include "servers/rules/Teams.h"

namespace servers {
namespace {

void CheckPost(const SocialTurn& turn, bool isLeading) {
  const auto guild = turn.Find<proto::UserGuildInfo>();
  if (!guild || guild->cache_guildid == 0) Refuse(SvErr::GuildNotJoinWarn);
  if ((guild->post_type != GuildPostType::General) != isLeading) Refuse(SvErr::GuildNotPostWarn);
}

void Ask(SocialTurn& turn, int32_t userid, bool isLeading) {
  constexpr size_t most = 10;
  CheckPost(turn, isLeading);
  auto& asked = turn.player->asked_to_guild;
  const auto person = FindPerson(turn, userid);
  if (!person || std::ranges::count(asked, userid) > 0) Refuse(SvErr::GuildScoutingInvalidWarn);
  if (GuildOf(turn, *person) != 0) Refuse(SvErr::GuildJoinWarn);
  if (asked.size() >= most) Refuse(SvErr::GuildScoutingLimitOverWarn);
  asked.push_back(userid);
}

void TakeBack(SocialTurn& turn, int32_t userid, bool isLeading) {
  CheckPost(turn, isLeading);
  if (std::erase(turn.player->asked_to_guild, userid) == 0) Refuse(SvErr::GuildScoutingInvalidWarn);
}

proto::RequestScoutingGuildReceiveData RequestScoutingGuild(SocialTurn& turn,
                                                            const proto::RequestScoutingGuildSendData& request) {
  Ask(turn, request.target_userid, true);
  return {};
}

proto::RemoveScoutingGuildReceiveData RemoveScoutingGuild(SocialTurn& turn,
                                                          const proto::RemoveScoutingGuildSendData& request) {
  TakeBack(turn, request.target_userid, true);
  return {};
}

proto::RequestInviteGuildReceiveData RequestInviteGuild(SocialTurn& turn,
                                                        const proto::RequestInviteGuildSendData& request) {
  Ask(turn, request.target_userid, false);
  return {};
}

proto::RemoveInviteGuildReceiveData RemoveInviteGuild(SocialTurn& turn,
                                                      const proto::RemoveInviteGuildSendData& request) {
  TakeBack(turn, request.target_userid, false);
  return {};
}

// A guild has as many places as its rank gives.
void CheckPlace(const SocialTurn& turn) {
  const auto guild = FindGuild(turn, turn.Find<proto::UserGuildInfo>()->cache_guildid);
  const auto rank = turn.Table<GuildRankContainer>().Get(guild ? guild->rank : 1);
  const size_t members = 1 + GuildMates(turn).size();
  if (rank && members >= size_t(rank->maxMemberNum)) Refuse(SvErr::GuildRequestMemberMaxWarn);
}

// Whoever wants to join is let in.
proto::AcceptGuildJoinRequestReceiveData AcceptGuildJoinRequest(SocialTurn& turn,
                                                                const proto::AcceptGuildJoinRequestSendData& request) {
  CheckPost(turn, true);
  const auto person = FindPerson(turn, request.userid);
  if (!person) Refuse(SvErr::UserProfileAccountDeleteWarn);
  if (GuildOf(turn, *person) != 0) Refuse(SvErr::GuildJoinWarn);
  CheckPlace(turn);
  std::erase(turn.player->asked_to_guild, request.userid);
  turn.player->joined_guild.push_back(request.userid);
  return {};
}

const SocialMethods guilds{answers<RequestScoutingGuild>, answers<RemoveScoutingGuild>, answers<RequestInviteGuild>,
                           answers<RemoveInviteGuild>, answers<AcceptGuildJoinRequest>};

} // namespace
} // namespace servers
