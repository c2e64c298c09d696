#pragma once

#include "ui/lists/DynamicListItemBase.h"

class ItemIcon;
class ItemInventoryTop;

// An item on the shelf of the inventory.
class ItemListItem : public DynamicListItemBase {
 public:
  engine::Ref<ItemInventoryTop> page;
  engine::Ref<ItemIcon> cmp_ItemIcon;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(ItemListItem, DynamicListItemBase)
};
