/*
 * Answers the pages' questions about the player's guild from what is already held, and turns
 * refusals into messages and page changes; nothing here sends a request. Membership comes from the
 * player's mirror, the rest from the last top reply, so the two may disagree for a while. The
 * member lists by post are derived: SortGuildMembersAll has to run again whenever the full lists,
 * the mode or the sort setting change. What is announced once is used up by its Take method.
 */
#include "game/guild/GuildManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/UserAccount.h"
#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/guild/GuildInfoEx.h"
#include "records/SvErr.h"
#include "records/methods/Guilds.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

void GuildManager::OnCreated() {
  ComponentSingleton::OnCreated();
  PlayerDataHooks::Enter<GuildManager>(this);
}

// The player's membership

std::shared_ptr<const proto::UserGuildInfo> GuildManager::guild() {
  return DiffResultDataManagerGen::Current().user_guild();
}

bool GuildManager::isGuildJoined() {
  const auto own = guild();
  // A membership record can exist without a guild; its id is 0 then.
  return own && own->cache_guildid != 0;
}

GuildPostType GuildManager::guildPost() {
  return isGuildJoined() ? guild()->post_type : GuildPostType::None;
}

// What the top page was told

const proto::GuildInfo* GuildManager::myGuildInfo() const {
  // Points into myGuild, so it must not be kept beyond the reply that myGuild holds now.
  return myGuild ? &myGuild->guild : nullptr;
}

std::vector<cache::RewardCommon> GuildManager::TakeRemainRewards() {
  // Emptied before it is read, so a second call gets no rewards.
  const auto rewarding = std::exchange(rewarding_, nullptr);
  return rewarding ? rewarding->remain_rewards : std::vector<cache::RewardCommon>();
}

std::shared_ptr<const proto::LeaderChangePopupInfo> GuildManager::TakeLeaderChange() {
  // The order matters: the exchange comes last, so the flag is set only when there is a popup to
  // hand out. Placed first, a call before the data has come would use up the one telling.
  if (!myGuild || myGuild->on_leader_change_popup.empty() || std::exchange(isLeaderChangeTold_, true)) return nullptr;
  // Points at the popup but shares ownership of the whole reply, so it outlives a change of
  // myGuild.
  return {myGuild, &myGuild->on_leader_change_popup[0]};
}

bool GuildManager::isScoutRequest() const {
  // Read as a flag: only a first entry of exactly 1 counts.
  return topData && !topData->request_guild_num.empty() && topData->request_guild_num[0] == 1;
}

std::shared_ptr<const proto::GuildLoginInfo> GuildManager::guildLoginInfo() const {
  if (!topData || topData->guild_login_info.empty()) return nullptr;
  return {topData, &topData->guild_login_info[0]};
}

// Members

namespace {

// Who was at home last comes last; of several at the same time, who has joined first.
bool IsLonger(const proto::GuildMemberInfo& a, const proto::GuildMemberInfo& b) {
  if (a.guild_user.last_home_time != b.guild_user.last_home_time) {
    return a.guild_user.last_home_time < b.guild_user.last_home_time;
  }
  // At equal home times the higher index goes first: of 1 and 4, 4 precedes 1, and the descending
  // order turns that round.
  return a.join_order_idx > b.join_order_idx;
}

using Member = std::shared_ptr<const proto::GuildMemberInfo>;
constexpr auto itself = [](const Member& member) -> const proto::GuildMemberInfo& { return *member; };

template <class List>
void SortByHomeTime(List& members, bool isAscending, const auto& memberOf) {
  // The descending order swaps the arguments instead of negating the result. A negated comparison
  // would be true for equal entries, which breaks the strict ordering that stable_sort requires.
  std::ranges::stable_sort(members, [&](const auto& a, const auto& b) {
    return isAscending ? IsLonger(memberOf(a), memberOf(b)) : IsLonger(memberOf(b), memberOf(a));
  });
}

template <class List>
void SortByTime(List& list, bool isAscending, const auto& timeOf) {
  // Entries with equal times keep the order they had. Ascending puts the smallest time, so who has
  // been away longest, first.
  std::ranges::stable_sort(list, [&](const auto& a, const auto& b) {
    return isAscending ? timeOf(*a) < timeOf(*b) : timeOf(*b) < timeOf(*a);
  });
}

int32_t IdOf(const proto::GuildUserInfo& user) {
  return user.battle_user.buser.userid;
}

// Removes one entry at most, and does nothing when none fits.
void RemoveFirst(auto& list, const auto& isThat) {
  const auto found = std::ranges::find_if(list, [&isThat](const auto& entry) { return isThat(*entry); });
  if (found != list.end()) list.erase(found);
}

} // namespace

