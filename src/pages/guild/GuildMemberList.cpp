#include "pages/guild/GuildMemberList.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildInfoEx.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(GuildMemberList, lnk_GuildTitle, txt_NowMemberNum, txt_MaxMemberNum, txt_SortText)

engine::Task<> GuildMemberList::OnInitialize(PageEvent& ev) {
  const GuildManager& guilds = *GuildManager::instance();
  const proto::GuildInfo* own = guilds.myGuildInfo();
  if (lnk_GuildTitle) lnk_GuildTitle->Setup(own, GuildTitleMode::ExpOnly);
  SetText(txt_NowMemberNum, std::to_string(own ? guilds.normalGuildMembersAll.size() : 0));
  SetText(txt_MaxMemberNum, std::to_string(own ? GuildInfoEx::GetMaxMemberNum(*own) : 0));
  UpdateList();
  return GuildMemberPage::OnInitialize(ev);
}

engine::Task<> GuildMemberList::OnReturn(PageEvent& ev) {
  UpdateList();
  return GuildMemberPage::OnReturn(ev);
}

void GuildMemberList::UpdateList() {
  const GuildManager& guilds = *GuildManager::instance();
  SetText(txt_SortText, Words("guild_sort_dir", guilds.memberSortReverse ? 2 : 1));
  ShowRows(RowsOf(guilds.normalGuildMembersAll, Mode::MemberListBase));
}

bool GuildMemberList::OnEvent(PageEvent& ev) {
  if (ev.name != "Sort") return GuildMemberPage::OnEvent(ev);
  GuildManager& guilds = *GuildManager::instance();
  guilds.memberSortReverse = !guilds.memberSortReverse;
  guilds.SortGuildMembersAll();
  UpdateList();
  return true;
}
