/*
 * Starts arena, cup, competition and recapture battles from the deck page. The arena path is a
 * coroutine that saves the deck, begins the battle, has it played and then shows the cut-in,
 * stopping at the first step that fails. Competition and recapture send one request and enter the
 * battle from its callback. OnReturn connects the dialogs to these paths, mostly by posting
 * events, and OnQueryFinal guards the way out while an opponent is held.
 */
#include "battle/net/MatchingManager.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/arena/ArenaManager.h"
#include "game/arena/CompetitionManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/quests/AutoManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "pages/decks/ArenaBattleStartCutin.h"
#include "pages/decks/DeckQuestTop.h"
#include "records/SvErr.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "shared/menus/GlobalMenu.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Connecting.h"

// The way from the deck into battles with the decks of others.

// Arenas

engine::Task<> DeckQuestTop::OnQueryFinal(PageEvent& ev) {
  // Leaving gives up the held opponent, so the player is asked first. "Yes" releases the opponent
  // and lets the halted change go on; "no" does nothing, and the page stays.
  if (opponent_) {
    const engine::Callback<void(bool)> leave(this, [this](bool isYes) {
      if (!isYes) return;
      opponent_.GiveBack();
      held_.GoOn();
    });
    held_.AskToLeave(
        *this, {this, [leave] { PageManager::instance()->OpenSystemYesNo(Words("deck_arena_warning", 1), leave); }});
  }
  return DeckTop::OnQueryFinal(ev);
}

engine::Task<> DeckQuestTop::OnReturn(PageEvent& ev) {
  // GoOnAutomatically posts "StartMatch" itself once automatic play is running, so posting it here
  // too would start the match twice.
  const bool isUnderWay = IsAutoPlayAhead() && AutoManager::instance()->isPlay();
  if (ev.page.ends_with("AutoBattleSettingPopup") && ev.isOkOrYes() && !isUnderWay) PostEvent("StartMatch");
  if (ev.name == "[PLAY]") EnterBattle(); // the dialogs of the cup have begun it
  if (ev.name == "[PLAY_DEIRECT]") StartTask(ShowLimitedPvpStart());
  // Battles wait until the change of pages is over, and that waits until this page isn't busy.
  if (ev.page == "RecaptureBattleStartConfirm" && ev.isOkOrYes()) PostEvent("StartRecapture");
  co_await DeckTop::OnReturn(ev);
  if (IsRecapture()) ShowRecapture();
}

void DeckQuestTop::StartArenaAttack() {
  if (CheckDeck()) StartTask(StartArena());
}

engine::Task<> DeckQuestTop::StartArena() {
  ArenaManager& arena = *ArenaManager::instance();
  const engine::Hold busy = HoldBusy();
  engine::Hold sign = Connecting::HoldBusy(); // these requests are one wait

  // The server fights with the deck that it knows.
  const engine::Answer<bool> saved;
  DeckManager::SendUpdateDeckDirect(*DeckUtility::GetDeckInfo(), {this, [take = saved.Taker()] { take(true); }},
                                    DeckSave::OrTell());
  // Stops if the deck wasn't saved, as the battle would otherwise use an older one, and also if no
  // opponent is selected.
  if (!co_await saved || !arena.selectOpponentData()) co_return;

  const auto record = ArenaManager::userArenaInfo();
  // A missing record counts as None, like an arena in which nothing has begun.
  const PlayArenaState state = record ? record->play_state : PlayArenaState::None;
  // What was begun, but refused its battle, begins again.
  if (state != PlayArenaState::None && state != PlayArenaState::RequestStart) { // it goes on elsewhere
    PageManager::instance()->OpenSystemMessageAndChangeSystemReset();
    co_return;
  }
  const engine::Hold stays = GameManager::KeepFromHome();
  // Two answers for two requests in a row: the second is sent after the first has succeeded, since
  // there must be a battle before it can be played.
  const engine::Answer<bool> begun, played;
  arena.StartBattleArena({this, [take = begun.Taker()] { take(true); }}, {this, &DeckQuestTop::TellRefusal});
  if (!co_await begun) co_return;
  MatchingManager::instance()->BackstageActionsvRoom(workerType, {this, [take = played.Taker()] { take(true); }},
                                                     DeckSave::OrTell());
  if (!co_await played) co_return;

  // The waiting is over here; the sign goes before the cut-in is shown, while the page itself
  // stays busy.
  sign.GiveBack();
  arena.startCover = co_await ArenaBattleStartCutin::Show(*this, false);
  // Must come before "[BACK]": with the opponent still held, OnQueryFinal would ask whether to
  // leave.
  opponent_.GiveBack();
  PostEvent("[BACK]");
}

void DeckQuestTop::TellRefusal(int64_t code, const std::string& text) {
  if (SvErr(code) != SvErr::ArenaTargetMatchingTimeout) return CommonWarningCallbackWithMaintenanceToHome(code, text);
  // Released for the same reason as after a battle, so that the "[BACK]" below passes without a
  // question.
  opponent_.GiveBack(); // they have left by themselves
  PageManager::instance()->OpenSystemMessage(Words("arena_battle_check", 20), {this, [this] { PostEvent("[BACK]"); }});
}

// Their own dialogs start battles of the cup.
bool DeckQuestTop::StartLimitedPvp(PageEvent&) {
  // True ends the event here when the deck fails its check. False lets it go on and open the
  // dialog, whose "[PLAY]" comes back to OnReturn.
  return !CheckDeck();
}

// Who fights whom, while the server plays it.
engine::Task<> DeckQuestTop::ShowLimitedPvpStart() {
  const engine::Hold busy = HoldBusy();
  LimitedPvp().startCover = co_await ArenaBattleStartCutin::Show(*this, true);
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = "ReloadTopCacheInfo";
  PageManager::instance()->mainContext->Change("LimitedPvpOpponent", ev.obj());
}

// Competitions and recapture battles

void DeckQuestTop::StartCompetition() {
  CompetitionManager& competitions = *CompetitionManager::instance();
  // The deck comes first, so the schedule isn't looked at for a deck that can't fight.
  if (!CheckDeck() || !competitions.CheckSchedule()) return;
  competitions.StartBattle(DeckManager::instance()->selectDeckID(), BattleAfterRequest(),
                           {this, &DeckQuestTop::TellCompetitionRefusal});
}

void DeckQuestTop::TellCompetitionRefusal(int64_t code, const std::string& text) {
  CommonWarningCallback(code, text, {this, [code] {
                                       // Once the schedule has ended this page has nothing left to
                                       // start, so the list follows the warning. Other refusals
                                       // leave the player here.
                                       if (SvErr(code) == SvErr::EventScheduleEndWarn)
                                         CompetitionManager::ChangeToList();
                                     }});
}

void DeckQuestTop::StartRecapture() {
  RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
  if (CheckDeck() && recapture.IsFinishAvailable()) {
    recapture.SendStartEventRecaptureBattle(BattleAfterRequest(), {this, &DeckQuestTop::TellRefusal});
  }
}

// Until the request has ended nothing else is begun.
engine::Callback<void()> DeckQuestTop::BattleAfterRequest() {
  // Both captures are made when this method is called, thus before the request is sent, and cover
  // the whole wait. answered() has to run before StartBattle, because a battle waits until the
  // page isn't busy.
  return {this, [this, answered = BusyUntilCalled(), stays = GameManager::KeepFromHome()] {
            answered();
            StartBattle();
          }};
}
