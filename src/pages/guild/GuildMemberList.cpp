/*
 * Shows the members of a guild with their number against its limit, and lets the player turn the
 * sort direction. In log mode the rows come from the guild handed over at the start, otherwise
 * from GuildManager's own list. The base page's OnInitialize calls the virtual UpdateList, so
 * start_ and logMemberList_ have to be filled before it runs.
 */
#include "pages/guild/GuildMemberList.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildInfoEx.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "records/methods/Guilds.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(GuildMemberList, lnk_GuildTitle, txt_NowMemberNum, txt_MaxMemberNum, txt_SortText)

engine::Task<> GuildMemberList::OnInitialize(PageEvent& ev) {
  start_ = ev.Take<GuildMemberListStart>();
  const bool isLog = start_.mode == GuildMemberListStart::Mode::Log;
  if (start_.guild) {
    // Each pointer shares ownership with start_.guild but points at the member inside it, so a row
    // keeps the whole guild data alive and no member is copied.
    for (const auto& member : start_.guild->guild_members) logMemberList_.emplace_back(start_.guild, &member);
  }
  const proto::GuildInfo* other = start_.guild ? &start_.guild->guild_info.guild : nullptr;
  const proto::GuildInfo* guild = isLog ? other : Guilds().myGuildInfo();
  const size_t count = isLog ? logMemberList_.size() : Guilds().normalGuildMembersAll.size();
  lnk_GuildTitle->Setup(guild, GuildTitleMode::ExpOnly);
  SetNumber(txt_NowMemberNum, guild ? count : 0);
  SetNumber(txt_MaxMemberNum, guild ? GuildInfoEx::GetMaxMemberNum(*guild) : 0);
  return GuildMemberPage::OnInitialize(ev);
}

engine::Task<> GuildMemberList::OnReturn(PageEvent& ev) {
  UpdateList();
  return GuildMemberPage::OnReturn(ev);
}

void GuildMemberList::UpdateList() {
  SetText(txt_SortText, Words("guild_sort_dir", Guilds().memberSortReverse ? 2 : 1));
  if (start_.mode == GuildMemberListStart::Mode::Log) {
    Guilds().SortMembers(logMemberList_);
    ShowRows(RowsOf(logMemberList_, Mode::None));
  } else {
    ShowRows(RowsOf(Guilds().normalGuildMembersAll, Mode::MemberListBase));
  }
}

bool GuildMemberList::OnEvent(PageEvent& ev) {
  if (ev.name != "Sort") return GuildMemberPage::OnEvent(ev);
  Guilds().memberSortReverse = !Guilds().memberSortReverse;
  // UpdateList sorts only the log's list, so the manager's list has to be sorted here before it is
  // shown.
  Guilds().SortGuildMembersAll();
  UpdateList();
  return true;
}
