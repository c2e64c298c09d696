// Who is in which guild: founding, searching, joining, asking and leaving.
#include "records/methods/Guilds.h"

#include "data/tables/GuildTables.h"
#include "engine/text/Utf.h"
#include "records/ConstGen.h"
#include "records/player/ServerConst.h"
#include "servers/rules/GuildChat.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/People.h"

namespace servers {
namespace {

// The bounds of a text in UTF-16 units, both included, with an error for each way to miss them.
struct Lengths {
  size_t min, max;
  SvErr none, tooShort, tooLong;
};
constexpr Lengths ofName{ConstGen::GuildnameMin, ConstGen::GuildnameMax, SvErr::GuildNameNoNameWarn,
                         SvErr::GuildNameTooshortWarn, SvErr::GuildNameToolongWarn};
constexpr Lengths ofComment{ConstGen::GuildcommentMin, ConstGen::GuildcommentMax, SvErr::GuildCommentNoNameWarn,
                            SvErr::GuildCommentTooshortWarn, SvErr::GuildCommentToolongWarn};

void CheckLength(const std::string& text, const Lengths& lengths) {
  const size_t length = engine::Utf16Length(text);
  // Zero is asked first. It would also be below the minimum, but an empty text has an error of its
  // own.
  if (length == 0) Refuse(lengths.none);
  if (length < lengths.min) Refuse(lengths.tooShort);
  if (length > lengths.max) Refuse(lengths.tooLong);
}

// Blanks at its ends would tell apart what looks the same.
std::string WithoutOuterBlanks(const std::string& name) {
  // Besides space and tab these are the ideographic and the no-break space. Both take several
  // bytes in UTF-8, so the search works on UTF-16, where each is one unit.
  constexpr std::u16string_view blanks = u" \t\u3000\u00A0";
  const std::u16string text = engine::ToUtf16(name);
  const size_t first = text.find_first_not_of(blanks);
  // For " ab " the first is 1 and the last 2, so 2 units are kept. A name of nothing but blanks
  // becomes empty, and CheckLength then refuses it. Blanks inside the name stay.
  return first == text.npos ? "" : engine::ToUtf8(text.substr(first, text.find_last_not_of(blanks) - first + 1));
}

// Expects a name already freed of its outer blanks, as it compares exactly. The guildid is the
// guild allowed to have this name: ChangeOptionGuild passes its own, so a guild can keep its name,
// and CreateGuild passes 0, having no id yet.
void CheckName(const SocialTurn& turn, const std::string& name, int64_t guildid) {
  CheckLength(name, ofName);
  for (const Guild& guild : AllGuilds(turn)) {
    if (guild.info.name == name && guild.info.guildid != guildid) {
      Refuse(SvErr::Generic, "この名前のギルドは、もうあります。べつの名前にしてください。");
    }
  }
}

void CheckHasNone(const SocialTurn& turn) {
  if (GuildOf(turn, turn.player->userid)) Refuse(SvErr::GuildJoinWarn);
}

Guild& Existing(const SocialTurn& turn, int64_t guildid) {
  Guild* guild = FindGuild(turn, guildid);
  // Refuse doesn't come back, so the pointer below is never null. Many checks here rely on that
  // and have no else.
  if (!guild) Refuse(SvErr::GuildNotGuildWarn);
  return *guild;
}

// Guilds

proto::CreateGuildReceiveData CreateGuild(SocialTurn& turn, const proto::CreateGuildSendData& request) {
  CheckHasNone(turn);
  const std::string name = WithoutOuterBlanks(request.name);
  CheckName(turn, name, 0);
  CheckLength(request.comment, ofComment);
  World& world = turn.common.state.SharedWorld();
  Guild guild;
  // The id is taken only after all checks, so a refused request uses up none.
  guild.info = {.guildid = ++world.last_guildid,
                .name = name,
                .rank = 1,
                .style = request.style,
                .activity_time = request.activity_time,
                .request_type = request.request_type,
                .exile_auto_type = request.exile_auto_type,
                .is_allow_instant = request.is_allow_instant,
                .is_search = request.is_search,
                .comment = request.comment,
                .guild_title = {turn.Table<GuildRankContainer>().Get(1)->guildTitleid, 0}};
  guild.lived_until = guild.founded = turn.Now();
  DropWishesOf(turn, turn.player->userid);
  // The founder gets the first order number of the guild. VisitsTo knows them by it later and
  // shows them everything as news.
  guild.members = {{turn.player->userid, GuildPostType::Leader, ++guild.last_order}};
  TellNews(turn, guild, GuildChatSystemInfoType::Create, guild.info.name, turn.Now());
  // The guild goes into the list last, when it is complete. It is moved, so nothing may read the
  // local one afterwards.
  AllGuilds(turn).push_back(std::move(guild));
  return {};
}

proto::SearchGuildReceiveData SearchGuild(SocialTurn& turn, const proto::SearchGuildSendData& request) {
  const auto fits = [&request](const proto::GuildInfo& info) {
    // Guilds that don't want to be found are left out. An empty name fits every guild, as find
    // returns 0 for it. The rank is a lower bound, and None stands for any value.
    return info.is_search > 0 && info.name.find(request.name) != info.name.npos && info.rank >= request.rank &&
           (request.style == GuildStyle::None || info.style == request.style) &&
           (request.activity_time == GuildActivityTimeType::None || info.activity_time == request.activity_time) &&
           (request.request_type == GuildRequestType::None || info.request_type == request.request_type);
  };
  proto::SearchGuildReceiveData reply;
  for (const Guild& guild : AllGuilds(turn)) {
    // The limit is tested before a guild is added. The guilds come in the order of the list, so
    // later ones are missing when many fit.
    if (reply.infos.size() == size_t(turn.Constants().guild_search_num)) break;
    if (fits(guild.info)) reply.infos.push_back(IntroductionOf(turn, guild));
  }
  return reply;
}

proto::GetGuildDetailAndMemberGuildReceiveData GetGuildDetailAndMemberGuild(
    SocialTurn& turn, const proto::GetGuildDetailAndMemberGuildSendData& request) {
  // Looks up by id, so a guild that SearchGuild leaves out can be seen here, too.
  const Guild& guild = Existing(turn, request.guildid);
  return {IntroductionOf(turn, guild), MembersOf(turn, guild)};
}

proto::GetMemberGuildReceiveData GetMemberGuild(SocialTurn& turn, const proto::GetMemberGuildSendData&) {
  return {MembersOf(turn, MyGuild(turn))};
}

// Joining

// Whom those who lead have asked is in at once, too. Who was only introduced may have to ask them.
bool IsLetIn(Guild& guild, int32_t userid) {
  const GuildWish* wish = FindWish(guild, userid);
  return guild.info.request_type != GuildRequestType::NeedPermit || (wish && wish->kind == GuildWishKind::Scout);
}

// Either joins at once or leaves a request, depending on IsLetIn. The client gets the same empty
// reply for both.
proto::JoinRequestGuildReceiveData JoinRequestGuild(SocialTurn& turn, const proto::JoinRequestGuildSendData& request) {
  constexpr int64_t untilAnswer = 5 * 60;
  const int32_t userid = turn.player->userid;
  CheckHasNone(turn);
  Guild& guild = Existing(turn, request.guildid);
  // One open request at a time, over all guilds. This comes before IsLetIn, so a request elsewhere
  // also blocks a guild that would let the player in; DropGuildJoinRequest clears the way. The
  // error tells whether the request is with this guild or another.
  for (Guild& other : AllGuilds(turn)) {
    const GuildWish* wish = FindWish(other, userid);
    if (wish && wish->kind == GuildWishKind::Request) {
      Refuse(&other == &guild ? SvErr::GuildJoinRequestWarn : SvErr::GuildJoinRequestLimitOrverWarn);
    }
  }
  // A full guild doesn't take requests either, not just no members.
  if (!HasPlace(turn, guild)) Refuse(SvErr::GuildRequestMemberMaxWarn);
  if (IsLetIn(guild, userid)) {
    Join(turn, guild, userid, turn.Now());
    return {};
  }
  // What can be left here is an introduction: a request was refused above, and whom the guild has
  // scouted is in already. It is replaced, so that a person has one wish per guild and FindWish
  // stays unambiguous.
  std::erase_if(guild.wishes, [userid](const GuildWish& wish) { return wish.userid == userid; });
  const bool isLedByPlayer = LeaderOf(guild).userid > 0;
  // Ids above 0 are players. A guild led by one waits for their answer without a term, which the 0
  // says; otherwise the term ends 300 after now.
  guild.wishes.push_back({GuildWishKind::Request, userid, turn.Now(), isLedByPlayer ? 0 : turn.Now() + untilAnswer});
  return {};
}

proto::DropGuildJoinRequestReceiveData DropGuildJoinRequest(SocialTurn& turn,
                                                            const proto::DropGuildJoinRequestSendData&) {
  CheckHasNone(turn);
  for (Guild& guild : AllGuilds(turn)) {
    std::erase_if(guild.wishes, [&turn](const GuildWish& wish) {
      // Takes back only what the player has asked. Offers from guilds stay, and having no request
      // isn't an error.
      return wish.userid == turn.player->userid && wish.kind == GuildWishKind::Request;
    });
  }
  return {};
}

proto::GetScoutedListGuildReceiveData GetScoutedListGuild(SocialTurn& turn, const proto::GetScoutedListGuildSendData&) {
  MakeOffers(turn);
  const int32_t userid = turn.player->userid;
  proto::GetScoutedListGuildReceiveData reply;
  for (Guild& guild : AllGuilds(turn)) {
    // The second value tells whether AcceptScoutedGuild would let the player in. It is false for
    // somebody merely introduced to a guild that needs a permit.
    if (IsAskedBy(guild, userid)) reply.infos.push_back({IntroductionOf(turn, guild), IsLetIn(guild, userid)});
  }
  return reply;
}

// Both answers to an offer go through here, so nobody can accept or reject a guild that hasn't
// asked them.
Guild& Asking(const SocialTurn& turn, int64_t guildid) {
  Guild& guild = Existing(turn, guildid);
  if (!IsAskedBy(guild, turn.player->userid)) Refuse(SvErr::GuildScoutingInvalidWarn);
  return guild;
}

proto::AcceptScoutedGuildReceiveData AcceptScoutedGuild(SocialTurn& turn,
                                                        const proto::AcceptScoutedGuildSendData& request) {
  CheckHasNone(turn);
  Guild& guild = Asking(turn, request.guildid);
  // An introduction to a guild that needs a permit can't be accepted. The player has to send a
  // request, and JoinRequestGuild puts it in place of the introduction.
  if (!IsLetIn(guild, turn.player->userid)) Refuse(SvErr::GuildScoutingInvalidWarn);
  if (!HasPlace(turn, guild)) Refuse(SvErr::GuildRequestMemberMaxWarn);
  Join(turn, guild, turn.player->userid, turn.Now());
  return {};
}

proto::RejectScoutedGuildReceiveData RejectScoutedGuild(SocialTurn& turn,
                                                        const proto::RejectScoutedGuildSendData& request) {
  std::erase_if(Asking(turn, request.guildid).wishes,
                [&turn](const GuildWish& wish) { return wish.userid == turn.player->userid; });
  return {};
}

// Whom the guild lets in

proto::GetGuildJoinRequestListReceiveData GetGuildJoinRequestList(SocialTurn& turn,
                                                                  const proto::GetGuildJoinRequestListSendData&) {
  proto::GetGuildJoinRequestListReceiveData reply;
  for (const GuildWish& wish : GuildThatILead(turn).wishes) {
    if (wish.kind == GuildWishKind::Request) reply.infos.push_back({UserOf(turn, wish.userid), int32_t(wish.time)});
  }
  return reply;
}

// Only a request can be answered by the guild. Its own offers to the same person don't count.
void CheckWants(Guild& guild, int32_t userid) {
  const GuildWish* wish = FindWish(guild, userid);
  if (!wish || wish->kind != GuildWishKind::Request) Refuse(SvErr::GuildDropJoinRequestWarn);
}

proto::AcceptGuildJoinRequestReceiveData AcceptGuildJoinRequest(SocialTurn& turn,
                                                                const proto::AcceptGuildJoinRequestSendData& request) {
  Guild& guild = GuildThatILead(turn);
  if (!FindNeighbour(turn, request.userid)) Refuse(SvErr::UserProfileAccountDeleteWarn);
  // Comes before CheckWants, so that somebody who has found a guild meanwhile is refused for that
  // reason and not for a missing request.
  if (const Guild* joined = GuildOf(turn, request.userid)) {
    Refuse(joined == &guild ? SvErr::GuildJoinAcceptWarn : SvErr::GuildOhterJoinWarn);
  }
  CheckWants(guild, request.userid);
  // Places may have gone since the request was made, so this is asked again.
  if (!HasPlace(turn, guild)) Refuse(SvErr::GuildRequestMemberMaxWarn);
  Join(turn, guild, request.userid, turn.Now());
  return {};
}

proto::RejectGuildJoinRequestReceiveData RejectGuildJoinRequest(SocialTurn& turn,
                                                                const proto::RejectGuildJoinRequestSendData& request) {
  Guild& guild = GuildThatILead(turn);
  CheckWants(guild, request.userid);
  std::erase_if(guild.wishes, [&request](const GuildWish& wish) { return wish.userid == request.userid; });
  // Only people who aren't players are remembered; their ids are below 0. A player who was turned
  // away may ask again.
  if (request.userid < 0) guild.turned_away.push_back(request.userid);
  return {};
}

// Whom it asks. Those with a post ask; all others introduce somebody to them.

Guild& GuildWhereIMay(const SocialTurn& turn, GuildWishKind kind) {
  Guild& guild = MyGuild(turn);
  const bool isLeading = Leads(FindMember(guild, turn.player->userid)->post);
  // Both sides must agree: who leads may scout but not introduce, and a general member may
  // introduce but not scout.
  if (isLeading != (kind == GuildWishKind::Scout)) Refuse(SvErr::GuildNotPostWarn);
  return guild;
}

// Shared by scouting and introducing. All refusals come before the first change to the wishes, so
// a refused call leaves an earlier introduction in place.
void Ask(SocialTurn& turn, int32_t userid, GuildWishKind kind) {
  constexpr double soonest = 10 * 60, latest = 60 * 60;
  Guild& guild = GuildWhereIMay(turn, kind);
  if (!FindNeighbour(turn, userid)) Refuse(SvErr::GuildScouintgAccountDelete);
  if (GuildOf(turn, userid)) Refuse(SvErr::GuildJoinWarn, "この人は、もうギルドにいます。ほかの人を誘ってください。");
  const GuildWish* former = FindWish(guild, userid);
  // Who was only introduced can still be asked.
  const bool isIntroduced = former && former->kind == GuildWishKind::Invite && kind == GuildWishKind::Scout;
  if (former && !isIntroduced) {
    const bool hasApplied = former->kind == GuildWishKind::Request;
    Refuse(SvErr::GuildScoutingInvalidWarn, hasApplied ? "この人からは、加入の申請が届いています。"
                                                       : "この人には、もう声をかけています。返事を待ちましょう。");
  }
  // Open scouts may not outnumber the free places: with 3 places and 3 scouts out, a fourth is
  // refused. Introductions have a fixed limit. Each kind is counted by itself, so the introduction
  // replaced below takes no scout's place.
  const int64_t most =
      kind == GuildWishKind::Scout ? PlacesLeft(turn, guild) : turn.Constants().guild_scouting_general_max;
  if (std::ranges::count(guild.wishes, kind, &GuildWish::kind) >= most) Refuse(SvErr::GuildScoutingLimitOverWarn);
  std::erase_if(guild.wishes, [userid](const GuildWish& wish) { return wish.userid == userid; });
  const bool isPlayer = userid > 0;
  const int64_t wait = int64_t(turn.common.chance.Between(soonest, latest));
  // A player answers in their own time, so the term is 0. For others it is drawn between 600 and
  // 3600 from now.
  guild.wishes.push_back({kind, userid, turn.Now(), isPlayer ? 0 : turn.Now() + wait});
}

void TakeBack(SocialTurn& turn, int32_t userid, GuildWishKind kind) {
  // Those who lead decide about who was introduced, too.
  Guild& guild = kind == GuildWishKind::Scout ? GuildWhereIMay(turn, kind) : MyGuild(turn);
  // The kind has to fit, too, so taking back an introduction can't remove a scout or a request. A
  // wish doesn't hold who made it, so any member may take back an introduction.
  const auto isThat = [&](const GuildWish& wish) { return wish.userid == userid && wish.kind == kind; };
  // Nothing erased means that the wish is gone already, or was never made.
  if (std::erase_if(guild.wishes, isThat) == 0) Refuse(SvErr::GuildScoutingInvalidWarn);
}

proto::RequestScoutingGuildReceiveData RequestScoutingGuild(SocialTurn& turn,
                                                            const proto::RequestScoutingGuildSendData& request) {
  Ask(turn, request.target_userid, GuildWishKind::Scout);
  return {};
}

proto::RemoveScoutingGuildReceiveData RemoveScoutingGuild(SocialTurn& turn,
                                                          const proto::RemoveScoutingGuildSendData& request) {
  TakeBack(turn, request.target_userid, GuildWishKind::Scout);
  return {};
}

proto::RequestInviteGuildReceiveData RequestInviteGuild(SocialTurn& turn,
                                                        const proto::RequestInviteGuildSendData& request) {
  Ask(turn, request.target_userid, GuildWishKind::Invite);
  return {};
}

proto::RemoveInviteGuildReceiveData RemoveInviteGuild(SocialTurn& turn,
                                                      const proto::RemoveInviteGuildSendData& request) {
  TakeBack(turn, request.target_userid, GuildWishKind::Invite);
  return {};
}

// Serves both lists. The reply type needs infos whose entries can be made from a user alone.
template <class Reply>
Reply WhomWeAsk(const SocialTurn& turn, GuildWishKind kind) {
  Reply reply;
  for (const GuildWish& wish : MyGuild(turn).wishes) {
    if (wish.kind == kind) reply.infos.push_back({UserOf(turn, wish.userid)});
  }
  return reply;
}

proto::GetScoutingUserListGuildReceiveData GetScoutingUserListGuild(SocialTurn& turn,
                                                                    const proto::GetScoutingUserListGuildSendData&) {
  return WhomWeAsk<proto::GetScoutingUserListGuildReceiveData>(turn, GuildWishKind::Scout);
}

proto::GetInviteUserListGuildReceiveData GetInviteUserListGuild(SocialTurn& turn,
                                                                const proto::GetInviteUserListGuildSendData&) {
  return WhomWeAsk<proto::GetInviteUserListGuildReceiveData>(turn, GuildWishKind::Invite);
}

// Players first, since there are few of them. The next search finds other people.
proto::SearchScoutingUserGuildReceiveData SearchScoutingUserGuild(SocialTurn& turn,
                                                                  const proto::SearchScoutingUserGuildSendData&) {
  Guild& guild = GuildThatILead(turn);
  std::vector<int32_t> users;
  // People of the table share one range of ids with the players: their key is negated, while
  // players have ids above 0.
  for (const PersonRow& person : turn.Table<PersonContainer>().items) users.push_back(-person.key);
  // Begins at a random person and goes round: of 1 to 5 with a draw of 2, the order is -3, -4, -5,
  // -1, -2. The equal weights give each start the same chance.
  std::ranges::rotate(users, users.begin() + turn.common.chance.Draw(std::vector<int32_t>(users.size(), 1)));
  // Has to follow the rotation, which would otherwise carry the players away from the front.
  for (const Player& player : turn.common.state.Players()) users.insert(users.begin(), player.userid);
  proto::SearchScoutingUserGuildReceiveData reply;
  for (const int32_t userid : users) {
    if (reply.infos.size() == size_t(turn.Constants().guild_scouting_search_num)) break;
    const auto neighbour = FindNeighbour(turn, userid);
    // Who can't be found, or wasn't at home within the active time, is passed over without using
    // up a place in the reply.
    const bool isThere =
        neighbour && neighbour->last_home_time > turn.Now() - turn.Constants().guild_scouting_search_active_time;
    const GuildWish* wish = FindWish(guild, userid);
    // The same rule as in Ask: somebody introduced can still be scouted, but nobody with a scout
    // or a request. Otherwise the list would offer people whom Ask refuses.
    const bool canBeAsked = !wish || wish->kind == GuildWishKind::Invite;
    if (isThere && canBeAsked && !GuildOf(turn, userid)) reply.infos.push_back(UserOf(turn, userid));
  }
  return reply;
}

// Leaving, and posts

constexpr const char* membership = "membership"; // home knows of it

// Erases the mark and tells whether there was one. LeaveGuild needs only the erasing; the news of
// an exile also needs the answer.
bool ForgetMembership(const SocialTurn& turn) {
  return std::erase_if(turn.player->told_news, [](const ToldNews& news) { return news.what == membership; }) > 0;
}

proto::LeaveGuildReceiveData LeaveGuild(SocialTurn& turn, const proto::LeaveGuildSendData&) {
  CheckAllowed(turn, GuildProhibitType::Leave);
  // Without this, the next visit at home would take the leaving for an exile. It follows
  // CheckAllowed, so a forbidden leave keeps the mark.
  ForgetMembership(turn);
  Leave(turn, MyGuild(turn), turn.player->userid, turn.Now(), GuildChatSystemInfoType::Leave);
  return {};
}

// The player themselves are refused like a stranger, so nobody can exile, promote or demote
// themselves through it.
GuildMember& Other(const SocialTurn& turn, Guild& guild, int32_t userid) {
  GuildMember* member = FindMember(guild, userid);
  if (!member || userid == turn.player->userid) Refuse(SvErr::GuildNotMemberWarn);
  return *member;
}

// Stricter than GuildThatILead: the player must be the leader, and a post as sub-leader isn't
// enough.
Guild& GuildOfMine(const SocialTurn& turn) {
  Guild& guild = MyGuild(turn);
  if (LeaderOf(guild).userid != turn.player->userid) Refuse(SvErr::GuildNotPostWarn);
  return guild;
}

proto::GuildMemberExileReceiveData GuildMemberExile(SocialTurn& turn, const proto::GuildMemberExileSendData& request) {
  CheckAllowed(turn, GuildProhibitType::Exile);
  Guild& guild = GuildThatILead(turn);
  if (Other(turn, guild, request.userid).post == GuildPostType::Leader) Refuse(SvErr::GuildNotPostWarn);
  // The mark of membership stays with the exiled player. That is how their home finds out and
  // tells them.
  Leave(turn, guild, request.userid, turn.Now(), GuildChatSystemInfoType::Exile);
  return {};
}

proto::GuildChangeLeaderReceiveData GuildChangeLeader(SocialTurn& turn,
                                                      const proto::GuildChangeLeaderSendData& request) {
  Guild& guild = GuildOfMine(turn);
  // Called for its check alone: the new leader has to be another member of this guild.
  Other(turn, guild, request.userid);
  LetLead(turn, guild, request.userid, turn.Now());
  return {};
}

proto::GuildAppendSubLeaderReceiveData GuildAppendSubLeader(SocialTurn& turn,
                                                            const proto::GuildAppendSubLeaderSendData& request) {
  Guild& guild = GuildOfMine(turn);
  GuildMember& member = Other(turn, guild, request.userid);
  const auto rank = turn.Table<GuildRankContainer>().Get(guild.info.rank);
  const auto helpers = std::ranges::count(guild.members, GuildPostType::SubLeader, &GuildMember::post);
  // Refuses a second appointment and one beyond the limit of the rank: with 2 allowed and 2 in
  // office, a third fails. A rank without a row in the table sets no limit.
  if (member.post == GuildPostType::SubLeader || (rank && helpers >= rank->maxSubLeaderNum)) {
    Refuse(SvErr::GuildNotAppendSubLeaderWarn);
  }
  member.post = GuildPostType::SubLeader;
  TellNews(turn, guild, GuildChatSystemInfoType::AppendSubleader, NameOf(turn, request.userid), turn.Now());
  return {};
}

proto::GuildRemoveSubLeaderReceiveData GuildRemoveSubLeader(SocialTurn& turn,
                                                            const proto::GuildRemoveSubLeaderSendData& request) {
  GuildMember& member = Other(turn, GuildOfMine(turn), request.userid);
  // Only sub-leaders can lose the post. A general member has none to lose.
  if (member.post != GuildPostType::SubLeader) Refuse(SvErr::GuildNotMemberWarn);
  member.post = GuildPostType::General;
  return {};
}

// How it is led

void CheckTitle(const Guild& guild, int32_t titleid) {
  const bool isOwned = std::ranges::any_of(guild.titles, [titleid](const cache::GuildTitleCache& title) {
    return title.guild_title.guild_titleid == titleid;
  });
  // The title now shown is allowed even if it isn't in the list. CreateGuild sets the one of rank
  // 1 without adding it there, and such a guild must still be able to save its other options.
  if (titleid != guild.info.guild_title.guild_titleid && !isOwned) Refuse(SvErr::GuildGuildTitleCheckWarn);
}

// What those may change, too, who help to lead.
template <class Request>
void ChangeOptions(Guild& guild, const Request& request) {
  // Both checks come before the first assignment, so a refused request changes nothing.
  CheckLength(request.comment, ofComment);
  CheckTitle(guild, request.guild_titleid);
  proto::GuildInfo& info = guild.info;
  info.style = request.style;
  info.activity_time = request.activity_time;
  info.is_search = request.is_view;
  info.request_type = request.request_type;
  info.comment = request.comment;
  for (const cache::GuildTitleCache& title : guild.titles) {
    // Copies the guild's own entry and not just the id. If the present title isn't in the list, no
    // entry fits and it stays as it is.
    if (title.guild_title.guild_titleid == request.guild_titleid) info.guild_title = title.guild_title;
  }
}

proto::ChangeOptionGuildReceiveData ChangeOptionGuild(SocialTurn& turn,
                                                      const proto::ChangeOptionGuildSendData& request) {
  Guild& guild = GuildOfMine(turn);
  const std::string name = WithoutOuterBlanks(request.name);
  CheckName(turn, name, guild.info.guildid);
  ChangeOptions(guild, request);
  // Written only after ChangeOptions has passed its checks. With the name checked before it, a
  // refusal at any point leaves the guild as it was.
  guild.info.name = name;
  guild.info.exile_auto_type = request.exile_auto_type;
  guild.info.is_allow_instant = request.is_allow_instant;
  return {};
}

proto::ChangeOptionGuildBySubLeaderReceiveData ChangeOptionGuildBySubLeader(
    SocialTurn& turn, const proto::ChangeOptionGuildBySubLeaderSendData& request) {
  // Name, automatic exile and instant joining stay untouched, as only the leader's own method sets
  // them.
  ChangeOptions(GuildThatILead(turn), request);
  return {};
}

const SocialMethods guilds{
    answers<CreateGuild>,
    answers<SearchGuild>,
    answers<GetGuildDetailAndMemberGuild>,
    answers<GetMemberGuild>,
    answers<JoinRequestGuild>,
    answers<DropGuildJoinRequest>,
    answers<GetScoutedListGuild>,
    answers<AcceptScoutedGuild>,
    answers<RejectScoutedGuild>,
    answers<GetGuildJoinRequestList>,
    answers<AcceptGuildJoinRequest>,
    answers<RejectGuildJoinRequest>,
    answers<RequestScoutingGuild>,
    answers<RemoveScoutingGuild>,
    answers<RequestInviteGuild>,
    answers<RemoveInviteGuild>,
    answers<GetScoutingUserListGuild>,
    answers<GetInviteUserListGuild>,
    answers<SearchScoutingUserGuild>,
    answers<LeaveGuild>,
    answers<GuildMemberExile>,
    answers<GuildChangeLeader>,
    answers<GuildAppendSubLeader>,
    answers<GuildRemoveSubLeader>,
    answers<ChangeOptionGuild>,
    answers<ChangeOptionGuildBySubLeader>,
};

// The badges of the menus tell what waits there.
const HomeNews<proto::GetHome2ReceiveData> news([](SocialTurn& turn, proto::GetHome2ReceiveData& home) {
  // Recruit also calls this before OffersFor; keep that order.
  MakeOffers(turn);
  home.request_guild_num = {WaitingRequests(turn)};
  home.recruit_guild_num = {OffersFor(turn)};
  home.instant_guild_join_list = InstantGuildsToJoin(turn);
});

// Whoever was a member with the last visit, and hasn't left, was exiled.
const HomeNews<proto::GetHomeReceiveData> exile([](SocialTurn& turn, proto::GetHomeReceiveData& home) {
  // Called for what it leaves behind, as the result is dropped: each visit of a member keeps the
  // mark that ForgetMembership looks for later.
  if (GuildOf(turn, turn.player->userid)) return void(IsNews(turn, membership, 0));
  // The order matters. If home has other news, ForgetMembership isn't reached, the mark survives
  // and the exile is told on a later visit. Once told, the mark is gone and it isn't repeated.
  if (!home.info.empty() || !ForgetMembership(turn)) return; // one thing at a time
  home.info.push_back({"ギルドのお知らせ", "ギルドから除名されました。\n新しいギルドは、ギルドのページで探せます。"});
});

} // namespace
} // namespace servers
