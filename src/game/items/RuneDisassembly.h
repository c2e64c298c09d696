#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/items/RuneInventoryManager.h"
#include "records/data/Common.h"

// All of which rarities the player wants to take apart.
struct RuneDisassemblyGroups {
  uint32_t rarities = 0; // a bit for each, N first
};

// Runes that are taken apart, and what comes back for them: the dialog about it shows that and hands it to the page of
// the runes, which asks the server.
struct RuneDisassembly {
  std::vector<int64_t> uniqids;
  std::vector<cache::RewardSimple> rewards; // items, and money for those that the player can't hold
  bool isOverflow = false;                  // there are such

  // Null when the tables don't know what a rune was worth.
  static std::shared_ptr<RuneDisassembly> Of(const RuneInventoryManager::List& runes);
};
