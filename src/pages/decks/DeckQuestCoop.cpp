/*
 * Takes a cooperative quest from the deck page to its room page. The button paths run the same
 * deck and power checks and then StartCoop, a coroutine that asks for permission, loads, and sends
 * the start last. Its callbacks either open the room with EnterRoomPage or give the page back to
 * the player. Automatic play joins in through the same "StartMatch" event as the player's own
 * choice, and IsAutoPlayAhead decides at which point AutoManager is started.
 */
#include <algorithm>

#include "battle/net/CoopRooms.h"
#include "battle/state/InGameMediator.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/BattleTables.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckInHand.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/quests/QuestDetail.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "pages/decks/DeckQuestTop.h"
#include "records/SvErr.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

// The way from the deck into the room of a quest that is played together: into a new one, into that of a friend, or
// into any.

namespace {

CoopManager& Coops() {
  return *CoopManager::instance();
}

} // namespace

// False makes OnInitialize send the player home, so the rest of the page can count on a current
// coop and its table entry. An unset tab becomes Matching, which ShowCoopButtons then treats as
// the non-host case.
bool DeckQuestTop::SetupCoop() {
  if (!CoopManager::currentCoopInfo() || !CoopContainer::Find(CoopManager::coopId())) return false;
  if (Coops().selectTab == CoopModeTab::None) Coops().selectTab = CoopModeTab::Matching;
  return true;
}

// One that was broken off would keep the player from every other battle.
void DeckQuestTop::EndCoop() {
  for (const WorkerType type : {WorkerType::Coop, WorkerType::EventFloodCoop}) {
    if (!CoopManager::IsPlaying(type)) continue;
    // Each running type gets its own hold. Success and failure both call it, so a refused request
    // doesn't leave the page busy.
    const engine::Callback<void()> ended = BusyUntilCalled();
    Coops().EndCoop(type, ended, {this, [ended](int64_t, const std::string&) { ended(); }});
  }
}

void DeckQuestTop::ShowCoopButtons() {
  const bool isGuest = CoopManager::chosen().mode == BattleJoinType::Reserve;
  Show(go_BtnGrpMulti, IsCoop() && !isGuest);
  Show(go_BtnGrpGuest, IsCoop() && isGuest);
  const bool isHost = Coops().selectTab == CoopModeTab::Create;
  SetText(txt_BtnGrpMulti, Words("room_matching_mode", isHost ? 2 : 1));
  // The one button serves both roles by changing the event it sends: a host creates the room at
  // once, others pass through the auto play settings first.
  btn_BtnGrpMulti->clickEventName = isHost ? "CreateRoom" : "AutoBattleSettings";
}

void DeckQuestTop::CreateRoom() {
  StoryManager::instance()->coopToPlay().mode = BattleJoinType::Create;
  if (CheckDeck() && HasNeededPower()) StartTask(StartCoop());
}
void DeckQuestTop::FindRoom() {
  StoryManager::instance()->coopToPlay().mode = BattleJoinType::Matching;
  if (CheckDeck() && HasNeededPower()) StartTask(StartCoop());
}
void DeckQuestTop::EnterRoom() {
  // Sets no mode, unlike the two methods above, so the one chosen earlier stays in force.
  if (CheckDeck() && HasNeededPower()) StartTask(StartCoop());
}

// Before it looks for others, the player may have it played again and again.
void DeckQuestTop::SetAutoPlay() {
  // Checked before the dialog opens, so that settings aren't made for a deck that can't start.
  // FindRoom checks again when "StartMatch" arrives, since the state may have changed by then.
  if (!HasNeededPower() || !CheckDeck()) return;
  if (CoopManager::ParseCoopId(CoopManager::coopId()).type == CoopType::EventFloodInfinity) {
    PageManager::instance()->OpenSystemYesNo(Words("deck_build_event_flood_coop", 1), {this, [this](bool isYes) {
                                                                                         if (isYes)
                                                                                           PostEvent("StartMatch");
                                                                                       }});
    return;
  }
  // OnReturn recognises both popups by the ending "AutoBattleSettingPopup"; a popup whose name
  // ends otherwise would not start the match.
  PageManager::instance()->mainContext->Change(workerType == WorkerType::Coop ? "QuestMultAutoBattleSettingPopup"
                                                                              : "EventFloodCoopAutoBattleSettingPopup");
}

