/*
 * Shows one item in a list row and delays its icon loads. Show queues a changed reward, and
 * LoadNext, called there and on each frame, works the queue off and reveals the row once nothing
 * is waiting or loading.
 */
#include "pages/items/ItemListItem.h"

#include "settings/OutGameSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(ItemListItem, cmp_ItemIcon, go_Item, go_Param)

void ItemListItem::Show(const cache::RewardSimple& reward, bool isSelected) {
  const bool isSame = reward.id == reward_.id && reward.param1 == reward_.param1 && reward.num == reward_.num;
  reward_ = reward;
  isSelected_ = isSelected;
  // The same reward needs no reload, only a new frame and touch index.
  if (isSame) return ShowMarks();
  Hide(go_Item);
  Hide(go_Param);
  waiting_.push_back(reward);
  LoadNext();
}

void ItemListItem::LoadNext() {
  const bool isOneByOne = OutGameSettings::Current().itemListIconLoadFuncType == 0;
  while (!waiting_.empty() && (!isOneByOne || !loading_)) {
    Load(waiting_.front());
    // Removed only after Load, which reads the entry by reference.
    waiting_.pop_front();
  }
  if (!waiting_.empty() || loading_) return;
  ::Show(go_Item);
  ::Show(go_Param);
}

void ItemListItem::Load(const cache::RewardSimple& reward) {
  // The callback does nothing itself; it carries the token from loading_, which LoadNext tests.
  cmp_ItemIcon->SetRewardIcon(reward, {this, [loading = loading_.Begin()] {}});
  ShowMarks();
}

void ItemListItem::ShowMarks() {
  const Icon& icon = cmp_ItemIcon->icon();
  IconDetails::SetTouch(icon, "SelectItem", nowIndex);
  if (!icon.selectFrame) return;
  icon.selectFrame->SetEnable(true);
  icon.selectFrame->SetVisble(isSelected_);
}
