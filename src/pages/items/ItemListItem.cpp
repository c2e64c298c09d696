#include "pages/items/ItemListItem.h"

#include "pages/items/ItemInventoryTop.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/SmallIconParts.h"

COMPONENT_FIELDS(ItemListItem, cmp_ItemIcon)

void ItemListItem::UpdateItem(int index, int x, int y) {
  BaseUpdate(index, x, y);
  const ItemData* entry = page ? page->EntryAt(index) : nullptr;
  if (!entry) return;
  const cache::RewardSimple reward = page->RewardOf(*entry);
  const Icon& icon = cmp_ItemIcon->icon();
  cmp_ItemIcon->SetRewardIcon(reward, {});
  if (icon.item) icon.item->ShowMaterialLevel(reward);
  IconDetails::SetTouch(icon, "SelectItem", index);
  if (!icon.selectFrame) return;
  icon.selectFrame->SetEnable(true);
  icon.selectFrame->SetVisble(index == page->selectIndex());
}
