#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "game/items/ItemUtility.h"

// The tabs of the inventory.
enum class ItemListType : int32_t { Item, StatusUp, LimitBreak };

// How a tab can be sorted, in the order of the buttons, and of the texts, that players choose from.
struct ItemSortChoices {
  std::string_view textGroup;
  std::vector<ItemSort> sorts; // the last one stands for all that aren't offered

  static const ItemSortChoices& Of(ItemListType listType);

  int32_t PlaceOf(ItemSort sort) const;
  ItemSort At(int32_t place) const;
  std::string LabelOf(ItemSort sort) const;
};
