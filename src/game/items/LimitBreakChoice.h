#pragma once

#include <cstdint>
#include <string>

#include "game/items/ItemUtility.h"

// How the player wants to see a list of pieces that break limits.
struct LimitBreakChoice {
  ItemSort sort = ItemSort::LimitBreak_Rarity;
  ItemSortDir dir = ItemSortDir::Down;
  uint32_t flags = 0; // ItemUtility::LimitBreakFilter
  std::string name;   // the characters whose name has it
};
