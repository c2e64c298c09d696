// What the guild's manager asks of the server.
#include "game/guild/GuildRequests.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "game/guild/GuildManager.h"
#include "game/home/OtherProfile.h"
#include "records/SvErr.h"
#include "records/methods/Account.h"
#include "records/methods/GuildChat.h"
#include "records/methods/Guilds.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"

// Sends the guild manager's requests and files the replies in its fields, after which the caller's
// callback runs. Most requests pass through Send or Ask below to GuildRequests::Send, which
// repeats them while the guild is locked; those given to SendOnce are not repeated. The top page
// has its own path: GetTop or RefreshTop sends, and TopTaker's callback runs KeepUntold, then
// TakeTop, then the caller. Stored entries point into their reply and share its ownership, so they
// are replaced or copied, not edited in place.
void GuildRequests::OnRefused(int64_t code, const std::string& text, int32_t sendCount, const Done& again,
                              const Refused& cb_warning) {
  // Any refusal but the lock goes straight to the caller, with no repeat.
  if (code != int64_t(SvErr::GuildNotLockWarn)) return cb_warning(code, text);
  // sendCount is the number of the try just refused, counted from 1. With a limit of 3, refusals 1
  // and 2 send again and refusal 3 falls through to the message, so the request goes out three
  // times at the most.
  if (sendCount < OutGameSettings::Current().guildSettings.contenLockWarnResendCount) return again();
  // When the tries are used up the player gets the message and cb_warning is not called, so a
  // caller must not count on hearing of this outcome.
  if (PageManager::isValid()) PageManager::instance()->OpenSystemMessage(Words("guild_lock_warn", 1));
}

namespace {

using proto::GetTopGuildReceiveData;

// The entries of a reply, which they keep.
template <class Reply, class Entry>
GuildManager::List<Entry> Entries(const std::shared_ptr<Reply>& reply, const std::vector<Entry>& entries) {
  GuildManager::List<Entry> list;
  // Each pointer shares the count of the whole reply but points at one entry. So `entries` has to
  // be a part of `*reply`: with a vector from elsewhere nothing would keep the entries alive. One
  // entry that is still held keeps the entire reply in memory.
  for (const Entry& entry : entries) list.emplace_back(reply, &entry);
  return list;
}
template <class Reply, class Entry>
GuildManager::List<proto::GuildUserInfo> Users(const std::shared_ptr<Reply>& reply, const std::vector<Entry>& entries) {
  GuildManager::List<proto::GuildUserInfo> list;
  // Points at the user inside the entry, so lists whose entries wrap a user can be sorted and
  // shown like plain user lists.
  for (const Entry& entry : entries) list.emplace_back(reply, &entry.guild_user);
  return list;
}
// Of a reply's part that may be missing.
template <class Reply, class Part>
std::shared_ptr<const Part> First(const std::shared_ptr<Reply>& reply, const std::vector<Part>& part) {
  // Optional parts arrive as vectors. An empty one gives null, and of a longer one the first
  // element counts.
  return part.empty() ? nullptr : std::shared_ptr<const Part>(reply, &part[0]);
}

bool HasNews(const GetTopGuildReceiveData& top) {
  // An element without popup_info does not count as news, as there would be nothing to tell.
  return !top.new_guild_title.empty() && !top.new_guild_title[0].popup_info.empty();
}

// A request whose reply says nothing.
template <class Request>
void Send(const Request& request, const GuildManager::Done& cb, const Refused& cb_warning) {
  // The generic parameter takes whatever reply type the request has, so one wrapper serves all
  // requests whose callers need no more than the fact of success.
  const auto done = [cb](const auto&) { cb(); };
  GuildRequests::Send(GuildManager::instance().Get(), request, done, cb_warning);
}
// One whose reply goes on to the caller.
template <class Request>
void Ask(const Request& request, const auto& cb, const Refused& cb_warning) {
  GuildRequests::Send(GuildManager::instance().Get(), request, cb, cb_warning);
}

} // namespace

// The top page

void GuildManager::SendGetGuildParam(const Taker<const GetTopGuildReceiveData>& cb, const Refused& cb_warning,
                                     const Done& cb_back_home) {
  // The first try is number 1, which OnRefused compares with the limit. On the way home
  // cb_back_home runs instead, and neither cb nor cb_warning is called.
  GuildRequests::IsGoingHome() ? cb_back_home() : GetTop(cb, cb_warning, 1);
}