void GuildManager::SortMembers(List<proto::GuildMemberInfo>& members) const {
  SortByHomeTime(members, memberSortReverse, itself);
}

// Sorts the full list of the current mode in place, then rebuilds guildMembers and the lists by
// post from it. Rows that are already shown stay valid, because the lists share their entries.
void GuildManager::SortGuildMembersAll() {
  guildMembers.clear();
  if (IsInstantMode()) {
    SortByHomeTime(instantGuildMembersAll, memberSortReverse,
                   [](const auto& member) -> const proto::GuildMemberInfo& { return member->member; });
    // Each entry points at the inner member while it owns the instant one around it, so both modes
    // fill the same kind of list.
    for (const auto& member : instantGuildMembersAll) guildMembers.emplace_back(member, &member->member);
  } else {
    SortMembers(normalGuildMembersAll);
    guildMembers = normalGuildMembersAll;
  }
  const int32_t own = UserAccount::isValid() ? UserAccount::instance()->userID() : 0;
  std::erase_if(guildMembers, [own](const Member& member) { return IdOf(member->guild_user) == own; });
  // This order is fixed, latest at home first, whatever memberSortReverse says; the setting
  // affects the full list only.
  SortByHomeTime(guildMembers, false, itself);

  // Copies in the order of guildMembers, so it has to come after the player's removal and the
  // sort.
  const auto select = [this](List<proto::GuildMemberInfo>& list, const auto& fits) {
    list.clear();
    std::ranges::copy_if(guildMembers, std::back_inserter(list),
                         [&fits](const Member& member) { return fits(member->post_type); });
  };
  select(subLeaders, [](GuildPostType post) { return post == GuildPostType::SubLeader; });
  select(generalMembers, [](GuildPostType post) { return post == GuildPostType::General; });
  select(notLeaders, [](GuildPostType post) { return post != GuildPostType::Leader; });
}

// People who may join

int32_t GuildManager::scoutRemain() const {
  const proto::GuildInfo* own = myGuildInfo();
  if (!own) return 0;
  // People already asked take up places: with room for 30, 25 members and 3 asked, 2 remain. The
  // result stays at 0 when more are asked than fit, or when the rank has no row and the maximum is
  // 0.
  return std::max(GuildInfoEx::GetMaxMemberNum(*own) - own->member_num - int32_t(scoutUserList.size()), 0);
}

void GuildManager::RemoveRecruitList(GuildRecruitType list, int32_t userid) {
  const auto isThat = [userid](const proto::GuildUserInfo& user) { return IdOf(user) == userid; };
  switch (list) {
    case GuildRecruitType::Scouting:
      return RemoveFirst(scoutUserList, isThat);
    case GuildRecruitType::JoinRequest:
      // A join request wraps its user, so the test by id is applied to the inner one.
      return RemoveFirst(guildJoinRequests, [&](const auto& request) { return isThat(request.guild_user); });
    case GuildRecruitType::Scout:
      return RemoveFirst(searchScoutUsers, isThat);
    case GuildRecruitType::Introduction:
      return RemoveFirst(inviteUserList, isThat);
  }
}

void GuildManager::RemoveGuildScoutInfosList(int64_t guildid) {
  RemoveFirst(guildScoutInfos, [guildid](const auto& info) { return info.get_info.guild.guildid == guildid; });
}

void GuildManager::SortScoutUserList() {
  SortByTime(scoutUserList, recruitSortReverse, [](const auto& user) { return user.last_home_time; });
}

void GuildManager::SortInviteUserList() {
  SortByTime(inviteUserList, recruitSortReverse, [](const auto& user) { return user.last_home_time; });
}

void GuildManager::SortJoinRequest() {
  SortByTime(guildJoinRequests, recruitSortReverse,
             [](const auto& request) { return request.guild_user.last_home_time; });
}

// What events forbid. They forbid it from the moment on in which the server tells so.

