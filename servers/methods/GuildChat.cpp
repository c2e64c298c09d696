// The chats of guilds, and of those that last as long as an event.
#include "records/methods/GuildChat.h"

#include "engine/text/Utf.h"
#include "records/ConstGen.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Days.h"
#include "servers/rules/GuildChat.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/InstantGuilds.h"

namespace servers {
namespace {

// Serves the chat of lasting guilds and of instant ones with the same templates. GuildFor chooses
// the guild by whether the request type has an instant_guild_typeid, and CHAT lists each action
// for both kinds. Posts live in guild.chat: Submit and SubmitStamp check the waiting time and then
// add one through Say, while Delete just marks a post, which PostOf from then on treats as gone.
template <class Request>
Guild& GuildFor(const SocialTurn& turn, const Request& request) {
  if constexpr (requires { request.instant_guild_typeid; }) {
    return MyInstantGuild(turn, request.instant_guild_typeid);
  } else {
    return MyGuild(turn);
  }
}

void CheckInterval(const SocialTurn& turn, const Guild& guild, SvErr tooSoon) {
  const auto isSoon = [&](const GuildPost& post) {
    // If the clock goes back by 3600, the last post lies 3600 ahead. Without abs that negative
    // span would block the player until the clock caught up.
    const int64_t passed = std::abs(turn.Now() - post.time); // the clock may have been set back
    return post.userid == turn.player->userid && passed < turn.Constants().guildchat_submit_interval;
  };
  // Texts and stamps share one waiting time; just the error differs. Deleted posts still count, as
  // they stay in the list.
  if (std::ranges::any_of(guild.chat, isSoon)) Refuse(tooSoon);
}

template <class Reply, class Request>
Reply Submit(SocialTurn& turn, const Request& request) {
  Guild& guild = GuildFor(turn, request);
  // Counted in UTF-16 units, so an emoji outside the basic plane counts as two.
  const size_t length = engine::Utf16Length(request.text);
  const bool isBlank = request.text.find_first_not_of(" \t\r\n") == request.text.npos;
  if (isBlank || length < size_t(ConstGen::GuildchattextsubmitMin)) Refuse(SvErr::GuildChatNomsgWarn);
  if (length > size_t(ConstGen::GuildchattextsubmitMax)) Refuse(SvErr::GuildChatToolongWarn);
  CheckInterval(turn, guild, SvErr::GuildChatTextSubmitIntervalWarn);
  Say(turn, guild, request.text, GuildChatTextType::Normal);
  return {};
}

// The stamp of thanks for help comes with the help: nobody owns it.
template <class Reply, class Request>
Reply SubmitStamp(SocialTurn& turn, const Request& request) {
  Guild& guild = GuildFor(turn, request);
  const bool isThanks = request.submit_type == GuildChatSubmitType::OfficeWorkThanks;
  if (!isThanks && !turn.Find<proto::UserStampInfo>(request.stampid)) {
    Refuse(SvErr::Generic, "このスタンプは、まだ持っていません。");
  }
  CheckInterval(turn, guild, SvErr::GuildChatStampSubmitIntervalWarn);
  Say(turn, guild, std::to_string(request.stampid), GuildChatTextType::Stamp);
  return {};
}

GuildPost& PostOf(Guild& guild, int64_t chatid, SvErr isGone) {
  const auto post = std::ranges::find(guild.chat, chatid, &GuildPost::chatid);
  if (post == guild.chat.end() || post->delete_type != GuildChatDeleteType::None) Refuse(isGone);
  return *post;
}

template <class Reply, class Request>
Reply Delete(SocialTurn& turn, const Request& request) {
  Guild& guild = GuildFor(turn, request);
  GuildPost& post = PostOf(guild, request.chatid, SvErr::GuildChatDeleteWarn);
  const bool isOwn = post.userid == turn.player->userid;
  // Leaders may delete what others wrote, but not posts with userid 0. FindMember is dereferenced
  // unchecked, which relies on GuildFor returning a guild the player belongs to.
  if (!isOwn && (post.userid == 0 || !Leads(FindMember(guild, turn.player->userid)->post))) {
    Refuse(SvErr::GuildNotPostWarn);
  }
  post.delete_type = isOwn ? GuildChatDeleteType::User : GuildChatDeleteType::Auth;
  return {};
}

template <class Reply, class Request>
Reply GetList(SocialTurn& turn, const Request& request) {
  Guild& guild = GuildFor(turn, request);
  FindMember(guild, turn.player->userid)->read_chatid = guild.last_chatid;
  // The mark never goes back: a client that asks since 40 while the guild's last is 37 keeps 40.
  return {ChatSince(turn, guild, request.since_chatid), std::max(guild.last_chatid, request.since_chatid)};
}

proto::ReportGuildChatReceiveData ReportGuildChat(SocialTurn& turn, const proto::ReportGuildChatSendData& request) {
  // The request doesn't say which kind of guild it means, so instant guilds are searched first and
  // lasting ones after that.
  Guild* guild = FindInstantGuild(turn, request.guildid, GameDay(turn, turn.Now()));
  if (!guild) guild = FindGuild(turn, request.guildid);
  if (!guild || !FindMember(*guild, turn.player->userid)) Refuse(SvErr::GuildNotJoinWarn);
  GuildPost& post = PostOf(*guild, request.chatid, SvErr::GuildChatReportDeletedWarn);
  // A player is noted once per post; reporting again changes nothing but is answered like the
  // first time.
  if (std::ranges::count(post.reported, turn.player->userid) == 0) post.reported.push_back(turn.player->userid);
  return {turn.NewId()};
}

// Each use makes two entries, so both message names need a SendData and a ReceiveData type.
#define CHAT(action, Usual, Instant)                                  \
  answers<action<proto::Usual##ReceiveData, proto::Usual##SendData>>, \
      answers<action<proto::Instant##ReceiveData, proto::Instant##SendData>>

const SocialMethods guildChat{CHAT(Submit, SubmitGuildChat, SubmitInstantGuildChat),
                              CHAT(SubmitStamp, SubmitStampGuildChat, SubmitStampInstantGuildChat),
                              CHAT(Delete, DeleteGuildChat, DeleteInstantGuildChat),
                              CHAT(GetList, GetGuildChatList, GetInstantGuildChatList), answers<ReportGuildChat>};
#undef CHAT

} // namespace
} // namespace servers
