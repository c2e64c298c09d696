/*
 * Runs one row of a list of items: AddExp and RemoveExp move the chosen number one step, between 0
 * and the number held, and tell the listener. Set has to come first, as both do nothing without a
 * listener. OnLateFrame calls them again and again while a button is down.
 */
#include "pages/characters/ExpItemListItem.h"

#include "cards/growth/GrowCardConditions.h"
#include "data/tables/ItemTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/Icon.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"
#include "ui/widgets/LongDownableButton.h"

COMPONENT_FIELDS(ExpItemListItem, cmp_ItemIcon, txt_Name, txt_Num, txt_SeletNum, btn_addExp, btn_RemoveExp,
                 img_SelectFlame, img_Disable, longPressTimes)

void ExpItemListItem::Set(int32_t itemId, IListener& listener) {
  const auto item = ItemContainer::Find(itemId);
  if (!item) return;
  listener_ = &listener;
  itemId_ = itemId;
  num_ = HeldItemNum(itemId);
  addExpValue_ = item->value1;
  SetText(txt_Name, item->name);
  SetNumber(txt_Num, num_);
  if (cmp_ItemIcon) {
    cmp_ItemIcon->LoadImage(itemId);
    const auto& touch = cmp_ItemIcon->icon().longDownButton;
    if (touch && touch->button())
      touch->button()->clickEventName = touch->button()->longDownEventName = "OpenItemDetail";
  }
  const bool canAdd = num_ > 0 && listener.IsAddExpItem(*this);
  Show(img_Disable, !canAdd);
  for (const auto& button : {btn_addExp, btn_RemoveExp}) button->SetInteractable(canAdd);
  SetSelectNum(0);
}

void ExpItemListItem::SetButtonIdx(int32_t idx) {
  idx_ = idx;
  for (const auto& button : {btn_addExp, btn_RemoveExp}) button->clickEventID = idx;
}

void ExpItemListItem::SetSelectNum(int32_t num) {
  selectNum_ = num;
  SetNumber(txt_SeletNum, num);
  Show(img_SelectFlame, num > 0);
  Show(btn_RemoveExp, num > 0);
}

bool ExpItemListItem::AddExp() {
  if (!listener_ || selectNum_ >= num_ || !listener_->IsAddExpItem(*this)) return false;
  // Changed before the listener is told, so that it reads the new number from the row.
  SetSelectNum(selectNum_ + 1);
  listener_->OnAddExpItem(*this);
  return true;
}

bool ExpItemListItem::RemoveExp() {
  if (!listener_ || selectNum_ < 1) return false;
  SetSelectNum(selectNum_ - 1);
  listener_->OnRemoveExpItem(*this);
  return true;
}

int32_t ExpItemListItem::RemoveAllItem() {
  // The listener isn't told here; the caller gets the old number instead and can correct its own
  // sum.
  const int32_t before = selectNum_;
  SetSelectNum(0);
  return before;
}

// A short touch is one step; held, more follow until none is possible.
void ExpItemListItem::OnLateFrame() {
  constexpr int32_t slowSteps = 4;
  const auto isHeld = [](const engine::Ref<ButtonEx>& button) { return button && ButtonEx::isDown(*button); };
  const LongPress press = isHeld(btn_addExp)      ? LongPress::Add
                          : isHeld(btn_RemoveExp) ? LongPress::Remove
                                                  : LongPress::None;
  // A new press starts with the timer at 0, so its first step comes in this very frame.
  if (press != longPress_) {
    longPress_ = press;
    longPressCount_ = 0;
    longPressTimer_ = 0;
  }
  // A count below 0 ends the stepping until the button is let go or the other one is pressed. Both
  // times are read below, so a shorter list allows no steps.
  if (press == LongPress::None || longPressCount_ < 0 || longPressTimes.size() < 2) return;
  longPressTimer_ -= engine::Clock::Current().UnscaledFrameTime();
  if (longPressTimer_ > 0) return;
  const bool hasStepped = press == LongPress::Add ? AddExp() : RemoveExp();
  // With the default times the first five steps come at about 0, 0.3, 0.6, 0.9 and 1.2 seconds,
  // and later ones every 0.05, or once a frame if frames are longer.
  longPressTimer_ = longPressTimes[longPressCount_ < slowSteps ? 0 : 1];
  longPressCount_ = hasStepped ? longPressCount_ + 1 : -1;
}
