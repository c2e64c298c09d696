#pragma once

#include "cards/lists/CardSortFilterTab.h"
#include "shared/items/ItemSortChoices.h"

// Shows how a tab of the inventory is sorted.
class ItemInventorySortFilterTab : public CardSortFilterTab {
 public:
  void UpdateSortItemlabel(ItemListType listType);

  COMPONENT(ItemInventorySortFilterTab, CardSortFilterTab)
};
