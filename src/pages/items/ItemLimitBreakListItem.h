#pragma once

#include <memory>

#include "game/items/LimitBreakSale.h"
#include "ui/lists/DynamicListItemBase.h"

class Icon;

// Pieces of one card that are about to be exchanged.
class ItemLimitBreakListItem : public DynamicListItemBase {
 public:
  std::shared_ptr<const LimitBreakSale::Request> sale;
  engine::Ref<Icon> cmp_ItemIcon;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(ItemLimitBreakListItem, DynamicListItemBase)
};