void GuildManager::GetTop(const Taker<const GetTopGuildReceiveData>& cb, const Refused& cb_warning, int32_t sendCount) {
  // Checked here as well as in SendGetGuildParam, because a repeat enters here directly and the
  // way home may have opened since the last try.
  if (GuildRequests::IsGoingHome()) return;
  // The old guild's data goes before the request does, so nobody reads it while waiting or after a
  // refusal. topData stays on purpose: KeepUntold needs the previous reply to find news that was
  // not yet told.
  myGuild = nullptr;
  recruit = nullptr;
  staminaTradeInfos.clear();
  myStaminaTrade = nullptr;
  const auto refused = [=, this](int64_t code, const std::string& text) {
    // A repeat runs the whole method again, so TopTaker takes a new hold for each try.
    const Done again(this, [=, this] { GetTop(cb, cb_warning, sendCount + 1); });
    GuildRequests::OnRefused(code, text, sendCount, again, cb_warning);
  };
  // Sent directly and not through GuildRequests::Send, whose replies are dropped on the way home.
  // This reply is taken even then, so news that the server announces once is not lost.
  SocialsvProtoGen::Send(proto::GetTopGuildSendData(), TopTaker(cb), {this, refused});
}

// Unlike GetTop this clears nothing first: the page on show keeps its data until the reply
// replaces it, and keeps it after a refusal, too.
void GuildManager::RefreshTop(const Taker<const GetTopGuildReceiveData>& cb, int32_t sendCount) {
  if (GuildRequests::IsGoingHome()) return;
  const auto refused = [=, this](int64_t code, const std::string& text) {
    const Done again(this, [=, this] { RefreshTop(cb, sendCount + 1); });
    GuildRequests::OnRefused(code, text, sendCount, again, {}); // after all else the next refresh is a new try
  };
  SocialsvProtoGen::SendQuietly(proto::GetTopGuildSendData(), TopTaker(cb), {this, refused});
}

engine::Callback<void(std::shared_ptr<GetTopGuildReceiveData> reply)> GuildManager::TopTaker(
    const Taker<const GetTopGuildReceiveData>& cb) {
  // The hold is taken when the callback is made, which is before the request is sent, and it lives
  // in the lambda while the reply is awaited. The lambda is mutable because the hold is moved out
  // or given back inside it.
  const auto received = [=, this, stays = GameManager::KeepFromHome()](
                            const std::shared_ptr<GetTopGuildReceiveData>& reply) mutable {
    // Must come before TakeTop, which replaces topData and resets the flags that KeepUntold reads.
    // It must also come before hasNewRank is worked out, so that a rank carried over from the last
    // reply counts as a result.
    KeepUntold(*reply);
    const auto* own = reply->my_guild.empty() ? nullptr : &reply->my_guild[0];
    const bool hasNewRank = own && !own->my_stamina_trade.empty() && !own->my_stamina_trade[0].old_trade_rank.empty();
    const bool hasResult = hasNewRank || !reply->recapture_battle_result.empty();
    const bool isThere = bool(cb); // who has left the hall meanwhile hears of it at the next visit
    // With a result to show and somebody to show it, the hold passes to resultStays_ and outlives
    // this callback. Otherwise an empty hold is stored, which also replaces one left from an
    // earlier reply.
    resultStays_ = hasResult && isThere ? std::exchange(stays, {}) : engine::Hold();
    // After the exchange above `stays` is empty, so this gives back the hold just when it was not
    // passed on.
    stays.GiveBack();
    // The fields are filled before the caller is told, so cb may read them through the manager.
    TakeTop(reply);
    cb(reply);
  };
  return {this, received};
}

