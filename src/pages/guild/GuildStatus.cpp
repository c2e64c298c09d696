/*
 * Shows one guild as it was handed over with the opening event: its title, leader, members and
 * past events, with a button for joining in the Join mode. OnPretreat keeps the start data, and
 * OnInitialize fills the page from it once. The history is fetched separately, ahead of time in
 * OnPageStart or at the latest when its tab is opened, and isHistoryKnown_ ends the asking once a
 * reply is shown. Info is null if no guild was handed over, and then the page stays unfilled and
 * leaves its events to Page.
 */
#include "pages/guild/GuildStatus.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "pages/guild/GuildJoinConfirm.h"
#include "pages/guild/GuildStarts.h"
#include "pages/guild/GuildStatusHistoryListItem.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildStatus, swt_Tabs, cmp_Switcher, lst_HistoryList, lnk_GuildTitle, lnk_MemberInfo, txt_JVName,
                 txt_Message, txt_Comment, btn_RightButton, txt_RightButton, txt_LeftButton, go_HistoryEmpty)

const proto::GuildGetInfo* GuildStatus::Info() const {
  // The pointer leads into the data held by start_, so it is good for as long as start_ keeps that
  // guild.
  return start_.guild ? &start_.guild->guild_info : nullptr;
}

engine::Task<> GuildStatus::OnPretreat(PageEvent& ev) {
  // The start data is taken before the base class goes on, so that Info already answers from then
  // on.
  start_ = ev.Take<GuildStatusStart>();
  return GuildMemberPage::OnPretreat(ev);
}

engine::Task<> GuildStatus::OnInitialize(PageEvent& ev) {
  if (const proto::GuildGetInfo* info = Info()) {
    lnk_GuildTitle->Setup(&info->guild, GuildTitleMode::Default);
    // The leader is set up as row -1, which MemberAt turns back into the leader.
    lnk_MemberInfo->SetupGuildLeader(CommonGuildMemberInfo::Mode::None, -1, *info);
    SetWritten(txt_Comment, WithoutBreaks(info->guild.comment));
    SetWritten(txt_JVName, WithoutBreaks(info->guild.name));
    Members members;
    // Each entry points at a member inside the reply and shares ownership of the whole reply, so
    // nothing is copied and the members live as long as any entry does. The loop has to go by
    // reference for that, as the address of a copy would not last.
    for (const auto& member : start_.guild->guild_members) members.emplace_back(start_.guild, &member);
    ShowRows(RowsOf(members, CommonGuildMemberInfo::Mode::None));
    ShowButtons();
  }
  ShowTab(0);
  return GuildMemberPage::OnInitialize(ev);
}

// Its past mostly is there before somebody opens the tab.
void GuildStatus::OnPageStart() {
  GuildMemberPage::OnPageStart();
  if (!Info() || isHistoryKnown_) return;
  // No handler for a refusal is given here; opening the tab asks again with one if the history is
  // still unknown.
  GuildBattles().LoadAheadPlayRankingGuild(Info()->guild.guildid, {this, &GuildStatus::ShowHistory});
}

void GuildStatus::ShowTab(int32_t tab) {
  swt_Tabs->SetActiveSwitcherIndex(tab);
  cmp_Switcher->SetCurrentIndex(tab);
  constexpr int32_t history = 2;
  // Only the history tab, number 2, needs a request, and only until ShowHistory has run.
  if (tab != history || !Info() || isHistoryKnown_) return;
  GuildBattles().SendGetPlayRankingGuild(Info()->guild.guildid, {this, &GuildStatus::ShowHistory}, ShowRefusal());
}

void GuildStatus::ShowHistory() {
  // An empty history counts as known too, so it is not asked for again. If there is no data, the
  // list stays empty and go_HistoryEmpty is shown.
  isHistoryKnown_ = true;
  std::vector<proto::GuildPlayRankingInfo> events;
  if (const auto past = GuildBattles().playRankingGuildData) events = past->play_rankings;
  Show(go_HistoryEmpty, events.empty());
  FillList(lst_HistoryList, events, this, &GuildStatusHistoryListItem::ShowEvent);
}

// Needs a guild, since Info is read without a check in the Join mode; OnInitialize calls it only
// when there is one.
void GuildStatus::ShowButtons() {
  const bool canJoin = start_.mode == Mode::Join;
  Show(txt_JVName, canJoin);
  Show(txt_Message, canJoin);
  Show(btn_RightButton, canJoin);
  SetText(txt_LeftButton, Words("guild_join", canJoin ? 102 : 101));
  if (!canJoin) return;
  const bool isAsked = Info()->guild.request_type == GuildRequestType::NeedPermit;
  const auto recruit = GuildManager::instance()->recruit;
  SetText(txt_Message, Words("guild_join", 103));
  SetText(txt_RightButton, Words("guild_join", isAsked ? 14 : 15));
  // The button is disabled while the player's recruit data lists any request; without such data it
  // stays enabled.
  ZunUIUtility::ShowButtonDisable(btn_RightButton.Get(), recruit && !recruit->request_get_info.empty());
}

GuildStatus::Member GuildStatus::MemberAt(int32_t row) const {
  // Rows from 0 up are those of the list, and a negative one means the leader. The leader is
  // wrapped in a new record in which guild_user alone is filled, so its other fields hold their
  // defaults.
  if (row >= 0) return GuildMemberPage::MemberAt(row);
  const auto leader = std::make_shared<proto::GuildMemberInfo>();
  leader->guild_user = Info()->leader;
  return leader;
}

bool GuildStatus::OnEvent(PageEvent& ev) {
  if (!Info()) return Page::OnEvent(ev);
  if (ev.name == "ToChangeTab") return ShowTab(ev.id), true;
  if (ev.name == "JoinRequest") return RequestToJoin(*Info()), true;
  if (ev.name == "ToBattleRankingLog") return ToRanking(ev), true;
  // The guild is added to the event before it goes on to the base class, and Log tells the list to
  // use this guild instead of the player's own.
  if (ev.name == "ToMember") ev.Give(GuildMemberListStart{start_.guild, GuildMemberListStart::Mode::Log});
  return GuildMemberPage::OnEvent(ev);
}

// It opens in place of this page: from there the way leads to other guilds.
void GuildStatus::ToRanking(PageEvent& ev) {
  PageContextBase& context = *PageManager::instance()->mainContext;
  // A new event carries the id over, since this page gives way to others before the history opens.
  const PageEvent::Var ranking = PageEvent::Make();
  ranking->id = ev.id;
  std::string below = "GuildTop";
  // The last page found wins: with both open it is "RecaptureBattleTop", with neither it stays
  // "GuildTop".
  for (const char* map : {"RecaptureBattleInfoTop", "RecaptureBattleTop"}) {
    if (context.FindPage(map)) below = map;
  }
  // The page to return to is set first, and the history opens after it.
  context.Change(below);
  context.Change("GuildStatusBattleHistory", ranking.obj());
}
