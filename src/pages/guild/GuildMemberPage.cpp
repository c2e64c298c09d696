/*
 * Fills a list with member rows and opens the profile of a touched one. A subclass overrides
 * UpdateList, builds its rows with RowsOf and passes them to ShowRows, which keeps them in rows_.
 * Later events look the touched row up there through MemberAt.
 */
#include "pages/guild/GuildMemberPage.h"

#include "game/guild/GuildManager.h"
#include "records/data/Guilds.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(GuildMemberListItem, lnk_MemberInfo)
COMPONENT_FIELDS(GuildMemberPage, lst_MemberList, go_EmptyMessage)

int32_t GuildMemberPage::IdOf(const proto::GuildMemberInfo& member) {
  return member.guild_user.battle_user.buser.userid;
}

std::string GuildMemberPage::NameOf(const proto::GuildMemberInfo& member) {
  return member.guild_user.battle_user.name;
}

std::vector<GuildMemberPage::Row> GuildMemberPage::RowsOf(const Members& members, Mode mode) {
  std::vector<Row> rows;
  for (const Member& member : members) rows.push_back({member, mode});
  return rows;
}

void GuildMemberPage::ShowRows(std::vector<Row> rows) {
  rows_ = std::move(rows);
  Show(go_EmptyMessage, rows_.empty());
  const auto fill = [this](GuildMemberListItem& item, int index) {
    // The row is read from rows_ at the time of filling, so the index is checked against the list
    // as it is then.
    if (!item.lnk_MemberInfo || index < 0 || size_t(index) >= rows_.size()) return;
    const Row& row = rows_[size_t(index)];
    if (row.member) {
      item.lnk_MemberInfo->SetupGuildMember(row.mode, index, *row.member);
    } else {
      item.lnk_MemberInfo->SetupGuildSubLeaderJoin(row.mode, index);
    }
  };
  FillList<GuildMemberListItem>(lst_MemberList, int(rows_.size()), this, fill);
}

GuildMemberPage::Member GuildMemberPage::MemberAt(int32_t row) const {
  return row >= 0 && size_t(row) < rows_.size() ? rows_[size_t(row)].member : nullptr;
}

engine::Task<> GuildMemberPage::OnInitialize(PageEvent&) {
  UpdateList();
  return {};
}

bool GuildMemberPage::OnEvent(PageEvent& ev) {
  if (ev.name != "MemberInfo") return Page::OnEvent(ev);
  // An id outside the list, or a row without a member, gives null: nothing opens, but the event
  // still counts as handled.
  if (const Member member = MemberAt(ev.id)) {
    GuildManager::OpenUserProfile(IdOf(*member), ShowRefusal());
  }
  return true;
}