// The server announces some news once, whoever asks. The hall tells of them.
void GuildManager::KeepUntold(GetTopGuildReceiveData& reply) const {
  // News is carried over from one reply about a guild to the next, so both need one. The first
  // reply after the start has no predecessor and passes unchanged.
  if (!topData || topData->my_guild.empty() || reply.my_guild.empty()) return;
  const proto::GuildMyInfo& before = topData->my_guild[0];
  proto::GuildMyInfo& own = reply.my_guild[0];
  // After a change of guild the old news concerns another guild and is dropped.
  if (before.guild.guildid != own.guild.guildid) return;
  const bool hasTitles = isRecivNewGuildTitle() && !areTitlesTold_ && HasNews(*topData);
  // News in the new reply wins. The old titles are put in when it brings none of its own, so the
  // two are never merged.
  if (hasTitles && !HasNews(reply)) reply.new_guild_title = topData->new_guild_title;
  // The old rank is written into the new reply as if the server had sent it again. If the last
  // reply said the rank rose from 2 and nobody has told it, a refresh with an empty old_trade_rank
  // still gets the 2.
  if (!isTradeRankTold_ && !before.my_stamina_trade.empty() && !own.my_stamina_trade.empty() &&
      own.my_stamina_trade[0].old_trade_rank.empty()) {
    own.my_stamina_trade[0].old_trade_rank = before.my_stamina_trade[0].old_trade_rank;
  }
  // The popup about leading is carried over just while the new reply still offers the button with
  // a value other than 0. Otherwise the player would be invited to something that is no longer
  // possible.
  const bool canStillLead = !own.on_leader_change_button.empty() && own.on_leader_change_button[0] != 0;
  if (!isLeaderChangeTold_ && canStillLead && own.on_leader_change_popup.empty()) {
    own.on_leader_change_popup = before.on_leader_change_popup;
  }
}

void GuildManager::TakeTop(const std::shared_ptr<const GetTopGuildReceiveData>& reply) {
  topData = reply;
  // The flags describe what was done with the news of one reply, so each new reply starts with
  // none of it seen or told. Whatever KeepUntold carried over is thus told once more.
  areTitlesSeen_ = areTitlesTold_ = isTradeRankTold_ = isLeaderChangeTold_ = false;
  myGuild = First(reply, reply->my_guild);
  if (myGuild) {
    instantGuildJoinList.clear(); // a new guild may have made them needless: the server is asked again
    // Overwritten only when the reply names an old rank. A refresh without one leaves the earlier
    // rank for whoever has still to show the rise.
    if (!myGuild->rankup_old_guildrank.empty()) oldRank = myGuild->rankup_old_guildrank[0];
    staminaTradeInfos = Entries(reply, myGuild->stamina_trade_infos);
    // nowStaminaTradeInfo looks an offer up at index rank - 1, so the order by rank matters. Ranks
    // 3, 1, 2 become 1, 2, 3, and rank 2 is then found at index 1.
    std::ranges::stable_sort(staminaTradeInfos, {}, [](const auto& info) { return info->trade_rank; });
    myStaminaTrade = First(reply, myGuild->my_stamina_trade);
  } else {
    // Without a guild the last chat id is of no use to the next one, whose chat has to be read
    // from its start.
    chat.ClearLastId();
    ClearOldRank(); // the next guild has not risen by that
  }
  recruit = First(reply, reply->recruit);
  // Rewards and the battle result below are kept from an earlier reply if this one has none, so a
  // refresh cannot wipe out what is still to be shown.
  if (!reply->remain_rewards.empty()) rewarding_ = reply;
  if (const auto result = First(reply, reply->recapture_battle_result)) recaptureBattleResult = result;
  joinInstantGuilds = Entries(reply, reply->instant_guilds);
}

void GuildManager::SendAddExpGuildSendData(const Taker<const proto::AddExpGuildReceiveData>& cb,
                                           const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::AddExpGuildReceiveData>& reply) {
    if (myGuild) {
      // myGuild points into a reply that others may hold, so the new guild goes into a copy, which
      // then takes its place. Those who hold the old pointer keep consistent old values, and
      // topData keeps the guild as it was before.
      const auto own = std::make_shared<proto::GuildMyInfo>(*myGuild);
      own->guild = reply->guild;
      myGuild = own;
    }
    if (!reply->rankup_old_guildrank.empty()) oldRank = reply->rankup_old_guildrank[0];
    // The experience from before goes in together with the new guild, ahead of cb, so the caller
    // can show the gain from the one to the other.
    oldExp = reply->old_total_exp;
    cb(reply);
  };
  Ask(proto::AddExpGuildSendData(), take, cb_warning);
}

void GuildManager::SendGetInnerCommentGuild(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::GetInnerCommentGuildReceiveData>& reply) {
    innerComment = reply->inner_comment;
    cb();
  };
  Ask(proto::GetInnerCommentGuildSendData(), take, cb_warning);
}

void GuildManager::SendChangeInnerCommentGuild(const std::string& inner_comment,
                                               const Taker<const proto::ChangeInnerCommentGuildReceiveData>& cb,
                                               const Refused& cb_warning) {
  // innerComment is not changed here. It keeps the text last fetched by SendGetInnerCommentGuild
  // unless the caller sees to it.
  Ask(proto::ChangeInnerCommentGuildSendData{inner_comment}, cb, cb_warning);
}

