// Sends cards to work, and calls them back.
#include <algorithm>

#include "cards/CardManager.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "game/room/DispatchOrder.h"
#include "game/session/GameManager.h"
#include "pages/room/RoomOfficeWorkTopInfo.h"
#include "records/methods/OfficeWork.h"
#include "shared/cards/GrowthMessages.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

// The server is only asked when it can still be done.
void RoomOfficeWorkTopInfo::StartOfficeWork() {
  // Each refusal owns two texts in a row, the title and then the message: 1 and 2 for an order
  // that is over, 3 and 4 for a shut slot.
  constexpr int32_t orderIsOver = 1, slotIsShut = 3;
  const int32_t slot = Office().selectSlotIndex;
  const auto slots = OfficeWorkManager::officeWorkWorkerSlots();
  // A negative slot becomes a huge size_t and fails the first test, so the slot is only looked up
  // when it exists.
  if (size_t(slot) >= slots.size() || OfficeWorkManager::IsShut(slots[size_t(slot)])) {
    TellRefusal(slotIsShut, true);
    return;
  }
  if (!SvTime::Available(limitOrderTime_)) return TellRefusal(orderIsOver, false);
  // Free places hold 0 and are not sent: a party of 12, 0, 7 goes out as 12, 7. With nobody left
  // there is no request at all.
  std::vector<int64_t> cards;
  for (const int64_t card : Office().editParty(slot)) {
    if (card > 0) cards.push_back(card);
  }
  if (cards.empty()) return;
  using Reply = proto::StartOfficeWorkReceiveData;
  // The slot is copied, so the voice comes from the party of the slot that was sent, whatever is
  // selected when the reply arrives.
  const auto onStarted = [this, slot](std::shared_ptr<Reply>) {
    waitPlayVoiceTask_.Stop();
    waitPlayVoiceTask_ = StartTask(PlayVoice(Office().orderParty(slot)));
    StartTask(PlayStart(GameManager::KeepFromHome()));
  };
  Office().StartOfficeWork(slot, selectOfficeWorkOrderID_, cards, OfficeWorkManager::Success<Reply>(this, onStarted),
                           OnWarning());
}

// The title, and below it what has come to an end; then the lists show what there is now.
void RoomOfficeWorkTopInfo::TellRefusal(int32_t text, bool isSlotShut) {
  constexpr std::string_view group = "office_work_order_failure_start";
  const auto goOn = [this, isSlotShut] {
    // The orders are fetched again first, and the page moves on only when they are there, so that
    // it doesn't show the stale order or slot again.
    FetchOrders({this, [this, isSlotShut] { isSlotShut ? LeaveSlot() : ToOrderList(true); }});
  };
  PageManager::instance()->OpenSystemMessage(Words(group, text + 1), {this, goOn}, Words(group, text));
}

engine::Task<> RoomOfficeWorkTopInfo::PlayStart(engine::Hold stays) {
  engine::Hold busy = page_->HoldBusy();
  co_await CharacterLevelupMessage::DoPlayEffect(effectNameStart, effectWaitTimeStart);
  // The page is released before it leaves the slot, while the hold on home lasts until badge and
  // missions have been renewed.
  busy.GiveBack();
  LeaveSlot();
  if (Home()) {
    Home()->RestartUpdateOfficeWorkBadgeTask();
    Home()->ShowMissionInfo();
  }
  stays.GiveBack();
}

engine::Task<> RoomOfficeWorkTopInfo::PlayVoice(OfficeWorkManager::Party party) {
  // An earlier voice may finish first. StartOfficeWork stops a wait that is still going on, so two
  // starts in a row don't both speak.
  co_await engine::Until([this] { return !voice_.IsPlayingOrLoadingAny(); });
  DispatchOrderInfo order;
  for (const int64_t id : party) {
    std::shared_ptr<AssistCardInfo> card;
    if (id != 0 && CardManager::instance()->GetCard(id, card)) order.cardInfos.push_back(card);
  }
  // Places that are free or whose card can't be found were left out above; 0 means that nobody is
  // there to speak.
  const int32_t chara = order.PickCharaIdRandom(0);
  if (chara == 0 || !SoundManagerEx::isValid()) co_return;
  SoundManagerEx::instance()->PlayVoiceChara(chara, SoundSettings::Current().charaVoiceId.systemDispatch,
                                             SoundManagerEx::None, voice_.Next());
}

void RoomOfficeWorkTopInfo::CancelOrder(PageEvent& ev) {
  const int32_t slot = ev.id;
  const auto slots = OfficeWorkManager::officeWorkWorkerSlots();
  // The slot may have no work any more when the event comes; then no question is asked.
  const proto::OfficeWorkWorkerInfo* work = OfficeWorkManager::WorkOf(slots, slot);
  if (!work) return;
  using Reply = proto::StopOfficeWorkReceiveData;
  const auto onStopped = [this](std::shared_ptr<Reply>) {
    LeaveSlot();
    DrawCharaDefaluteMessage();
    if (Home()) Home()->RestartUpdateOfficeWorkBadgeTask();
  };
  // The answer comes after this method has ended, so only the slot number is kept for it, not
  // work, which was looked up in the local slots.
  const auto onAnswer = [this, slot, onStopped](bool isYes) {
    if (isYes) Office().StopOfficeWork(slot, OfficeWorkManager::Success<Reply>(this, onStopped), OnWarning());
  };
  constexpr std::string_view group = "office_work_order_cancel";
  PageManager::instance()->OpenSystemYesNo(Words(group, 2, work->order_info.order.name), {this, onAnswer},
                                           Words(group, 1));
}
