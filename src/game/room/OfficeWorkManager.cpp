/*
 * Holds the orders on offer and the parties of cards for the slots, and sends the requests that
 * change them. The slots themselves are read afresh from the player data, while two lists of
 * parties live here: one for cards at work or agreed on, one for those still being chosen. Replies
 * update this state around the caller's callback, and refusals pass through CheckSendError, which
 * notes maintenance. Changes in the player data reach OnDiffUserOfficeWorkReceive, which sizes
 * both lists; before the first one, setting a card does nothing.
 */
#include "game/room/OfficeWorkManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/time/SvTime.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/OfficeWork.h"
#include "records/player/Items.h"
#include "ui/navigation/PageManager.h"

void OfficeWorkManager::OnCreated() {
  ComponentSingleton::OnCreated();
  PlayerDataHooks::Enter<OfficeWorkManager>(this);
}

// Slots

OfficeWorkManager::Slots OfficeWorkManager::officeWorkWorkerSlots() {
  // Returns a copy, and an empty list while there is no office data, so callers need no check of
  // their own.
  const auto office = DiffResultDataManagerGen::Current().user_office_work();
  return office ? office->worker_slots : Slots();
}

// The result points into the slots passed in, so they must outlive it: keep the list in a variable
// rather than passing a temporary. A negative slot becomes a huge size_t and gives null like one
// past the end.
const proto::OfficeWorkWorkerInfo* OfficeWorkManager::WorkOf(const Slots& slots, int32_t slot) {
  const bool isWorking = size_t(slot) < slots.size() && !slots[size_t(slot)].worker_info.empty();
  return isWorking ? &slots[size_t(slot)].worker_info[0] : nullptr;
}

int64_t OfficeWorkManager::EndOf(const proto::OfficeWorkWorkerInfo& work) {
  // Widened before multiplying, so long work can't overflow 32 bits. 480 minutes add 28800 seconds
  // to the start.
  return int64_t{work.worker.start_time} + int64_t{work.worker.order_base.work_minute} * 60;
}

bool OfficeWorkManager::IsFinished(const proto::OfficeWorkWorkerSlotInfo& slot) {
  return !slot.worker_info.empty() && !SvTime::AvailableReal(EndOf(slot.worker_info[0]));
}

bool OfficeWorkManager::IsShut(const proto::OfficeWorkWorkerSlotInfo& slot) {
  // A negative time means that the slot has no end. For the lock, it is enough that is_lock holds
  // an entry, whatever its value.
  const bool hasEnd = !slot.expired_time.empty() && slot.expired_time[0] >= 0;
  return !slot.is_lock.empty() || (hasEnd && !SvTime::AvailableReal(slot.expired_time[0]));
}

// Takes the smallest remaining time, with 0 standing for none found yet: 90 and 40 seconds give
// 40. Slots whose work is already over are skipped, so finished work that still waits to be
// collected doesn't count as running.
int64_t RoomDispatchManager::GetOfficeWorkRemainTime() {
  int64_t first = 0;
  for (const auto& slot : OfficeWorkManager::officeWorkWorkerSlots()) {
    engine::TimeSpan remain{};
    if (slot.worker_info.empty()) continue;
    if (!SvTime::RemainReal(OfficeWorkManager::EndOf(slot.worker_info[0]), remain)) continue;
    const auto seconds = int64_t(remain.TotalSeconds());
    if (first == 0 || seconds < first) first = seconds;
  }
  return first;
}

void OfficeWorkManager::OnDiffUserOfficeWorkReceive(const proto::DiffUserOfficeWork& diff) {
  if (diff.modify.empty()) return;
  // Just the last change counts, as it carries the whole list of slots.
  const Slots& slots = diff.modify.back().worker_slots;
  orderParties_.resize(slots.size());
  editParties_.resize(slots.size());
  for (size_t slot = 0; slot < slots.size(); slot++) {
    const auto* work = WorkOf(slots, int32_t(slot));
    // A slot without work keeps its order party, since that may be agreed on but not yet sent.
    // This is why StopOfficeWork and FinishOfficeWork clear theirs themselves.
    if (!work) continue;
    // Cleared first, because the server may name fewer cards than stood there before, and the old
    // ones would stay at the end.
    Clear(orderParties_, int32_t(slot));
    int32_t position = 0;
    for (const auto& card : work->worker.assist_cards) {
      SetCard(orderParties_, int32_t(slot), position++, card.assist_card_uniqid);
    }
  }
}

