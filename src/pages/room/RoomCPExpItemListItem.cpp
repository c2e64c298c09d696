/*
 * Shows a gift with the number of it to be used, and buttons that count faster the longer they are
 * held. The row keeps no count itself: it reads everything from the page by index, so SetUp has to
 * come first, and until then UpdateItem and ShowNumbers do nothing. Typed text goes back to the
 * page with the row's index.
 */
#include "pages/room/RoomCPExpItemListItem.h"

#include <algorithm>

#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "pages/room/RoomGiftCPLevelUp.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(RoomCPExpItemListItem, cmp_Icon, txt_Name, txt_HaveNum, txt_AddExp, txt_UseNum, cmp_UseNumInput,
                 btn_Plus, btn_Minus, btn_Max, btn_Reset, go_PlusDisable, go_MinusDisable, go_MaxDisable,
                 go_ResetDisable)

// The buttons

void RoomCPExpItemButton::SetPace(const std::string& eventName, const Pace& pace) {
  repeatEventName = eventName;
  pace_ = pace;
  invokeTime = pace.invokeTime;
  repeatRate = pace.first;
}

void RoomCPExpItemButton::AddRepeat() {
  wasHeld_ = true;
  // With first 0.3, faster 0.1, steps 3 and shortest 0.15, the third call brings the pause to 0.2
  // and the sixth to 0.15, where it stays.
  if (++repeats_ < pace_.steps) return;
  repeats_ = 0;
  // Where the first steps are faster than any should be, it stays with them.
  if (repeatRate > pace_.shortest) repeatRate = std::max(repeatRate - pace_.faster, pace_.shortest);
}

void RoomCPExpItemButton::OnPointerDown(engine::PointerEventData& pointer) {
  wasHeld_ = false;
  RepeatableButton::OnPointerDown(pointer);
}

void RoomCPExpItemButton::OnPointerClick(engine::PointerEventData& pointer) {
  if (!wasHeld_) RepeatableButton::OnPointerClick(pointer);
}

// The pace starts over, but wasHeld_ is left alone: only the next press clears it, so a click that
// comes after the release still knows of the hold.
void RoomCPExpItemButton::Release(engine::PointerEventData* pointer) {
  repeats_ = 0;
  repeatRate = pace_.first;
  RepeatableButton::Release(pointer);
}

// The row

void RoomCPExpItemListItem::SetUp(RoomGiftCPLevelUp& page, const RoomCPExpItemButton::Pace& pace) {
  page_ = &page;
  btn_Plus->SetPace("RepeatUseItem", pace);
  btn_Minus->SetPace("RepeatUseMinus", pace);
  // nowIndex is read when the editing ends, not here, so a row that has since moved to another
  // gift reports the right one.
  typed_ = cmp_UseNumInput->onEndEdit.Connect(
      {this, [this](const std::string& text) { page_->InputUseNum(nowIndex, text); }});
}

void RoomCPExpItemListItem::UpdateItem(int index, int, int) {
  const GiftItemUseInfo* gift = page_ ? page_->FindGift(index) : nullptr;
  const auto item = gift ? ItemContainer::Find(gift->itemId) : nullptr;
  if (!item) return;
  SetText(txt_Name, item->name);
  SetText(txt_AddExp, Words("room_gift", 1, gift->exp));
  for (ButtonEx* button : {static_cast<ButtonEx*>(btn_Plus.Get()), static_cast<ButtonEx*>(btn_Minus.Get()),
                           btn_Max.Get(), btn_Reset.Get()}) {
    if (button) button->clickEventID = index;
  }
  for (const auto& button : {btn_Plus, btn_Minus}) button->repeatEventID = index;
  ShowNumbers();
}

void RoomCPExpItemListItem::ShowNumbers() {
  const GiftItemUseInfo* gift = page_ ? page_->FindGift(nowIndex) : nullptr;
  if (!gift) return;
  const std::string num = std::to_string(gift->useItemNum);
  cmp_Icon->ShowItemIcon(gift->itemId, RewardType::Item, 0, gift->haveItemNum, nullptr);
  SetNumber(txt_HaveNum, gift->haveItemNum);
  SetText(txt_UseNum, num);
  // A redraw during typing must not replace what the player has entered so far.
  if (!cmp_UseNumInput->IsEditing()) cmp_UseNumInput->SetText(num);
  // With 5 of 5 in use only minus and reset work. At the highest level plus and max are shut even
  // if gifts are left, while taking back stays possible.
  const bool canTake = gift->useItemNum > 0, canAdd = gift->useItemNum < gift->haveItemNum && !page_->isMaxCP();
  SetUsable(btn_Minus, go_MinusDisable, canTake);
  SetUsable(btn_Reset, go_ResetDisable, canTake);
  SetUsable(btn_Plus, go_PlusDisable, canAdd);
  SetUsable(btn_Max, go_MaxDisable, canAdd);
}
