/*
 * Draws one row, which is a work slot or an order on offer depending on the SetUp that is called.
 * Both store their end times and pass a DrawType to SetOrderType, which decides the visible parts
 * and the event of the button. UpdateLimitTime then compares the stored times with the server's
 * clock and moves the row on to its next state. A slot that has newly opened keeps its lock frame
 * until PlaySlotReleaseEffect has run to its end and OnReleased has noted it. Since SetOrderType
 * reads unlockType_, that has to be set before each call.
 */
#include "pages/room/RoomOfficeWorkOrderListItem.h"

#include "cards/CardManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardId.h"
#include "data/tables/CharaTables.h"
#include "data/tables/OfficeTables.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/MenuBadges.h"
#include "game/room/OfficeWorkManager.h"
#include "pages/room/OfficeWorkSystemLog.h"
#include "pages/room/OfficeWorkSystemLogItems.h"
#include "records/player/ServerConst.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/navigation/Page.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(RoomOfficeWorkOrderListItem, summary, txt_PostEndTime, go_PostEndTime, go_PostEndTimeLabel,
                 txt_PostEndTimeLabel, btn_Order, go_CharaBase, setCharaIcons, txt_Message, go_FinishOrder, go_Base,
                 go_EmptyFrame, go_LockFrame, txt_LockFrame, go_MaintenanceLock, btn_LockButton, twn_UnlockTween,
                 twn_MessageScrollAnim, moveTweenPosX, durationTween, delayTween, go_DispatchedBase, go_Time,
                 go_NewOrder, lst_RewardItemList, go_NoSelectFrame, txt_NoSelectFrame, go_OrderBase, listFixedNum,
                 go_Rare, go_Event)

namespace {

constexpr int32_t passSlotShown = 0; // a bit of what has been shown in the room

} // namespace

// What it shows

void RoomOfficeWorkOrderListItem::SetOrderType(DrawType type) {
  using enum DrawType;
  orderType_ = type;
  const bool isAtWork = type == Dispatched || type == DispatcheEnd;
  Show(go_Base, isAtWork || type == OrderList);
  Show(go_CharaBase, isAtWork || type == OrderList);
  Show(go_DispatchedBase, isAtWork);
  Show(go_OrderBase, type == OrderList);
  Show(go_Time, type == OrderList);
  Show(go_EmptyFrame, type == Empty || type == Lock);
  // An open slot keeps the lock in view while its release is still to be shown, so that the effect
  // has something to open.
  Show(go_LockFrame, type == Lock || unlockType_ != UnlockType::None);
  Show(go_FinishOrder, type == DispatcheEnd);
  Show(go_PostEndTime, type == Dispatched || type == OrderList);
  Show(go_PostEndTimeLabel, type == Dispatched);
  btn_Order->SetInteractable(type != Lock);
  // Only works and orders go through ShowKind, so marks left from an earlier use of the row are
  // taken away here.
  if (!isAtWork && type != OrderList) {
    Hide(go_Rare);
    Hide(go_Event);
  }
  // A locked row also gets SelectOrder, but its btn_Order has just been switched off.
  SetTouch(type == Empty          ? "SelectOrderList"
           : type == Dispatched   ? "SelectDispatchOrder"
           : type == DispatcheEnd ? "FinishOfficeWork"
                                  : "SelectOrder");
}

void RoomOfficeWorkOrderListItem::SetTouch(std::string_view event) {
  btn_Order->clickEventName = event;
  // Both buttons carry the index of the row, while the event name is set for btn_Order alone.
  for (const auto& button : {btn_Order, btn_LockButton}) button->clickEventID = nowIndex;
}

void RoomOfficeWorkOrderListItem::ShowKind(const cache::OfficeWorkOrderBaseCache& order) {
  Show(go_Rare, order.order_type == OfficeWorkOrderType::Rare);
  Show(go_Event, order.order_type == OfficeWorkOrderType::Event);
}

// A slot

RoomOfficeWorkOrderListItem::UnlockType RoomOfficeWorkOrderListItem::GetUnlockEffectType(
    int32_t index, const proto::OfficeWorkWorkerSlotInfo& slot) {
  const auto* numbers = ServerConstants();
  // Anything in is_lock means the slot is still closed, so there is no opening to show.
  if (!numbers || !slot.is_lock.empty()) return UnlockType::None;
  // The server's constants count slots from 1, so the row with index 2 is compared as slot 3.
  const int32_t number = index + 1;
  // Despite its name, a flag that is true means the release has been shown already; OnReleased
  // sets it.
  if (number == numbers->office_work_worker_expansion_slot_no &&
      !PlayerPrefsWrapper::GetIsUserExpansionLock(UserExpansionType::OfficeWorkAdd)) {
    return UnlockType::OfficeWorkAdd;
  }
  const bool isNewByPass = number == numbers->office_work_worker_season_pass_slot_no &&
                           !PlayerPrefsWrapper::GetIsRoomEffectLock(passSlotShown);
  return isNewByPass ? UnlockType::QuorinPass : UnlockType::None;
}