engine::Hold OfficeWorkManager::HoldEditParty() {
  // A count rather than a flag: with two holds at once, releasing one leaves isEditPary true until
  // the other goes too.
  partyEditors_++;
  return engine::Hold([office = instance()] {
    if (office) office->partyEditors_--;
  });
}

// The default index of -1 becomes a huge size_t and so gives null. The pointer leads into
// officeWorkOrders and must not be kept across a request that replaces the list.
const proto::OfficeWorkOrderInfo* OfficeWorkManager::SelectedOrder() const {
  return size_t(selectOrderIndex) < officeWorkOrders.size() ? &officeWorkOrders[size_t(selectOrderIndex)] : nullptr;
}

// Requests

template <class Request, class Reply>
void OfficeWorkManager::Send(const Request& request, const Success<Reply>& onSuccess, const Refused& cbWarning) {
  SocialsvProtoGen::Send(request, onSuccess, Checked(cbWarning));
}

Refused OfficeWorkManager::Checked(const Refused& cbWarning) {
  return {this, [this, cbWarning](int64_t code, const std::string& text) { CheckSendError(code, text, cbWarning); }};
}

void OfficeWorkManager::CheckSendError(int64_t errorCode, const std::string& str, const Refused& cb_warning) {
  // Set before the caller's callback runs, so that the callback can already use
  // DrawMaintenanceMessage.
  if (static_cast<SvErr>(static_cast<int32_t>(errorCode)) == SvErr::MaintenanceContentWarn) isMaintenance = true;
  cb_warning(errorCode, str);
}

void OfficeWorkManager::GetOffiseWorkOrderList(const Success<proto::GetOfficeWorkOrderListReceiveData>& cb,
                                               const Refused& cb_warning) {
  using Reply = proto::GetOfficeWorkOrderListReceiveData;
  // Forgets an earlier refusal; if maintenance still goes on, the answer to this request sets it
  // again.
  isMaintenance = false;
  Send(proto::GetOfficeWorkOrderListSendData(),
       Success<Reply>(this,
                      [this, cb](std::shared_ptr<Reply> reply) {
                        // Stored before cb is called, so that cb finds the new orders in the
                        // manager too.
                        officeWorkOrders = reply->office_work_orders;
                        officeWorkOrderResetInfo = reply->order_reset_info;
                        cb(reply);
                      }),
       cb_warning);
}

// Nobody waits for marks: what the server still has is sent again with the next list.
void OfficeWorkManager::RemoveOfficeWorkOrderNew(const std::vector<int64_t>& removeOfficeWorkOrderids) {
  SocialsvProtoGen::SendQuietly(proto::RemoveOfficeWorkOrderNewSendData{removeOfficeWorkOrderids});
}

void OfficeWorkManager::ResetOfficeWorkOrder(const Success<proto::ResetOfficeWorkOrderReceiveData>& onComplete,
                                             const Refused& cbWarning) {
  using Reply = proto::ResetOfficeWorkOrderReceiveData;
  // Sends the price that the server last told, or 0 where it named none.
  const auto& price = officeWorkOrderResetInfo.need_money;
  const auto take = [this, onComplete](std::shared_ptr<Reply> reply) {
    officeWorkOrders = reply->office_work_orders;
    officeWorkOrderResetInfo = reply->order_reset_info;
    onComplete(reply);
    // Set after onComplete, so it is true once the reply is dealt with, whatever onComplete did to
    // it.
    isUpdateOrderList = true;
  };
  Send(proto::ResetOfficeWorkOrderSendData{price.empty() ? 0 : price[0]}, Success<Reply>(this, take), cbWarning);
}

void OfficeWorkManager::StartOfficeWork(int32_t slot, int64_t officeWorkOrderID,
                                        const std::vector<int64_t>& assistCardUniqIDList,
                                        const Success<proto::StartOfficeWorkReceiveData>& onComplete,
                                        const Refused& cbWarning) {
  using Reply = proto::StartOfficeWorkReceiveData;
  const auto take = [this, slot, onComplete](std::shared_ptr<Reply> reply) {
    // What was being chosen is done with. The order party isn't touched here: it is filled from
    // the player data once the slot has work.
    ClearEditParty(slot);
    onComplete(reply);
  };
  Send(proto::StartOfficeWorkSendData{slot + 1, officeWorkOrderID, assistCardUniqIDList}, Success<Reply>(this, take),
       cbWarning);
}

