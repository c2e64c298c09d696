/*
 * Shows dispatch work in panels: what each slot is doing, the kind and time of the work, and the
 * deck of cards to send. The caller sets a state, and the panel turns it into texts, visible parts
 * and the event names of its buttons, so that one button can serve several steps. Nothing here
 * starts or ends a dispatch. In the deck, Initialize has to run before cards are set or a place is
 * selected, since it sizes the flags that the range checks use.
 */
#include "pages/room/RoomDispatchPanels.h"

#include <algorithm>

#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "engine/text/DateTime.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsChara.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(RoomDispatchOrder, go_OrderInfo, txt_OrderTitleName, go_Icons, go_Timer, txt_Timer, go_Complete,
                 go_Info, txt_Info, go_Lock, btn_Order, txt_LockMessage, cmp_UnLockInfo, twn_UnlockTween, go_Badge)
COMPONENT_FIELDS(RoomDispatchOrderRecieve, cmp_Orders, startMultiDispatchDesable, multiReceiveRewardDesable,
                 btn_multiReceiveReward, go_Badge)
COMPONENT_FIELDS(RoomDispatchSetting, swt_DispatchTypes, swt_TimeTypes, numHours)
COMPONENT_FIELDS(RoomDispatchDeck, cmp_AssistCardIcons, btn_Close, go_btn_DispatchDesable, btn_Dispatch, txt_Dispatch,
                 txt_Cancel, btn_Open)
DESCRIPTION_OF(RoomDispatchDeck::AssistCardIcon, charaIcon, selectFrame, button)

namespace {

// Of the group "room_dispatch"; those of the kinds of work come first.
enum class DispatchText { Waiting = 4, AtWork, StoryLock, PassLock, Choose, Start, Leave, Agree, Back };

std::string TextOf(DispatchText text) {
  return Words("room_dispatch", text);
}
std::string NameOf(OfficeWorkType work) {
  // The kind with value 1 reads word 0, and value 4 would read word 3, the last before Waiting.
  return Words("room_dispatch", int32_t(work) - 1);
}

} // namespace

void RoomDispatchBase::Open() {
  isOpen_ = true;
  Object().SetActive(true);
}

void RoomDispatchBase::Close() {
  isOpen_ = false;
  Object().SetActive(false);
}

// A slot

void RoomDispatchOrder::SelectIcon(OfficeWorkType type) {
  const auto show = [this](OfficeWorkType icon, bool isShown) {
    if (size_t(icon) < go_Icons.size()) Show(go_Icons[size_t(icon)], isShown);
  };
  // Only the icon named by iconType_ gets hidden below, so that field must change together with
  // what is visible.
  if (type == iconType_) return;
  show(iconType_, false);
  show(type, true);
  iconType_ = type;
}

// Gives the slot the look that its unlocked states share, with lock, timer, completion mark and
// badge hidden. Callers show their own parts after this call; before it, they would be hidden
// again. Thanks to this reset no state has to know which one came before.
void RoomDispatchOrder::ShowState(const std::string& title, OfficeWorkType icon, std::string_view event) {
  Show(go_OrderInfo);
  Show(go_Info);
  Hide(go_Lock);
  Hide(go_Timer);
  Hide(go_Complete);
  Hide(go_Badge);
  SetText(txt_OrderTitleName, title);
  SelectIcon(icon);
  btn_Order->clickEventName = event;
}

void RoomDispatchOrder::WaitOrder(OfficeWorkType, bool isInfo) {
  ShowState(TextOf(DispatchText::Choose), OfficeWorkType::None, "OpenSetting");
  // ShowState has just shown this part, so the caller's wish must be applied after it.
  Show(go_Info, isInfo);
  SetText(txt_Info, TextOf(DispatchText::Waiting));
  Show(go_Badge);
}

void RoomDispatchOrder::Dispatch(OfficeWorkType type) {
  ShowState(NameOf(type), type, "StopDispatch");
  SetText(txt_Info, TextOf(DispatchText::AtWork));
  Show(go_Timer);
}

void RoomDispatchOrder::Complete(OfficeWorkType type) {
  ShowState(NameOf(type), type, "DispatchResulEffect");
  Show(go_Complete);
  Show(go_Badge);
}

void RoomDispatchOrder::Lock(int32_t slotIndex) {
  Hide(go_OrderInfo);
  Hide(go_Badge);
  Show(go_Lock);
  // Slots other than 1 and 2 keep the message they already have.
  if (slotIndex == 1) SetText(txt_LockMessage, TextOf(DispatchText::StoryLock));
  if (slotIndex == 2) SetText(txt_LockMessage, TextOf(DispatchText::PassLock));
}

