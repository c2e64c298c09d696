/*
 * Lists the battles the player has fought in the cup. OnPretreat fills the head from the info
 * already at hand and asks the server for the history, without waiting for the reply. The reply
 * goes to ShowBattles, which shows either the rows or the text for an empty list; an error goes to
 * Leave, which shows a message and then takes the player home.
 */
#include "pages/arena/LimitedPvpMatchHistoryDialog.h"

#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/session/GameManager.h"
#include "pages/arena/ArenaGames.h"
#include "pages/arena/LimitedPvpLook.h"
#include "records/SvErr.h"
#include "records/methods/PvpAndRaids.h"
#include "shared/icons/PlayerFace.h"
#include "shared/icons/UserTitles.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(LimitedPvpMatchHistoryDialog, lst_History, txt_NowPhase, txt_RankPoint, txt_Blank)
COMPONENT_FIELDS(LimitedPvpMatchHistoryListitem, img_UserIcon, img_Results, txt_GetPointText, txt_PlayerNameText,
                 txt_PlayerLvNum, lnk_NickName)

engine::Task<> LimitedPvpMatchHistoryDialog::OnPretreat(PageEvent&) {
  // Both stay hidden until the reply tells which of them applies.
  Hide(lst_History);
  Hide(txt_Blank);
  ShowHead();
  // Both callbacks hold a copy, so the busy state outlasts this method and ends when the last copy
  // is gone.
  const engine::Hold busy = HoldBusy();
  LimitedPvpManager::GetEventLimitedPvpBattleHistory(
      LimitedPvp().selectEventTopid, {this, [this, busy](auto reply) { ShowBattles(reply); }},
      {this, [this, busy](int64_t code, const std::string& text) { Leave(code, text); }});
  return {};
}

void LimitedPvpMatchHistoryDialog::ShowHead() {
  // Without the info the phase and points keep what the page has; the history is still asked for.
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  if (!info) return;
  const bool isLast = LimitedPvp().IsFinalPhase(info->battle_idx) && LimitedPvp().IsFinalRound(info->day);
  SetText(txt_NowPhase, isLast ? Words("limited_pvp_match_history_phase", 2)
                               : Words("limited_pvp_match_history_phase", 1, info->day));
  SetNumber(txt_RankPoint, info->day_total_score);
}

void LimitedPvpMatchHistoryDialog::ShowBattles(Histories histories) {
  const size_t count = histories->histories.size();
  Show(lst_History, count > 0);
  Show(txt_Blank, count == 0);
  SetText(txt_Blank, Words("arena_history", 20));
  using Row = LimitedPvpMatchHistoryListitem;
  // The lambda shares ownership of the reply, so rows can still be filled after this method has
  // returned.
  FillList<Row>(lst_History, int(count), this,
                [histories](Row& row, int index) { row.Show(histories->histories[size_t(index)].history); });
}

// The server's own words first.
void LimitedPvpMatchHistoryDialog::Leave(int64_t code, const std::string& text) {
  PageManager& pages = *PageManager::instance();
  // Bound to the page manager and not to the dialog, so the callback needs nothing of this object
  // when the message closes. The end of the event gets a second message before the way home; other
  // codes go there directly.
  pages.OpenSystemMessage(text, {&pages, [&pages, code] {
                                   if (SvErr(code) != SvErr::EventScheduleEndWarn)
                                     return GameManager::instance()->HomeReturn();
                                   pages.OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
                                 }});
}

void LimitedPvpMatchHistoryListitem::Show(const proto::EventLimitedPvpBattleHistoryInfoOne& battle) {
  const cache::BattleUserInfo& other = battle.vs_user;
  // Any result other than Win is marked as not won.
  ArenaGames::ShowMark(img_Results, battle.game_result == GameResult::Win);
  SetText(txt_GetPointText, LimitedPvpLook::ScoreText(battle.eva_point));
  SetWritten(txt_PlayerNameText, other.name);
  SetNumber(txt_PlayerLvNum, other.buser.rank);
  ShowPlayerFace(img_UserIcon, other.buser.profile_cardid);
  ShowTitles(lnk_NickName, other.buser.select_user_titles);
}
