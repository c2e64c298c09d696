/*
 * Lists the instant members of the guild and lets the player ask some of them into their own
 * guild. UpdateList gives each member a row in the order of instantGuildMembersAll, so a row
 * number from an event leads back to the member through MemberAt. Scout sends the request and
 * remembers the user in sendScoutUserIDList_; once its message is closed, scoutUpdateFlag is set,
 * and the next return from ProfileOther fetches the members anew.
 */
#include "pages/guild/GuildInstantMemberList.h"

#include <algorithm>

#include "core/collections/ItemAt.h"
#include "data/tables/TextTables.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildMemberInfo.h"
#include "records/SvErr.h"
#include "records/data/Guilds.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(GuildInstantMemberList, lst_MemberList, go_EmptyMessage)
COMPONENT_FIELDS(GuildInstantMemberListItem, lnk_MemberInfo)

namespace {

using Member = std::shared_ptr<const proto::InstantGuildMemberInfo>;

int32_t IdOf(const proto::GuildMemberInfo& member) {
  return member.guild_user.battle_user.buser.userid;
}

// Both callers test the result for null before they use it.
Member MemberAt(int32_t row) {
  return ItemAt(Guilds().instantGuildMembersAll, row);
}

// These numbers choose the list's model for a row, and Refresh compares modelIndex with them, so
// they must keep the order of the models in the list.
enum Template : int { Plain, ToScout };

} // namespace

engine::Task<> GuildInstantMemberList::OnInitialize(PageEvent&) {
  UpdateList();
  return {};
}

engine::Task<> GuildInstantMemberList::OnReturn(PageEvent& ev) {
  // The page name is tested first, so a return from another page leaves the flag set for later.
  if (ev.page == "ProfileOther" && std::exchange(Guilds().scoutUpdateFlag, false)) {
    // The remembered requests only bridge the time until new data comes, so they are dropped with
    // the fetch that replaces it.
    sendScoutUserIDList_.clear();
    Guilds().SendGetMemberGuild({this, [this] { UpdateList(); }}, &GuildManager::WarningCallback);
  }
  return {};
}

bool GuildInstantMemberList::CanScout(const proto::InstantGuildMemberInfo& info) const {
  const int32_t userid = IdOf(info.member);
  const auto isHe = [userid](const auto& member) { return IdOf(*member) == userid; };
  // The fetched scout_state doesn't change when a request goes out. After user 7 is asked, it
  // still says Possible, and only the remembered ID turns their row into a plain one.
  return info.scout_state == UserGuildScoutState::Possible && std::ranges::count(sendScoutUserIDList_, userid) == 0 &&
         std::ranges::none_of(Guilds().normalGuildMembersAll, isHe);
}

void GuildInstantMemberList::UpdateList() {
  const auto& members = Guilds().instantGuildMembersAll;
  Show(go_EmptyMessage, members.empty());
  lst_MemberList->ClearElements();
  engine::Vector2 total{0}, place{0};
  for (const Member& member : members) {
    // The cast only satisfies the type that the element holds and Refresh asks for; the records
    // are shared with Guilds(), and must not be changed through it.
    lst_MemberList->AddElementPositionMove(CanScout(*member) ? ToScout : Plain, total, place, 0,
                                           std::const_pointer_cast<proto::InstantGuildMemberInfo>(member),
                                           engine::AxisY);
  }
  lst_MemberList->ApplyElements(total);
  lst_MemberList->RefreshAllInstance();
}

bool GuildInstantMemberList::OnEvent(PageEvent& ev) {
  static const PageActions<GuildInstantMemberList> actions{{"MemberInfo", &GuildInstantMemberList::ShowProfile},
                                                           {"Scout", &GuildInstantMemberList::Scout}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

void GuildInstantMemberList::ShowProfile(PageEvent& ev) {
  if (const Member member = MemberAt(ev.id)) GuildManager::OpenUserProfile(IdOf(member->member), ShowRefusal());
}

// Those who lead ask somebody themselves, all others introduce them to those.
void GuildInstantMemberList::Scout(PageEvent& ev) {
  const Member member = MemberAt(ev.id);
  const GuildPostType post = GuildManager::guildPost();
  if (!member || post == GuildPostType::None) return;
  const int32_t userid = IdOf(member->member);
  const bool isLeading = GuildManager::Leads(post);
  const auto asked = [this, userid, texts = isLeading ? "guild_scout" : "guild_introduce"] {
    // Noted before the list is rebuilt, so that CanScout already refuses this user and the row
    // loses its scouting form behind the message.
    sendScoutUserIDList_.push_back(userid);
    UpdateList();
    const GuildManager::Done closed(this, [] { Guilds().scoutUpdateFlag = true; });
    PageManager::instance()->OpenSystemMessage(Words(texts, 3), closed, Words(texts, 1), Words(texts, 2));
  };
  // Both functions take the same arguments, so the post decides only which request is sent and
  // which texts tell of it.
  const auto send = isLeading ? &GuildManager::SendScoutRequestGuild : &GuildManager::SendRequestInviteGuild;
  send(userid, {this, asked}, ShowRefusalWithMaintenance());
}

void GuildInstantMemberListItem::Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) {
  using enum CommonGuildMemberInfo::Mode;
  const auto info = element.obj.GetShared<proto::InstantGuildMemberInfo>();
  if (info) {
    lnk_MemberInfo->SetupScoutUser(element.modelIndex == ToScout ? ScoutTargetBase : MemberListBase, elementIndex,
                                   info->member.guild_user);
  }
  DynamicElementBase::Refresh(view, elementIndex, element);
}