void RoomDispatchOrder::UpdateTimer(const engine::TimeSpan& time) {
  constexpr int32_t day = 24;
  // 26 hours, 5 minutes and 9 seconds read 02:05:09, as the whole hours wrap at 24.
  SetText(txt_Timer,
          engine::Format("{0:D2}:{1:D2}:{2:D2}", int32_t(time.TotalHours()) % day, time.Minutes(), time.Seconds()));
}

void RoomDispatchOrder::DoUnlockEffect(const engine::Callback<void()>& callback) {
  twn_UnlockTween->SetEnabled(true);
  Show(go_OrderInfo);
  Hide(go_Info);
  twn_UnlockTween->ResetTweens();
  // The callback is captured by copy, because the reference may be gone when the tweens end. It
  // runs last, when the lock is hidden and the button can be pressed.
  twn_UnlockTween->PlayTweens({this, [this, callback] {
                                 twn_UnlockTween->ResetTweens();
                                 twn_UnlockTween->SetEnabled(false);
                                 Hide(go_Lock);
                                 btn_Order->SetInteractable(true);
                                 callback();
                               }});
}

// All slots

RoomDispatchOrder* RoomDispatchOrderRecieve::Slot(int32_t index) const {
  // A negative index becomes a huge size_t and so gives null too, which SetOrderType relies on.
  return size_t(index) < cmp_Orders.size() ? cmp_Orders[size_t(index)].Get() : nullptr;
}

void RoomDispatchOrderRecieve::SetOrderType(int32_t slot, OrderType order, OfficeWorkType work, bool isInfo) {
  RoomDispatchOrder* one = Slot(slot);
  if (!one) return;
  switch (order) {
    case OrderType::WaitOrder:
      return one->WaitOrder(OfficeWorkType::None, isInfo);
    case OrderType::Dispatch:
      return one->Dispatch(work);
    case OrderType::Lock:
      return one->Lock(slot);
    case OrderType::Complete:
      return one->Complete(work);
  }
}

void RoomDispatchOrderRecieve::SetStartMultiDispatchDesable(bool isDisabled) {
  Show(startMultiDispatchDesable, isDisabled);
}

void RoomDispatchOrderRecieve::SetMultiReceiveRewardDesable(bool isDisabled) {
  SetUsable(btn_multiReceiveReward, multiReceiveRewardDesable, !isDisabled);
  Show(go_Badge, !isDisabled);
}

// For what, and how long

void RoomDispatchSetting::Choose(const std::vector<engine::Ref<Switcher>>& switchers, int32_t before, int32_t now) {
  const auto set = [&](int32_t index, bool isOn) {
    Switcher* one = size_t(index) < switchers.size() ? switchers[size_t(index)].Get() : nullptr;
    if (!one) return;
    one->SetOn(isOn);
    if (one->button) one->button->SetInteractable(!isOn);
  };
  set(before, false);
  set(now, true);
}

void RoomDispatchSetting::Initialize() {
  for (const auto* switchers : {&swt_DispatchTypes, &swt_TimeTypes}) {
    // Choose changes two entries at most, so each one is first switched off here, with -1 for
    // nothing to turn on. Otherwise an entry left on by the scene could stay on beside the chosen
    // one.
    for (size_t i = 0; i < switchers->size(); i++) Choose(*switchers, int32_t(i), -1);
  }
  SelectExpeditionType(SettingDispatchType::Search);
  SelectTimeType(0);
}

void RoomDispatchSetting::SelectExpeditionType(SettingDispatchType type) {
  // The exchange stores the new type and hands over the old one, whose switch is turned off. The
  // enum's value is the index, so the switches must stand in its order: Security 0, Search 1, Slay
  // 2.
  Choose(swt_DispatchTypes, int32_t(std::exchange(type_, type)), int32_t(type));
}

void RoomDispatchSetting::SelectTimeType(int32_t index) {
  Choose(swt_TimeTypes, std::exchange(time_, index), index);
}

void RoomDispatchSetting::Open(OfficeWorkType work, int32_t hours) {
  using enum SettingDispatchType;
  SelectExpeditionType(work == OfficeWorkType::Security ? Security : work == OfficeWorkType::Slay ? Slay : Search);
  constexpr size_t allTimes = 3;
  if (numHours.size() >= allTimes) {
    const auto time = std::ranges::find(numHours, hours);
    // If numHours is {1, 4, 8}, 4 hours select index 1, while 5 hours are not found and select 0.
    // With fewer than three entries the time stays as it was.
    SelectTimeType(time == numHours.end() ? 0 : int32_t(time - numHours.begin()));
  }
  Open();
}

int32_t RoomDispatchSetting::GetIndexForHour(int32_t index) const {
  // Takes the index and answers the hours, so with {1, 4, 8} index 2 gives 8; an index out of
  // range gives 0.
  return size_t(index) < numHours.size() ? numHours[size_t(index)] : 0;
}

// Who goes