void GuildManager::SendForceLeaderChange(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::ForceLeaderChangeGuildReceiveData>& reply) {
    // my_guild is a plain member of this reply, not a vector, so myGuild is never null afterwards.
    // It keeps this reply alive in place of the top page's.
    myGuild = {reply, &reply->my_guild};
    cb();
  };
  Ask(proto::ForceLeaderChangeGuildSendData(), take, cb_warning);
}

// Members

void GuildManager::SendGetMemberGuild(const Done& cb, const Refused& cb_warning) {
  // The mode decides which of the two member lists is filled. The other keeps what it had, and
  // each is sorted before cb runs.
  if (!IsInstantMode()) {
    const auto take = [cb, this](const std::shared_ptr<proto::GetMemberGuildReceiveData>& reply) {
      normalGuildMembersAll = Entries(reply, reply->guild_members);
      SortGuildMembersAll();
      cb();
    };
    return Ask(proto::GetMemberGuildSendData(), take, cb_warning);
  }
  // In instant mode without an instant guild there is nobody to ask for: cb runs at once, before
  // this method returns, and the list stays as it was.
  if (!isJoinInstantGuild()) return cb();
  const auto take = [cb, this](const std::shared_ptr<proto::GetMemberInstantGuildReceiveData>& reply) {
    instantGuildMembersAll = Entries(reply, reply->guild_members);
    SortGuildMembersAll();
    cb();
  };
  // The type is read once, here. Repeats send a copy of the same request, even if the player has
  // switched to another type in between.
  Ask(proto::GetMemberInstantGuildSendData{InstantGuildType()}, take, cb_warning);
}

void GuildManager::SendGetGuildDetailAndMemberGuild(
    int64_t guild_id, const Taker<const proto::GetGuildDetailAndMemberGuildReceiveData>& cb,
    const Refused& cb_warning) {
  // Goes through SendOnce, so a refusal because of a lock reaches cb_warning like any other.
  GuildRequests::SendOnce(this, proto::GetGuildDetailAndMemberGuildSendData{guild_id}, cb, cb_warning);
}

void GuildManager::SendLeaveGuild(const Done& cb, const Refused& cb_warning) {
  // cb tells of success and nothing else changes: myGuild still names the guild until the top page
  // is fetched again. The same holds for the requests below that change members and their roles,
  // whose lists have to be fetched anew.
  Send(proto::LeaveGuildSendData(), cb, cb_warning);
}

void GuildManager::SendGuildMemberExile(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::GuildMemberExileSendData{userid}, cb, cb_warning);
}

void GuildManager::SendGuildChangeLeader(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::GuildChangeLeaderSendData{userid}, cb, cb_warning);
}

void GuildManager::SendRemoveSubLeader(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::GuildRemoveSubLeaderSendData{userid}, cb, cb_warning);
}

void GuildManager::SendAppendSubLeader(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::GuildAppendSubLeaderSendData{userid}, cb, cb_warning);
}

// Other guilds

void GuildManager::SendGuildSearchInfo(const proto::SearchGuildSendData& search, const Done& cb,
                                       const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::SearchGuildReceiveData>& reply) {
    guildSearchInfos = Entries(reply, reply->infos);
    // The guild whose leader was home last comes first. Being stable, the sort leaves guilds with
    // equal times in the server's order.
    std::ranges::stable_sort(guildSearchInfos, std::greater(),
                             [](const auto& info) { return info->leader.last_home_time; });
    cb();
  };
  Ask(search, take, cb_warning);
}

void GuildManager::SendCreateGuild(const proto::CreateGuildSendData& guild, const Done& cb, const Refused& cb_warning) {
  Send(guild, cb, cb_warning);
}

void GuildManager::SendJoinRequestGuild(int64_t guildid, const Done& cb, const Refused& cb_warning) {
  Send(proto::JoinRequestGuildSendData{guildid}, cb, cb_warning);
}

void GuildManager::SendDropGuildJoinRequest(const Done& cb, const Refused& cb_warning) {
  Send(proto::DropGuildJoinRequestSendData(), cb, cb_warning);
}

void GuildManager::SendGetScoutOfferListGuild(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::GetScoutedListGuildReceiveData>& reply) {
    guildScoutInfos = Entries(reply, reply->infos);
    // The same order as for search results, but the guild lies one level deeper, in get_info.
    std::ranges::stable_sort(guildScoutInfos, std::greater(),
                             [](const auto& info) { return info->get_info.leader.last_home_time; });
    cb();
  };
  Ask(proto::GetScoutedListGuildSendData(), take, cb_warning);
}