void RoomOfficeWorkOrderListItem::SetUp(int32_t index, const proto::OfficeWorkWorkerSlotInfo& slot) {
  // The row may have been showing another slot, with an effect or a scrolling message under way;
  // both end before new content comes in.
  busy_.GiveBack();
  scrolling_.Stop();
  unlockType_ = GetUnlockEffectType(index, slot);
  Hide(twn_UnlockTween);
  // An empty expired_time means the slot has no end, kept as -1, which UpdateLimitTime passes
  // over.
  expiredTime_ = slot.expired_time.empty() ? -1 : slot.expired_time[0];
  const bool isStory = index == 1;
  SetText(txt_LockFrame, Words("office_work_order_lock", isStory ? 1 : 2));
  Hide(go_NewOrder);
  Hide(go_NoSelectFrame);
  Show(go_MaintenanceLock, MenuBadges::IsShut(ContentType::OfficeWork));
  // Work comes before the lock: a slot that still has somebody at work shows them even if it is
  // shut by now.
  if (!slot.worker_info.empty()) return ShowWork(slot.worker_info[0]);
  SetOrderType(OfficeWorkManager::IsShut(slot) ? DrawType::Lock : DrawType::Empty);
}

void RoomOfficeWorkOrderListItem::ShowWork(const proto::OfficeWorkWorkerInfo& work) {
  const auto& order = work.order_info.order;
  summary.Show(order);
  limitEndTime_ = OfficeWorkManager::EndOf(work);
  SetText(txt_PostEndTimeLabel, Words("office_work_order_time_limit", 1));
  // A work that ended while the player was away is shown as finished at once, without waiting for
  // UpdateLimitTime.
  SetOrderType(SvTime::AvailableReal(limitEndTime_) ? DrawType::Dispatched : DrawType::DispatcheEnd);
  ShowKind(order.order_base);
  const auto& workers = work.worker.assist_cards;
  for (size_t i = 0; i < setCharaIcons.size(); i++) {
    // Icons beyond the number of workers are hidden: with three icons and two workers, the third
    // goes.
    Show(setCharaIcons[i], i < workers.size());
    std::shared_ptr<AssistCardInfo> card;
    const bool isHave = i < workers.size() && CardManager::instance()->GetCard(workers[i].assist_card_uniqid, card);
    if (setCharaIcons[i] && isHave) {
      setCharaIcons[i]->LoadImage(card->cardId(), RewardType::AssistCard, card->status()->limitBreak(), {});
      setCharaIcons[i]->icon().HideStars();
    }
  }
  ShowMessage(work);
}

void RoomOfficeWorkOrderListItem::ShowMessage(const proto::OfficeWorkWorkerInfo& work) {
  const auto event = work.log ? OfficeWorkProgressEventContainer::Find(work.log->progress_eventid)
                              : Found<OfficeWorkProgressEventRow>();
  // The first card in the log is the one who speaks. Without a log, a known event or a known
  // character the message is left empty.
  const int32_t speaker = work.log && !work.log->cardid.empty() ? work.log->cardid[0] : 0;
  const auto chara = CharaContainer::Find(CardId::GetCharaId(speaker));
  SetText(txt_Message,
          event && chara ? Words("office_work_order_slot_log", 1, chara->name, SystemLogText({event, *work.log})) : "");
  // Started last, because ScrollMessage measures the text that has just been set.
  scrolling_ = StartTask(ScrollMessage());
}

// The whole message passes by, again and again.
engine::Task<> RoomOfficeWorkOrderListItem::ScrollMessage() {
  auto* place = txt_Message->Get<engine::RectTransform>();
  auto& tweens = twn_MessageScrollAnim->tweenArray;
  if (!place || tweens.size() < 3) co_return;
  // The place is read only the first time. On a later start the text may stand somewhere along its
  // way, and that would be taken for its beginning.
  if (!std::exchange(isTextPosKnown_, true)) initTextPos_ = place->AnchoredPosition().x;
  const auto toStart = [&] { place->SetAnchoredPosition({initTextPos_, place->AnchoredPosition().y}); };
  toStart();
  // The way grows with the text, counted in UTF-16 units: 20 letters at 15 each make 300, so a
  // text that starts at x 0 moves to -300. The duration stays the same, so longer messages pass
  // faster.
  const float length = moveTweenPosX * float(engine::ToUtf16(txt_Message->GetText()).size());
  tweens[0].from.x = initTextPos_;
  tweens[0].to.x = initTextPos_ - length;
  tweens[0].duration = durationTween;
  tweens[0].delay = delayTween;
  // This has no end of its own; SetUp stops it through scrolling_ when the row gets a new slot.
  for (;;) {
    for (size_t i = 0; i < 3; i++) {
      // After the second tween the text jumps back to its start, and the third one plays there.
      if (i == 2) toStart();
      tweens[i].Play();
      co_await engine::Until([this, i] { return !twn_MessageScrollAnim->tweenArray[i].isPlaying(); });
    }
  }
}

