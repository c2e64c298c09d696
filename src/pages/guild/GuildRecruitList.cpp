/*
 * Gets, counts and draws the lists of people a guild may take in. It keeps no people of its own:
 * SendGetList() has Guilds() load them, and CountOf() and UserAt() read them there by list and
 * row. Show() then fills the rows from memory, so it has to come after the answer. A search also
 * starts a pause, and isDisableUpdate tells the page that it still runs.
 */
#include "pages/guild/GuildRecruitList.h"

#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildMemberInfo.h"
#include "records/data/Guilds.h"
#include "records/player/ServerConst.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildRecruitList, lst_MemberList, btn_UpdateButton, btn_SortButton, txt_SortText, txt_EmptyMessage)
COMPONENT_FIELDS(GuildRecruitListItem, lnk_MemberInfo)

namespace {

using List = GuildManager::List<proto::GuildUserInfo>;
using Type = GuildRecruitType;

} // namespace

int32_t GuildRecruitList::CountOf(Type list) {
  switch (list) {
    case Type::Scouting:
      return int32_t(Guilds().scoutUserList.size());
    case Type::JoinRequest:
      return int32_t(Guilds().guildJoinRequests.size());
    case Type::Scout:
      return int32_t(Guilds().searchScoutUsers.size());
    case Type::Introduction:
      return int32_t(Guilds().inviteUserList.size());
  }
  return 0;
}

// Row numbers come from events and may be out of date, so they are checked against the present
// count; callers must expect null.
std::shared_ptr<const proto::GuildUserInfo> GuildRecruitList::UserAt(Type list, int32_t row) {
  if (row < 0 || row >= CountOf(list)) return nullptr;
  const auto place = size_t(row);
  if (list == Type::Scouting) return Guilds().scoutUserList[place];
  if (list == Type::Scout) return Guilds().searchScoutUsers[place];
  if (list == Type::Introduction) return Guilds().inviteUserList[place];
  const auto& request = Guilds().guildJoinRequests[place];
  // A join request wraps its user. The pointer returned leads to the user inside but shares
  // ownership of the whole request, which therefore lives as long as the caller holds it.
  return {request, &request->guild_user};
}

// With a list comes what its numbers need. One that is refused has no rows.
void GuildRecruitList::SendGetList(Type list, const Done& cb, const Refused& cb_warning) {
  GuildManager& guilds = Guilds();
  guilds.scoutUpdateFlag = false;
  // Captured by copy, since it runs after this method has returned. Only a refusal of the list
  // itself clears the rows; if the second request fails, they stay and just the warning is passed
  // on.
  const auto clear = [=, this](int64_t code, const std::string& text) {
    lst_MemberList->DestroyList();
    cb_warning(code, text);
  };
  const Refused refused(this, clear);
  const auto andGuild = [=] { Guilds().SendGetGuildParam({&Guilds(), [cb](const auto&) { cb(); }}, cb_warning); };
  const auto andScouted = [=] { Guilds().SendGetScoutUserListGuild(cb, cb_warning); };
  switch (list) {
    case Type::Scouting:
      return guilds.SendGetScoutUserListGuild({this, andGuild}, refused);
    case Type::JoinRequest:
      return guilds.SendGetJoinRequestList({this, andGuild}, refused);
    case Type::Scout:
      // The old pause is stopped first, otherwise it would end before the new one and enable the
      // button too early. The wait counts from sending, not from the answer.
      pause_.Stop();
      pause_ = StartTask(PauseSearch());
      return guilds.SendScoutUserSearchGuild({this, andScouted}, refused);
    case Type::Introduction:
      return guilds.SendGetInviteUserListGuild(cb, refused);
  }
}

engine::Task<> GuildRecruitList::PauseSearch() {
  const auto* constants = ServerConstants();
  // The flag holds across the wait, and GuildRecruit::SearchAgain() answers with a message while
  // it is set. Without constants the wait is 0 seconds.
  const engine::ScopedValue<bool> pausing(isDisableUpdate, true);
  ZunUIUtility::ShowButtonDisable(btn_UpdateButton.Get(), true);
  co_await engine::UnscaledSeconds(constants ? constants->guild_scouting_search_interval : 0);
  ZunUIUtility::ShowButtonDisable(btn_UpdateButton.Get(), false);
}

void GuildRecruitList::Show(Type list) {
  // True only when the list differs from the one shown last: from one tab to the other it is,
  // after an answered request in the same tab it is not.
  const bool isOther = std::exchange(recruitType_, list) != list;
  const int32_t count = CountOf(list);
  SetText(txt_SortText, Words("guild_sort_dir", Guilds().recruitSortReverse ? 2 : 1));
  SetText(txt_EmptyMessage, Words("guild_recruit_empty", int32_t(list) + 1));
  ::Show(txt_EmptyMessage, count == 0);
  ::Show(btn_UpdateButton, list == Type::Scout);
  ::Show(btn_SortButton, list <= Type::JoinRequest);
  ::Show(lst_MemberList, count > 0);
  lst_MemberList->settings.isRepositionWhenInitialize = isOther; // who was answered leaves the others where they are
  FillList<GuildRecruitListItem>(lst_MemberList, count, this, [list](GuildRecruitListItem& row, int index) {
    if (const auto user = UserAt(list, index)) row.ShowUser(list, *user);
  });
}

void GuildRecruitListItem::ShowUser(Type list, const proto::GuildUserInfo& user) {
  using enum CommonGuildMemberInfo::Mode;
  // Indexed by the value of GuildRecruitType, so the order must follow that enum and a new list
  // needs an entry here.
  static constexpr CommonGuildMemberInfo::Mode modes[] = {ScoutLogBase, JoinAcceptBase, ScoutTargetBase, InviteBase};
  lnk_MemberInfo->SetupScoutUser(modes[size_t(list)], nowIndex, user);
}