void GuildManager::SendApprovalScoutOfferGuild(int64_t guildid, const Done& cb, const Refused& cb_warning) {
  Send(proto::AcceptScoutedGuildSendData{guildid}, cb, cb_warning);
}

void GuildManager::SendDenialScoutOfferGuild(int64_t guildid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RejectScoutedGuildSendData{guildid}, cb, cb_warning);
}

namespace {

// What those who help to lead may change, too.
template <class Request>
bool IsSame(const proto::GuildInfo& guild, const Request& options) {
  // Compares the request with the guild field by field, under partly different names. Flags are
  // compared as yes or no, so an is_view of 1 equals an is_search of 2. A new option has to be
  // added here, or changing it alone would count as no change and not be sent.
  return options.style == guild.style && options.activity_time == guild.activity_time &&
         (options.is_view > 0) == (guild.is_search > 0) && options.request_type == guild.request_type &&
         options.comment == guild.comment && options.guild_titleid == guild.guild_title.guild_titleid;
}

} // namespace

void GuildManager::SendChangeOptionGuild(const proto::ChangeOptionGuildSendData& options, const Done& cb,
                                         const Refused& cb_warning) {
  const proto::GuildInfo* own = myGuildInfo();
  // The leader may also change the name, the automatic exile and the admission of instant guilds,
  // so these are compared on top of IsSame. Without a known guild nothing can be compared and the
  // request is sent.
  const bool isSame = own && IsSame(*own, options) && options.name == own->name &&
                      options.exile_auto_type == own->exile_auto_type &&
                      (options.is_allow_instant > 0) == (own->is_allow_instant > 0);
  if (!isSame) return Send(options, cb, cb_warning);
  // Nothing changed, so cb runs at once as if the server had agreed. The check for the way home
  // matches SendOnce, which tells nobody of success then either.
  if (!GuildRequests::IsGoingHome()) cb();
}

void GuildManager::SendChangeOptionGuildBySubLeader(const proto::ChangeOptionGuildBySubLeaderSendData& options,
                                                    const Done& cb, const Refused& cb_warning) {
  const proto::GuildInfo* own = myGuildInfo();
  // The same shortcut with fewer fields, because this request lacks the leader's own options.
  if (!own || !IsSame(*own, options)) return Send(options, cb, cb_warning);
  if (!GuildRequests::IsGoingHome()) cb();
}

// People who may join

void GuildManager::SendGetJoinRequestList(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::GetGuildJoinRequestListReceiveData>& reply) {
    guildJoinRequests = Entries(reply, reply->infos);
    // The order is made by the manager's own method, not here, so the list can be sorted again
    // without asking the server.
    SortJoinRequest();
    cb();
  };
  Ask(proto::GetGuildJoinRequestListSendData(), take, cb_warning);
}

void GuildManager::SendScoutUserSearchGuild(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::SearchScoutingUserGuildReceiveData>& reply) {
    searchScoutUsers = Entries(reply, reply->infos);
    // Whoever was home last comes first, and equal times keep the server's order.
    std::ranges::stable_sort(searchScoutUsers, std::greater(), [](const auto& user) { return user->last_home_time; });
    cb();
  };
  Ask(proto::SearchScoutingUserGuildSendData(), take, cb_warning);
}

void GuildManager::SendGetScoutUserListGuild(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::GetScoutingUserListGuildReceiveData>& reply) {
    // The entries wrap the user in guild_user, so Users unwraps them. What else an entry holds
    // cannot be reached through this list.
    scoutUserList = Users(reply, reply->infos);
    SortScoutUserList();
    cb();
  };
  Ask(proto::GetScoutingUserListGuildSendData(), take, cb_warning);
}

void GuildManager::SendGetInviteUserListGuild(const Done& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::GetInviteUserListGuildReceiveData>& reply) {
    inviteUserList = Users(reply, reply->infos);
    SortInviteUserList();
    cb();
  };
  Ask(proto::GetInviteUserListGuildSendData(), take, cb_warning);
}

void GuildManager::SendScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RequestScoutingGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendDropScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RemoveScoutingGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendRequestInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RequestInviteGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendRemoveInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RemoveInviteGuildSendData{userid}, cb, cb_warning);
}

void GuildManager::SendApprovalJoinRequest(int32_t userid, const Done& cb, const Refused& cb_warning) {
  // guildJoinRequests still contains the user afterwards. SendGetJoinRequestList has to run again
  // to bring the list up to date.
  Send(proto::AcceptGuildJoinRequestSendData{userid}, cb, cb_warning);
}