bool GuildManager::IsGuildProhibit(GuildProhibitType type) const {
  // Each type is a bit position: for a type of value 2, restrict bits 0b100 shifted right by 2
  // leave 1, so it is forbidden until close_time. Without top data nothing is.
  return topData && std::ranges::any_of(topData->guild_prohibit_info, [type](const proto::GuildProhibitInfo& info) {
           return (info.restrict_bit >> int32_t(type) & 1) && SvTime::Available(info.close_time);
         });
}

// Stays silent without top data, without a prohibition that still runs, or when its event isn't in
// the player's cache, since the text needs the event's name.
void GuildManager::OpenGuildLockMessage() const {
  const auto& player = DiffResultDataManagerGen::Current();
  if (!topData) return;
  const auto& prohibitions = topData->guild_prohibit_info;
  const auto running = std::ranges::find_if(
      prohibitions, [](const proto::GuildProhibitInfo& info) { return SvTime::Available(info.close_time); });
  if (running == prohibitions.end()) return;
  const auto event = player.event_top_cache().Find(running->event_topid);
  if (!event) return;
  const auto text = [](int64_t time) { return UnixTime::FromUnixTime(time).ToText(Words("guild_joinlimit", 2)); };
  PageManager::instance()->OpenSystemRichMessage(
      Words("guild_joinlimit", 1, event->name, text(running->open_time), text(running->close_time)));
}

// Uses the largest unit that has been filled once and cuts off the rest: 26 hours give 1 day, 90
// minutes give 1 hour, and 40 seconds give 0 minutes.
std::string GuildManager::GetTimeString(int64_t unixTime) {
  const engine::TimeSpan passed = SvTime::Now() - UnixTime::FromUnixTime(unixTime);
  if (passed.TotalDays() >= 1) return Words("guild_time", 3, int32_t(passed.TotalDays()));
  if (passed.TotalHours() >= 1) return Words("guild_time", 2, int32_t(passed.TotalHours()));
  return Words("guild_time", 1, int32_t(passed.TotalMinutes()));
}

// Refusals

namespace {

// The hall gets the guild anew when the player comes back to it. One who is there already would not notice.
void ShowGuildAnew(PageContextBase& context) {
  PageBase* top = context.TopPage();
  if (top && top->hierarchyData->name == "GuildTop") return top->PostEvent("UpdateGuild");
  // Set before the change of page, so that the hall already finds it when it is shown.
  GuildManager::instance()->topUpdateFlag = GuildManager::TopUpdateFlag::All;
  const PageEvent::Var ev = PageEvent::Make(); // not above the dialogs of another page
  ev->SetChangeControlFlag(PageEvent::ChangeControlType::DestroyAllPage, !context.FindPage("GuildTop"));
  context.Change("GuildTop", ev.obj());
}

} // namespace

// Maintenance goes first and has its own screen. Otherwise the server's text is shown, and the
// message's callback decides where to lead; for codes outside the two cases the player stays on
// the page.
void GuildManager::WarningCallback(int64_t error_code, const std::string& error_string) {
  using enum SvErr;
  // These refusals mean that the player's standing or the guild differs from what the pages show,
  // so the hall is loaded anew. Being static, the array can be used in the lambda below without a
  // capture.
  static constexpr SvErr changedGuild[] = {GuildNotJoinWarn,     GuildJoinWarn,
                                           GuildJoinRequestWarn, GuildDropJoinRequestWarn,
                                           GuildNotMemberWarn,   GuildNotGuildWarn,
                                           GuildNotPostWarn,     GuildScoutingLimitOverWarn,
                                           GuildOhterJoinWarn,   GuildStaminaTradeRankChangeWarn};
  if (error_code == Page::MaintenanceCode) return PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  // The manager hears of the answer: the page may be gone by then.
  PageManager* manager = PageManager::instance().Get();
  manager->OpenSystemMessage(error_string, {manager, [manager, error_code] {
                                              if (SvErr(error_code) == GuildPlayGuildBattle) {
                                                manager->mainContext->Change("HomeTop");
                                              } else if (std::ranges::count(changedGuild, SvErr(error_code)) > 0) {
                                                ShowGuildAnew(*manager->mainContext);
                                              }
                                            }});
}

// The event is held until the answer comes. Its name is emptied before the message opens, so the
// event no longer names anything to go on with.
Refused GuildManager::OrStay(PageEvent& ev) {
  return {instance().Get(), [held = PageEvent::Var(&ev)](int64_t code, const std::string& text) {
            held->name.clear();
            WarningCallback(code, text);
          }};
}