void OfficeWorkManager::StopOfficeWork(int32_t slot, const Success<proto::StopOfficeWorkReceiveData>& onComplete,
                                       const Refused& cbWarning) {
  using Reply = proto::StopOfficeWorkReceiveData;
  const auto take = [this, slot, onComplete](std::shared_ptr<Reply> reply) {
    // Needed because the change in the player data passes over slots without work, and the cards
    // would go on counting as taken in IsInOtherParty.
    ClearOrderParty(slot);
    onComplete(reply);
  };
  Send(proto::StopOfficeWorkSendData{slot + 1}, Success<Reply>(this, take), cbWarning);
}

void OfficeWorkManager::FinishOfficeWork(const std::vector<int32_t>& slots,
                                         const Success<proto::FinishOfficeWorkReceiveData>& onComplete,
                                         const Refused& cbWarning) {
  using Reply = proto::FinishOfficeWorkReceiveData;
  proto::FinishOfficeWorkSendData request{slots};
  // Raises the numbers in the request's copy alone. Slots 0 and 2 go out as 1 and 3, while the
  // reply clears parties 0 and 2.
  for (int32_t& number : request.office_work_worker_slot_no) number++;
  const auto take = [this, slots, onComplete](std::shared_ptr<Reply> reply) {
    for (const int32_t slot : slots) ClearOrderParty(slot);
    onComplete(reply);
  };
  Send(request, Success<Reply>(this, take), cbWarning);
}

void OfficeWorkManager::GetSystemLog(int32_t slot,
                                     const Success<proto::GetOfficeWorkProgressLogReceiveData>& onComplete,
                                     const Refused& cbWarning) {
  // Sent quietly, yet a refusal still goes through Checked, so maintenance is noticed here as
  // well.
  SocialsvProtoGen::SendQuietly(proto::GetOfficeWorkProgressLogSendData{slot + 1}, onComplete, Checked(cbWarning));
}

void OfficeWorkManager::DrawMaintenanceMessage() const {
  if (isMaintenance) PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
}

// Parties

OfficeWorkManager::Party OfficeWorkManager::PartyOf(const Parties& parties, int32_t slot) {
  return size_t(slot) < parties.size() ? parties[size_t(slot)] : Party{};
}

void OfficeWorkManager::SetCard(Parties& parties, int32_t slot, int32_t position, int64_t card) {
  // Slots and positions out of range, negative ones included, are ignored without a word.
  // OnDiffUserOfficeWorkReceive relies on this if the server names more cards than a party holds.
  if (size_t(slot) < parties.size() && size_t(position) < std::tuple_size_v<Party>) {
    parties[size_t(slot)][size_t(position)] = card;
  }
}

void OfficeWorkManager::Clear(Parties& parties, int32_t slot) {
  if (size_t(slot) < parties.size()) parties[size_t(slot)] = {};
}

void OfficeWorkManager::SetOrderPartyAssistCard(int32_t partySlot, int32_t cardIndex, int64_t cardUniqidID) {
  SetCard(orderParties_, partySlot, cardIndex, cardUniqidID);
}
void OfficeWorkManager::SetEditPartyAssistCard(int32_t partySlot, int32_t cardIndex, int64_t cardUniqidID) {
  SetCard(editParties_, partySlot, cardIndex, cardUniqidID);
}
void OfficeWorkManager::ClearOrderParty(int32_t partySlot) {
  Clear(orderParties_, partySlot);
}
void OfficeWorkManager::ClearEditParty(int32_t partySlot) {
  Clear(editParties_, partySlot);
}
// Whoever was only agreed on is free for other slots again.
void OfficeWorkManager::ClearAllEditParty() {
  std::ranges::fill(editParties_, Party{});
  const Slots slots = officeWorkWorkerSlots();
  for (int32_t slot = 0; slot < int32_t(orderParties_.size()); slot++) {
    // Parties at work must stay, or their cards would look free to IsInOtherParty. If slot 0 works
    // and slot 1 was only agreed on, slot 1 alone is emptied.
    if (!WorkOf(slots, slot)) ClearOrderParty(slot);
  }
}

bool OfficeWorkManager::IsSetEditPartyCard(int32_t partySlot, int64_t checkCardUniqidID) const {
  // Asked for card 0, it tells whether the party has an empty place; for an unknown slot that is
  // true as well.
  return std::ranges::count(editParty(partySlot), checkCardUniqidID) > 0;
}

bool OfficeWorkManager::IsInOtherParty(int32_t partySlot, int64_t cardUniqidID) const {
  for (size_t slot = 0; slot < orderParties_.size(); slot++) {
    // Looks through the order parties alone: a card that is merely being chosen for another slot
    // doesn't count. One agreed on does, even before its work starts.
    if (slot != size_t(partySlot) && std::ranges::count(orderParties_[slot], cardUniqidID) > 0) return true;
  }
  return false;
}
