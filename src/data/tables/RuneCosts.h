#pragma once

#include <cstdint>
#include <map>
#include <optional>

#include "data/tables/RuneTables.h"

namespace proto {
struct ServerConstInfo;
}

// The items that runes cost and give back, by their ids. Client and servers reckon alike.
struct RuneCosts {
  using Items = std::map<int32_t, int64_t>;

  const ItemRuneRankCostContainer* ranks;
  const proto::ServerConstInfo& constants;

  // From the first level up to the last one; nothing where a level can't be reached.
  std::optional<Items> OfLevels(const ItemRuneRow& rune, int32_t first, int32_t last) const;
  // A part of what its levels have cost, and something for its rarity.
  std::optional<Items> OfDisassembly(const ItemRuneRow& rune, int32_t lv) const;
  static int32_t RefineItems(const proto::ServerConstInfo& constants, Rarity rarity);
};