bool DeckQuestTop::IsAutoPlayAhead() {
  // Non-zero starts automatic play in StartCoop, before the room is requested, and lets OnFrame go
  // on by itself. Zero starts it in EnterRoomPage, once there is a room.
  return OutGameSettings::Current().fixCoopAutoPlayV120 != 0;
}

// It goes on with the first battle itself.
void DeckQuestTop::GoOnAutomatically() {
  AutoManager& automatic = *AutoManager::instance();
  if (!isQuiet() || IsMoving() || !automatic.isPlay()) return;
  // OnFrame calls this again and again. The step set below makes later frames stop here, so one
  // round counts once and posts one "StartMatch".
  if (automatic.autoData->step != AutoManager::AutoData::Step::NONE) return;
  automatic.autoData->num++;
  automatic.autoData->deckID = GetEditDeckID();
  automatic.autoData->step = AutoManager::AutoData::Step::MACHING_START;
  PostEvent("StartMatch");
}

bool DeckQuestTop::OpenFlood(PageEvent& ev) {
  ev.Give(QuestDetail{.workerType = workerType, .isLook = true});
  return false;
}

bool DeckQuestTop::HasNeededPower() const {
  if (DeckUtility::IsOverNeedPowerForEditDeck()) return true;
  ShowBelt("deck_build_warning", 10);
  return false;
}

engine::Task<> DeckQuestTop::StartCoop() {
  // Shared, because the callbacks outlive this coroutine and must release or renew the same hold.
  const auto busy = std::make_shared<engine::Hold>(HoldBusy());
  const engine::Hold stays = GameManager::KeepFromHome();
  const engine::Answer<bool> agreed;
  CoopRooms::CheckCoop(workerType, {this, agreed.Taker()});
  // Without agreement nothing has been loaded or sent yet, so the method can simply end.
  if (!co_await agreed) co_return;
  const engine::Answer<bool> loaded;
  CoopRooms::LoadStartCoop(workerType, {this, loaded.Closer()});
  co_await loaded;

  if (IsAutoPlayAhead()) AutoManager::instance()->TryPlayByAutoBattleSetting();
  PlaySortieVoice();
  InGameMediator::OnStartNewBattle();
  // Read once, so that the request, the automatic play and the remembered deck agree even if
  // another deck is shown before the answer comes.
  const int16_t deck = GetEditDeckID();
  CoopRooms::Callbacks callbacks;
  callbacks.success = {this, [this, deck, busy, stays](const MatchingManager::Room& room) {
                         // Released before the change of pages, which waits until this page isn't
                         // busy.
                         busy->GiveBack();
                         EnterRoomPage(deck, room);
                       }};
  callbacks.failure = {this, [busy] { busy->GiveBack(); }};
  // Failure has released the hold, so another attempt needs a new one in the same shared place.
  callbacks.retry = {this, [this, busy] { *busy = HoldBusy(); }};
  callbacks.start = {this, [this, busy](int64_t code, const std::string& text) {
                       busy->GiveBack();
                       static constexpr SvErr gone[] = {SvErr::RoomNotFoundWarn, SvErr::RoomClosedWarn};
                       // A room that is gone or closed can't be entered by trying again, so the
                       // warning is followed by a change of page. After other codes the player
                       // stays with the deck.
                       const bool isGone = std::ranges::count(gone, SvErr(code)) > 0;
                       CommonWarningCallback(code, text, {this, [this, isGone] {
                                                            if (isGone) CoopRooms::ChangePageTop(*this);
                                                          }});
                     }};
  CoopRooms::StartCoop(workerType, CoopManager::coopId(), deck, callbacks);
}

void DeckQuestTop::EnterRoomPage(int16_t deck, const MatchingManager::Room& room) {
  if (!IsAutoPlayAhead()) AutoManager::instance()->TryPlayAndExecuteFirst(deck);
  // Remembered per coop id, and for the plain coop type alone; flood battles leave the preference
  // untouched.
  if (workerType == WorkerType::Coop) PlayerPrefsWrapper::SetIsEditCoopDeck(CoopManager::coopId(), deck);
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(room);
  PageManager::instance()->mainContext->Change("QuestMultiRoom", ev.obj());
}
