/*
 * Ties the shared sort and filter page to the settings that the item manager keeps for the
 * inventory.
 */
#include "pages/items/ItemInventoryLimitBreakSort.h"

#include "data/tables/TextTables.h"
#include "game/items/ItemManager.h"

LimitBreakChoice ItemInventoryLimitBreakSort::Stored() const {
  const ItemManager& items = *ItemManager::instance();
  // Filled by position, so the order has to match the fields of LimitBreakChoice.
  return {items.limitBreakItemSort, items.limitBreakItemSortDir, items.limitBreakFilterFlags,
          items.limitBreakFilterName};
}

void ItemInventoryLimitBreakSort::Store(const LimitBreakChoice& choice) {
  ItemManager& items = *ItemManager::instance();
  items.limitBreakItemSort = choice.sort;
  items.limitBreakItemSortDir = choice.dir;
  items.limitBreakFilterFlags = choice.flags;
  items.limitBreakFilterName = choice.name;
  // Comes after all four fields are set, so that they are saved together.
  items.SaveFilterSortInfo();
}

std::string ItemInventoryLimitBreakSort::FoundBy(const LimitBreakChoice& choice) const {
  // The filter works on a local list; trying out a choice changes neither the stored settings nor
  // the inventory.
  std::vector<LimitBreakItemData> found = ItemManager::FindLimitBreakItems();
  ItemUtility::FilterLimitBreakItem(found, choice.flags, choice.name);
  return Words("rune_filter_result_count", 1, found.size());
}