// An order

void RoomOfficeWorkOrderListItem::SetUp(int32_t, const proto::OfficeWorkOrderInfo& info) {
  const auto& order = info.order;
  // Orders have neither a lock nor a closing slot. What a slot may have left in the row is cleared
  // before SetOrderType looks at it.
  unlockType_ = UnlockType::None;
  expiredTime_ = -1;
  summary.Show(order);
  SetOrderType(DrawType::OrderList);
  ShowKind(order.order_base);
  Show(go_NewOrder, !order.is_new.empty());
  OfficeParts::ShowRewards(lst_RewardItemList, info.rewards, listFixedNum);
  limitEndTime_ = order.limit_time;
  const auto isOnIt = [&](const proto::OfficeWorkWorkerSlotInfo& slot) {
    return !slot.worker_info.empty() && slot.worker_info[0].worker.office_work_orderid == order.office_work_orderid;
  };
  const bool isOver = !SvTime::AvailableReal(limitEndTime_);
  // An order that is over isn't also called taken, so text 2 wins over text 1 when both would
  // apply.
  const bool isTaken = !isOver && std::ranges::any_of(OfficeWorkManager::officeWorkWorkerSlots(), isOnIt);
  Show(go_NoSelectFrame, isOver || isTaken);
  Show(go_OrderBase, !isOver && !isTaken); // below the cover nothing can be touched
  SetText(txt_NoSelectFrame, Words("office_work_order_not_select", isTaken ? 1 : 2));
  btn_Order->SetInteractable(!isTaken);
  Show(go_MaintenanceLock, false);
}

// Time

void RoomOfficeWorkOrderListItem::ShowCountdown(const engine::TimeSpan& left) {
  SetText(txt_PostEndTime, OfficeParts::Countdown(left));
}

bool RoomOfficeWorkOrderListItem::UpdateLimitTime() {
  using enum DrawType;
  engine::TimeSpan left{};
  if (orderType_ == DispatcheEnd) return false;
  if (orderType_ == Dispatched || orderType_ == OrderList) {
    if (SvTime::RemainReal(limitEndTime_, left)) {
      ShowCountdown(left);
      return true;
    }
    // A finished work changes the whole row, including the event of its button, which now fetches
    // the result. An order only gets its cover.
    if (orderType_ == Dispatched) {
      SetOrderType(DispatcheEnd);
    } else {
      Hide(go_PostEndTime);
      Show(go_NoSelectFrame);
      Hide(go_OrderBase);
      SetText(txt_NoSelectFrame, "掲載時間切れにより選択不可");
    }
    return false;
  }
  if (expiredTime_ < 0 || SvTime::AvailableReal(expiredTime_)) return true;
  // The slot's time is over. Clearing both values keeps the same end from being handled twice and
  // keeps a release that is still waiting from playing on a slot that has closed.
  expiredTime_ = -1;
  unlockType_ = UnlockType::None;
  SetText(txt_LockFrame, Words("office_work_order_lock", 2));
  SetOrderType(Lock);
  return false;
}

void RoomOfficeWorkOrderListItem::PlaySlotReleaseEffect(Page& page) {
  // The hold also tells that the effect is running, so repeated calls don't start it again.
  if (unlockType_ == UnlockType::None || busy_) return;
  busy_ = page.HoldBusy();
  Show(twn_UnlockTween);
  twn_UnlockTween->PlayTweens({this, &RoomOfficeWorkOrderListItem::OnReleased});
}

void RoomOfficeWorkOrderListItem::OnReleased() {
  busy_.GiveBack();
  Hide(twn_UnlockTween);
  // The flags are written only here, at the end of the effect. One that was broken off before
  // doesn't count as shown and can play again.
  if (unlockType_ == UnlockType::OfficeWorkAdd) {
    PlayerPrefsWrapper::SetIsUserExpansionLock(UserExpansionType::OfficeWorkAdd, true);
  } else if (unlockType_ == UnlockType::QuorinPass) {
    PlayerPrefsWrapper::SetIsRoomEffectLock(passSlotShown, true);
  }
  // Has to come before SetOrderType, which would otherwise show the lock frame again.
  unlockType_ = UnlockType::None;
  SetOrderType(orderType_); // without its lock
}