void GuildManager::SendDenialJoinRequest(int32_t userid, const Done& cb, const Refused& cb_warning) {
  Send(proto::RejectGuildJoinRequestSendData{userid}, cb, cb_warning);
}

void GuildManager::OpenUserProfile(int32_t userid, const Refused& cb_warning, bool isJoinRequest) {
  const auto open = [=](const std::shared_ptr<proto::GetUserProfileReceiveData>& reply) {
    Open(OtherProfile{.reply = reply, .userid = userid, .isJoinRequest = isJoinRequest});
  };
  // Sent directly, so there is neither a check for the way home nor a repeat while the guild is
  // locked, and every refusal goes to cb_warning.
  SocialsvProtoGen::Send(proto::GetUserProfileSendData{userid}, {instance().Get(), open}, cb_warning);
}

// Instant guilds

void GuildManager::GetInstantGuildJoin(const Done& cb, const Refused& cb_warning) {
  // The list is stored through the setter before cb runs. This request, too, is sent directly, so
  // its reply is taken even on the way home.
  const auto take = [cb, this](const std::shared_ptr<proto::GetInstantGuildJoinReceiveData>& reply) {
    SetInstantGuildJoinInfo(reply->instant_guild_join_list);
    cb();
  };
  SocialsvProtoGen::Send(proto::GetInstantGuildJoinSendData(), {this, take}, cb_warning);
}

void GuildManager::SendJoinInstantGuild(int64_t instant_guild_typeid, const Done& cb, const Refused& cb_warning) {
  const auto joined = [=, this](const std::shared_ptr<proto::JoinInstantGuildReceiveData>&) {
    // Joining changes the top page's data, so that is fetched next and cb waits for it. By then
    // TakeTop has filled the fields, and the caller can read the joined guild from the manager.
    SendGetGuildParam({this, [cb](const auto&) { cb(); }}, {});
  };
  Ask(proto::JoinInstantGuildSendData{instant_guild_typeid}, joined, cb_warning);
}

void GuildManager::SendGetRankingInstantGuildInGuild(
    RankingType type, int64_t guild_id, const Taker<const proto::GetRankingInstantGuildInGuildReceiveData>& cb,
    const Refused& cb_warning) {
  GuildRequests::SendOnce(this, proto::GetRankingInstantGuildInGuildSendData{type, guild_id}, cb, cb_warning);
}

// The machine, help and titles

void GuildManager::SendTradeGuildStamina(RewardType use_reward_type, const Done& cb, const Refused& cb_warning) {
  Send(proto::TradeGuildStaminaSendData{use_reward_type}, cb, cb_warning);
}

void GuildManager::SendGetGuildOfficeWorkSupportList(
    const Taker<const proto::GetGuildOfficeWorkSupportListReceiveData>& cb, const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::GetGuildOfficeWorkSupportListReceiveData>& reply) {
    officeWorkSupportEequestList = Entries(reply, reply->office_work_support_requests);
    // The number of rewards still to be had comes from the server here and is counted down by
    // SendSupportGuildOfficeWork between two fetches.
    rewardReceiveRremain = reply->reward_receive_remain;
    cb(reply);
  };
  GuildRequests::SendOnce(this, proto::GetGuildOfficeWorkSupportListSendData(), take, cb_warning);
}

void GuildManager::SendSupportGuildOfficeWork(const std::vector<proto::GuildOfficeWorkSupportInfo>& supports,
                                              const Taker<const proto::SupportGuildOfficeWorkReceiveData>& cb,
                                              const Refused& cb_warning) {
  const auto take = [cb, this](const std::shared_ptr<proto::SupportGuildOfficeWorkReceiveData>& reply) {
    // Subtracts what the server counted, not how many supports were sent. With 5 left and a
    // result_count of 2, 3 remain, even if three were sent. The list must have been fetched
    // before, as it sets the starting number.
    rewardReceiveRremain -= reply->result_count;
    cb(reply);
  };
  GuildRequests::SendOnce(this, proto::SupportGuildOfficeWorkSendData{supports}, take, cb_warning);
}

void GuildManager::SendGetGuildTitle(const Taker<const proto::GetGuildTitleReceiveData>& cb,
                                     const Refused& cb_warning) {
  // Nothing of the reply is stored: the titles belong to the caller.
  Ask(proto::GetGuildTitleSendData(), cb, cb_warning);
}
