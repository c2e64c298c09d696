/*
 * Fills the page that follows an arena battle, whether it had one game or three. OnInitialize in
 * the base page leads: it takes the newest battle from LastBattle, writes the names and levels of
 * both sides, fills the rows that the derived page offers through Games, and leaves the outcome as
 * a whole to ShowEnd. Watching a replay sets backTo in ArenaManager, and the next OnInitialize
 * takes that mark to bring the page in without its entrance.
 */
#include "pages/arena/ArenaBattleResults.h"

#include "battle/screen/InGameResultCutin.h"
#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "pages/arena/ArenaGames.h"
#include "records/methods/Arena.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/UserTitles.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/root/UIManager.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(ArenaResultPage, txt_PlayerNames, txt_PlayerLvNums, rt_WinEFAnchor, twn_StartTween)
COMPONENT_FIELDS(ArenaBattleResult, cmp_ResultCutin, lnk_PlayerNickNames, lnk_EnemyNickNames, txt_Title1, go_Results1,
                 lnk_Decks1, txt_TotalPowerNums1)
COMPONENT_FIELDS(ArenaTrinityBattleResult, go_Results, lnk_NickNames, txt_Title1, txt_Title2, txt_Title3, go_Results1,
                 go_Results2, go_Results3, lnk_Decks1, lnk_Decks2, lnk_Decks3, txt_TotalPowerNums1, txt_TotalPowerNums2,
                 txt_TotalPowerNums3, twn_Win, twn_Lose)

namespace {

// A group has to be started even when only its end is wanted, since it is the started tweens that
// are then finished at once.
void Play(const engine::Ref<TweenGroup>& group, bool isAtEnd) {
  if (!group) return;
  group->PlayTweens();
  if (isAtEnd) group->FinishImmediate();
}

} // namespace

// The pointer aims at the first entry but shares ownership of the whole endBattleData, so the
// battle outlives a change of that member in the manager. It does not outlive a change to the
// history vector itself.
std::shared_ptr<proto::ArenaBattleHistoryInfo> ArenaResultPage::LastBattle() const {
  const auto end = ArenaManager::instance()->endBattleData;
  if (!end || end->history.empty()) return nullptr;
  return {end, &end->history.front()};
}

engine::Task<> ArenaResultPage::OnInitialize(PageEvent&) {
  // Reading and clearing are one step, so the mark serves a single opening. It must come before
  // Play and ShowEnd, which rely on isAgain_.
  isAgain_ = std::exchange(ArenaManager::instance()->backTo, ArenaManager::BackTo::None) != ArenaManager::BackTo::None;
  Play(twn_StartTween, isAgain_);
  const auto battle = LastBattle();
  if (!battle) return {};
  // Index 0 is the player and 1 the opponent, the same order as in the widget vectors.
  const cache::BattleUserInfo* sides[] = {&battle->my_user, &battle->vs_user};
  for (size_t i = 0; i < std::size(sides); i++) {
    if (i < txt_PlayerNames.size()) SetWritten(txt_PlayerNames[i], sides[i]->name);
    if (i < txt_PlayerLvNums.size()) SetNumber(txt_PlayerLvNums[i], sides[i]->buser.rank);
  }
  // Each Game holds references to fields of this page, so the rows must not be kept longer than
  // the page.
  const std::vector<Game> games = Games();
  // Rows and reports pair up by position and the shorter side sets the end: three rows with two
  // reports fill rows 0 and 1 and leave row 2 untouched. The titles count from 1, so game 0 takes
  // text 1.
  for (size_t i = 0; i < std::min(games.size(), battle->reports.size()); i++) {
    SetText(games[i].title, Words("arena_history", int32_t(i) + 1));
    ArenaGames::ShowMark(games[i].marks, battle->reports[i].game_result == GameResult::Win);
    ArenaGames::ShowTeams(*battle, i, games[i].decks, games[i].powers);
  }
  ShowEnd(*battle);
  return {};
}

bool ArenaResultPage::OnEvent(PageEvent& ev) {
  if (ev.name != "Replay") return Page::OnEvent(ev);
  // This runs only once the replay is there. Set any earlier, the mark would survive a refusal and
  // rob the next result of its entrance.
  const auto leadBack = [] { ArenaManager::instance()->backTo = ArenaManager::BackTo::BattleResult; };
  ArenaGames::Replay(*this, LastBattle(), ev.id, {this, leadBack});
  return true;
}

void ArenaBattleResult::ShowEnd(const proto::ArenaBattleHistoryInfo& battle) {
  ShowTitles(lnk_PlayerNickNames, battle.my_user.buser.select_user_titles);
  ShowTitles(lnk_EnemyNickNames, battle.vs_user.buser.select_user_titles);
  const bool isWon = battle.game_result == GameResult::Win;
  cmp_ResultCutin->Setup(InGameResultCutin::ToType(battle.game_result, WorkerType::Arena, false, false), true);
  // ShowEnd awaits neither this task nor the effect below, so the cut-in, the effect and the sound
  // do not hold each other up.
  StartTask(cmp_ResultCutin->DoOutGamePlay(*UIManager::instance()->frontEffectCanvas.canvas, {}));
  if (isWon) StartTask(PlayFrontEffect("ef_ui_00000_001_001_13", rt_WinEFAnchor));
  if (isWon) SoundManagerEx::instance()->PlaySE("se_60300004");
  // Tested apart from isWon: a result that is neither Win nor Lose stays silent.
  if (battle.game_result == GameResult::Lose) SoundManagerEx::instance()->PlaySE("se_60300005");
}

// The order matters, as the row at index 1 gets the second report of the battle.
std::vector<ArenaResultPage::Game> ArenaTrinityBattleResult::Games() const {
  return {{txt_Title1, go_Results1, lnk_Decks1, txt_TotalPowerNums1},
          {txt_Title2, go_Results2, lnk_Decks2, txt_TotalPowerNums2},
          {txt_Title3, go_Results3, lnk_Decks3, txt_TotalPowerNums3}};
}

void ArenaTrinityBattleResult::ShowEnd(const proto::ArenaBattleHistoryInfo& battle) {
  // This is the result of the whole battle, while the rows above took theirs from the single
  // reports. Anything but Win gets the mark and the tweens of a defeat.
  const bool isWon = battle.game_result == GameResult::Win;
  ArenaGames::ShowMark(go_Results, isWon);
  ShowTitlesOfBoth(lnk_NickNames, battle.my_user.buser.select_user_titles, battle.vs_user.buser.select_user_titles);
  Play(isWon ? twn_Win : twn_Lose, isAgain_);
  if (isWon) StartTask(PlayFrontEffect("ef_ui_00100_001_001_00", rt_WinEFAnchor));
}
