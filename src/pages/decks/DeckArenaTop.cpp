/*
 * Lets the player edit a deck of three teams, choose one of them for a guild battle, or send the
 * deck into an arena battle. SetupDeck settles the deck and the first team, and OnInitialize
 * offers either the fight or the done button. The fight goes from StartArenaAttack through a
 * confirmation page to OnReturn, which starts StartArena. When a guild battle team is shown that
 * isn't the chosen one, OnQueryFinal holds the way out in held_ until SaveChosenTeam has its
 * answer.
 */
#include "pages/decks/DeckArenaTop.h"

#include "battle/net/MatchingManager.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckBuildStart.h"
#include "game/decks/DeckSave.h"
#include "game/decks/DeckUtility.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "pages/decks/ArenaBattleStartCutin.h"
#include "pages/decks/Decks.h"
#include "records/SvErr.h"
#include "records/player/Cards.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(DeckArenaTop, swt_TeamTabs, btn_Done, btn_Fight)

namespace {

// In battles of guilds one team fights at a time.
bool IsOneChosen() {
  return Decks().deckType() == DeckType::EventGuildBattleRaid;
}

// Team 0 stands in when there is no deck or no choice has been stored yet.
int32_t ChosenTeam() {
  const auto deck = DeckUtility::GetDeckInfo();
  return deck && !deck->select_deck_idx.empty() ? deck->select_deck_idx[0] : 0;
}

} // namespace

void DeckArenaTop::SetupDeck(PageEvent& ev) {
  const auto [battle, type] = ev.Take<DeckBuildStart>();
  StoryManager::instance()->ChooseBattle(battle);
  Decks().InitDeck(DeckUtility::IsTrinityDeck(type) ? type : DeckType::ArenaTrinityAttack);
  // IsOneChosen reads the deck type, so InitDeck has to come first.
  Decks().SetEditDeckIndex(IsOneChosen() ? ChosenTeam() : 0);
  Decks().InitEditDeck(DeckManager::DeckSaveIDType::None, false);
  Decks().editCardIndex = 0;
}

engine::Task<> DeckArenaTop::OnInitialize(PageEvent& ev) {
  workerType = WorkerType::ArenaTrinity; // what it was opened with is gone when the player is back from a card
  co_await DeckTop::OnInitialize(ev);
  if (IsOneChosen()) workerType = WorkerType::EventGuildBattleRaid;
  // Both are needed for a fight: the attacking deck and an opponent. Opened for any other deck, or
  // without an opponent, the page can only be closed with the done button.
  const bool fights =
      Decks().deckType() == DeckType::ArenaTrinityAttack && ArenaManager::instance()->selectOpponentData();
  // The opponent also waits for whoever only looks at a card or a rune and comes back.
  engine::Hold& opponent = Visit<engine::Hold>();
  // A hold that is already there is kept, so a second run within the same visit doesn't take
  // another.
  if (fights && !opponent) opponent = ArenaManager::instance()->KeepOpponent();
  Show(btn_Fight, fights);
  Show(btn_Done, !fights);
  Hide(swt_ListIndicator);
  Hide(go_NameEditIcon); // they are called by their order
}

void DeckArenaTop::OnMemberListValueChanged(bool isInit) {
  DeckTop::OnMemberListValueChanged(isInit);
  swt_TeamTabs->SetActiveSwitcherIndex(Decks().editDeckIndex());
}

bool DeckArenaTop::OnEvent(PageEvent& ev) {
  return ev.name == "StartArenaAttack" ? StartArenaAttack(ev) : DeckTop::OnEvent(ev);
}

// The server fights with the team that was chosen last: whoever leaves has chosen the one that is shown.
engine::Task<> DeckArenaTop::OnQueryFinal(PageEvent& ev) {
  const int32_t shown = Decks().editDeckIndex();
  // With team 0 chosen and team 2 shown the way out is held and 2 is saved. If the server refuses
  // it, refusedTeam_ becomes 2 and the next attempt goes through; without that the player would be
  // held at each attempt.
  if (IsOneChosen() && shown != ChosenTeam() && shown != refusedTeam_) {
    held_.Hold(*this, {this, &DeckArenaTop::SaveChosenTeam});
  }
  return DeckTop::OnQueryFinal(ev);
}

void DeckArenaTop::SaveChosenTeam() {
  // The shown team is marked as edited before sending, though its cards may be unchanged: here the
  // choice itself is what has to be saved.
  Decks().SetEditFlag(Decks().editDeckIndex());
  DeckSave::Send({this, [this] { held_.GoOn(); }}, {this, [this] {
                                                      refusedTeam_ = Decks().editDeckIndex();
                                                      ShowDeck();
                                                    }});
}

// The arena

bool DeckArenaTop::StartArenaAttack(PageEvent&) {
  constexpr int32_t nobodyLeads = 1;
  if (!CheckDeck() || !ArenaManager::instance()->selectOpponentData()) return true;
  if (DeckUtility::IsValidDeckTrinity(*DeckUtility::GetDeckInfo()) == nobodyLeads) {
    ShowBelt("quest_deck_warning", 5);
  } else {
    PageManager::instance()->mainContext->Change("ArenaTrinityBattleStartConfirm");
  }
  // The event counts as handled in each case, so a start that was turned down simply leaves the
  // player here.
  return true;
}

engine::Task<> DeckArenaTop::OnReturn(PageEvent& ev) {
  // The battle runs as a task of its own and isn't awaited, so the base handles the return at
  // once.
  if (ev.page == "ArenaTrinityBattleStartConfirm" && ev.isOkOrYes()) StartTask(StartArena());
  return DeckTop::OnReturn(ev);
}

engine::Task<> DeckArenaTop::StartArena() {
  ArenaManager& arena = *ArenaManager::instance();
  // Both holds live as long as this coroutine: they cover the two requests and the cut-in, and end
  // with each early co_return too.
  const engine::Hold busy = HoldBusy(), stays = GameManager::KeepFromHome();
  const engine::Answer<bool> begun, played;
  arena.StartBattleArena({this, [take = begun.Taker()] { take(true); }}, {this, &DeckArenaTop::TellRefusal});
  if (!co_await begun) co_return;
  // The room is asked for only after the battle has begun, and the cut-in waits for the room in
  // turn.
  MatchingManager::instance()->BackstageActionsvRoom(workerType, {this, [take = played.Taker()] { take(true); }},
                                                     DeckSave::OrTell());
  if (!co_await played) co_return;
  // The cover is handed to the ArenaManager because this page goes away with the next line.
  arena.startCover = co_await ArenaBattleStartCutin::Show(*this, false);
  PostEvent("[BACK]");
}

void DeckArenaTop::TellRefusal(int64_t code, const std::string& text) {
  // Only the matching timeout has a message of its own, which leads back when it is closed.
  if (SvErr(code) != SvErr::ArenaTargetMatchingTimeout) return CommonWarningCallbackWithMaintenanceToHome(code, text);
  PageManager::instance()->OpenSystemMessage(Words("arena_battle_check", 20), {this, [this] { PostEvent("[BACK]"); }});
}
