/*
 * Labels a tab with its stored sort and picks icon 0 for an upward direction, 1 otherwise.
 */
#include "pages/items/ItemInventorySortFilterTab.h"

#include "game/items/ItemManager.h"

void ItemInventorySortFilterTab::UpdateSortItemlabel(ItemListType listType) {
  const ItemManager& items = *ItemManager::instance();
  const auto show = [&](ItemSort sort, ItemSortDir direction) {
    txt_SortLabel->SetText(ItemSortChoices::Of(listType).LabelOf(sort));
    SetSortIcon(direction == ItemSortDir::Up ? 0 : 1);
  };
  // Pieces and status items have orders of their own; the last line serves whatever is left.
  if (listType == ItemListType::LimitBreak) return show(items.limitBreakItemSort, items.limitBreakItemSortDir);
  if (listType == ItemListType::StatusUp) return show(items.statusUpItemSort, items.statusUpItemSortDir);
  show(items.itemSort, items.itemSortDir);
}