int32_t RoomDispatchDeck::setCardSlotCount() const {
  return int32_t(std::ranges::count(isSetCards_, true));
}

void RoomDispatchDeck::Initialize(const std::vector<Card>& cards) {
  isSetCards_.assign(cmp_AssistCardIcons.size(), false);
  if (cards.size() > isSetCards_.size()) return;
  for (size_t i = 0; i < isSetCards_.size(); i++) {
    // Goes through all places, with null for those past the last card, so that cards shown earlier
    // are replaced.
    ShowCard(i, i < cards.size() ? cards[i] : nullptr);
    Hide(cmp_AssistCardIcons[i].selectFrame);
  }
  CheckDispatch();
}

void RoomDispatchDeck::ShowCard(size_t slot, const Card& card) {
  // Set before the test for an icon, so the count of cards is right even where a place has no
  // icon.
  isSetCards_[slot] = card != nullptr;
  const auto& icon = cmp_AssistCardIcons[slot].charaIcon;
  if (!icon) return;
  icon->LoadImage(card ? card->cardId() : 0, RewardType::AssistCard, card ? card->status()->limitBreak() : 0, {});
  if (icon->icon().chara) icon->icon().chara->SetVisbleOfficeWorkSkillTypeIcon(false);
}

void RoomDispatchDeck::CheckDispatch() {
  // While cards are being chosen the button means agreement, which is allowed with an empty deck;
  // only sending needs at least one card.
  if (state_ != DispatchState::AssistCardList) SetUsable(btn_Dispatch, go_btn_DispatchDesable, setCardSlotCount() > 0);
}

void RoomDispatchDeck::SetState(DispatchState state) {
  state_ = state;
  const bool isChoice = state == DispatchState::AssistCardList;
  // Any other state is only remembered, and buttons and texts stay as they are.
  if (!isChoice && state != DispatchState::OrderInfo) return;
  btn_Close->clickEventName = isChoice ? "CloseAssistCardList" : "CloseSetting";
  SetText(txt_Dispatch, TextOf(isChoice ? DispatchText::Agree : DispatchText::Start));
  SetText(txt_Cancel, TextOf(isChoice ? DispatchText::Back : DispatchText::Leave));
  btn_Dispatch->clickEventName = isChoice ? "CompleteDeckSlot" : "StartDispatch";
  // Undoes a disabling from the other state. CheckDispatch then disables the button again if this
  // is OrderInfo and no card is set.
  SetUsable(btn_Dispatch, go_btn_DispatchDesable, true);
  CheckDispatch();
  for (const AssistCardIcon& icon : cmp_AssistCardIcons) {
    if (icon.button) icon.button->clickEventName = isChoice ? "SelectDeckSlot" : "OpenAssistCardList";
  }
}

// Hides the panel only in OrderInfo. From the choice of cards it takes away the frame and lets the
// next press close the setting; state_, the texts and the other events change only through
// SetState. In other states it does nothing.
void RoomDispatchDeck::Close() {
  if (state_ == DispatchState::OrderInfo) return RoomDispatchBase::Close();
  if (state_ != DispatchState::AssistCardList) return;
  btn_Close->clickEventName = "CloseSetting";
  SetSelectFrame(-1);
}

void RoomDispatchDeck::SetSelectFrame(int32_t slot) {
  // Any index out of range becomes -1, which matches no place, so all frames are hidden and
  // SetCard does nothing.
  selectSlotIndex_ = size_t(slot) < isSetCards_.size() ? slot : -1;
  for (size_t i = 0; i < cmp_AssistCardIcons.size(); i++) {
    Show(cmp_AssistCardIcons[i].selectFrame, int32_t(i) == selectSlotIndex_);
  }
}

// Fills or, with null, empties the selected place, then looks for the next empty one, wrapping
// round. With 4 places, 2 selected and 3 taken, it tries 3, then 0, and answers 0 if that is
// empty. The selection itself doesn't move; the caller can pass the answer to SetSelectFrame,
// where -1 clears the frame.
int32_t RoomDispatchDeck::SetCard(const Card& card) {
  if (selectSlotIndex_ < 0) return -1;
  ShowCard(size_t(selectSlotIndex_), card);
  CheckDispatch();
  if (!card) return -1;
  const auto count = int32_t(isSetCards_.size());
  for (int32_t step = 1; step < count; step++) {
    const int32_t slot = (selectSlotIndex_ + step) % count;
    if (!isSetCards_[size_t(slot)]) return slot;
  }
  return -1;
}

void RoomDispatchDeck::SetCards(const std::vector<Card>& cards) {
  // The size test in the condition makes it all or nothing: more cards than places show none.
  // Places past the last card keep what they have, unlike in Initialize.
  for (size_t i = 0; i < cards.size() && cards.size() <= isSetCards_.size(); i++) ShowCard(i, cards[i]);
  CheckDispatch();
}
