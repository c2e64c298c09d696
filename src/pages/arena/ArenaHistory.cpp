/*
 * Lists the past battles of an arena and shows a chosen one game by game. The two pages share the
 * choice through ArenaManager: the list stores selectHistoryIndex, and the detail page reads the
 * battle back with selectHistoryInfo. A replay started from the detail page leaves backTo and the
 * index behind, and when the list starts again it posts the event of a tap to itself and so goes
 * on to the same battle.
 */
#include "pages/arena/ArenaHistory.h"

#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "pages/arena/ArenaGames.h"
#include "records/methods/Arena.h"
#include "shared/decks/DeckSimpleItem.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/UserTitles.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(ArenaHistory, lst_List, txt_Blank)
COMPONENT_FIELDS(ArenaHistoryListItem, btn_Button, img_Results, txt_Date, txt_PlayerNameText, txt_PlayerLvNum,
                 lnk_NickName, lnk_CharaTmb)
COMPONENT_FIELDS(ArenaHistoryDetail, img_Results, txt_PlayerName, txt_PlayerLvNum, txt_EnemyRank, lnk_NickName,
                 lst_List)
COMPONENT_FIELDS(ArenaHistoryDetailListItem, txt_Title, txt_TotalPowers, lnk_Decks, img_Results, btn_ReplayButton)

namespace {

ArenaManager& Arena() {
  return *ArenaManager::instance();
}

// Whole days count once there is at least one: 30 hours are 1.25 days, cut to 1, and take text 10.
// Five hours take text 11 with a 5. A battle dated later than the local clock would give negative
// hours, which become 0.
std::string AgeOf(const proto::ArenaBattleHistoryInfo& battle) {
  const engine::TimeSpan age = std::chrono::seconds(UnixTime::Now() - battle.history_time);
  const auto days = int32_t(age.TotalDays());
  return days < 1 ? Words("arena_history", 11, std::max(age.Hours(), 0)) : Words("arena_history", 10, days);
}

} // namespace

// All of them

engine::Task<> ArenaHistory::OnInitialize(PageEvent&) {
  std::vector<proto::ArenaBattleHistoryInfo> battles;
  // A history that is not there is treated like an empty one, so the list gives way to the blank
  // text in both cases.
  if (const auto history = Arena().historyData) battles = history->histories;
  Show(lst_List, !battles.empty());
  Show(txt_Blank, battles.empty());
  SetText(txt_Blank, Words("arena_history", 20));
  FillList(lst_List, battles, this, &ArenaHistoryListItem::ShowBattle);
  return {};
}

void ArenaHistory::OnPageStart() {
  if (Arena().backTo == ArenaManager::BackTo::HistoryDetail) {
    // Cleared before the event goes out, or each later start of this page would jump to the detail
    // again. Other values of backTo are left as they are.
    Arena().backTo = ArenaManager::BackTo::None;
    // Going through the event rather than straight to the page lets OnEvent restore
    // selectHistoryIndex and pick the page that suits the mode.
    PostEvent("ToDetail", Arena().backToHistoryIndex);
  }
}

bool ArenaHistory::OnEvent(PageEvent& ev) {
  if (ev.name == "ToDetail") {
    Arena().selectHistoryIndex = ev.id;
    // The event is renamed in place, so the base class handles it under the new name with its id
    // unchanged.
    if (Arena().mode == ArenaType::Trinity) ev.name = "ToTrinityDetail";
  }
  return Page::OnEvent(ev);
}

void ArenaHistoryListItem::ShowBattle(const proto::ArenaBattleHistoryInfo& battle) {
  const cache::BattleUserInfo& other = battle.vs_user;
  // The row's index comes back as ev.id in ArenaHistory::OnEvent and becomes selectHistoryIndex,
  // so the rows must keep the order of the histories.
  btn_Button->clickEventID = nowIndex;
  ArenaGames::ShowMark(img_Results, battle.game_result == GameResult::Win);
  SetText(txt_Date, AgeOf(battle));
  SetWritten(txt_PlayerNameText, other.name);
  SetNumber(txt_PlayerLvNum, other.buser.rank);
  ShowTitles(lnk_NickName, other.buser.select_user_titles);
  const auto& decks = other.buser.player.decks;
  // Of several teams only the first gives its leader; without a team null is passed.
  ShowLeader(lnk_CharaTmb, decks.empty() ? nullptr : &decks[0]);
}

// One of them

engine::Task<> ArenaHistoryDetail::OnInitialize(PageEvent&) {
  const auto battle = Arena().selectHistoryInfo();
  if (battle) {
    ArenaGames::ShowMark(img_Results, battle->game_result == GameResult::Win);
    SetWritten(txt_PlayerName, battle->vs_user.name);
    SetNumber(txt_PlayerLvNum, battle->vs_user.buser.rank);
    SetText(txt_EnemyRank, ArenaRankPlate::TextOf(battle->vs_rank));
    ShowTitles(lnk_NickName, battle->vs_user.buser.select_user_titles);
  }
  // The row function holds the battle by its own pointer, so it stays valid for rows filled after
  // this method has returned. Without a battle the count is 0 and the pointer is not followed.
  FillList<ArenaHistoryDetailListItem>(lst_List, battle ? int(battle->reports.size()) : 0, this,
                                       [battle](auto& row, int game) { row.ShowGame(*battle, size_t(game)); });
  return {};
}

bool ArenaHistoryDetail::OnEvent(PageEvent& ev) {
  if (ev.name != "Replay") return Page::OnEvent(ev);
  // Both values are written only when the replay begins. ArenaHistory::OnPageStart reads them to
  // find the way back to this battle.
  const auto leadBack = [] {
    Arena().backTo = ArenaManager::BackTo::HistoryDetail;
    Arena().backToHistoryIndex = Arena().selectHistoryIndex;
  };
  ArenaGames::Replay(*this, Arena().selectHistoryInfo(), ev.id, {this, leadBack});
  return true;
}

// The game must be below the number of reports, which is not checked here; the count given to
// FillList ensures it. The button keeps the index from zero, as Replay expects, while the title
// takes text 1 for game 0.
void ArenaHistoryDetailListItem::ShowGame(const proto::ArenaBattleHistoryInfo& battle, size_t game) {
  btn_ReplayButton->clickEventID = int32_t(game);
  SetText(txt_Title, Words("arena_history", int32_t(game) + 1));
  ArenaGames::ShowMark(img_Results, battle.reports[game].game_result == GameResult::Win);
  ArenaGames::ShowTeams(battle, game, lnk_Decks, txt_TotalPowers);
}
