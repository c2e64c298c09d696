#pragma once

#include <bit>
#include <cstdint>
#include <string>

#include "game/items/ItemUtility.h"

// How the player wants to see a list of pieces that break limits.
struct LimitBreakChoice {
  ItemSort sort = ItemSort::LimitBreak_Rarity;
  ItemSortDir dir = ItemSortDir::Down;
  uint32_t flags = 0;       // ItemUtility::LimitBreakFilter
  std::string name;         // the characters whose name has it
  bool isFilterTab = false; // where it was chosen last

  int32_t CountFilters() const {
    return std::popcount(flags & (ItemUtility::FilterRarities | ItemUtility::FilterCardTypes)) + !name.empty();
  }
};
