/*
 * Holds the sort orders that each inventory tab offers, and translates between a sort, its place
 * among the buttons and its label.
 */
#include "shared/items/ItemSortChoices.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/text/Replace.h"

// The lists are built on the first call and stay, so the reference can be kept.
const ItemSortChoices& ItemSortChoices::Of(ItemListType listType) {
  using enum ItemSort;
  static const ItemSortChoices item{"item_inventory_sort_item", {Common_ItemType, Common_Possession}};
  static const ItemSortChoices statusUp{"item_inventory_sort_statusup",
                                        {StatusUp_Name, StatusUp_Lv, StatusUp_Element, Common_Possession}};
  static const ItemSortChoices limitBreak{
      "item_inventory_sort_limit_break", {LimitBreak_Chara, LimitBreak_Rarity, LimitBreak_CardType, Common_Possession}};
  return listType == ItemListType::LimitBreak ? limitBreak : listType == ItemListType::StatusUp ? statusUp : item;
}

int32_t ItemSortChoices::PlaceOf(ItemSort sort) const {
  // A sort that isn't offered is found at end() and moved to the last entry: place 3 of four. The
  // list must not be empty.
  return int32_t(std::min(std::ranges::find(sorts, sort), sorts.end() - 1) - sorts.begin());
}

ItemSort ItemSortChoices::At(int32_t place) const {
  return place >= 0 && size_t(place) < sorts.size() ? sorts[place] : sorts.back();
}

// Without the word for "order".
std::string ItemSortChoices::LabelOf(ItemSort sort) const {
  return engine::Replace(Words(textGroup, PlaceOf(sort)), Words("sort_label_replace", 1), "");
}
