/*
 * Adds up what raising a rune costs and what taking it apart gives back. OfDisassembly starts from
 * the sum that OfLevels makes, scales it and adds the refine item. Both return nothing when a step
 * is missing, so callers must test the result.
 */
#include "data/tables/RuneCosts.h"

#include <cmath>

#include "records/player/ServerConst.h"

std::optional<RuneCosts::Items> RuneCosts::OfLevels(const ItemRuneRow& rune, int32_t first, int32_t last) const {
  const auto steps = ranks ? ranks->Get(rune.costName) : nullptr;
  Items cost;
  // A step is filed under the level it starts from: 1 to 4 adds steps 1, 2 and 3. An empty range
  // costs nothing, even without a table.
  for (int32_t lv = first; lv < last; lv++) {
    const auto step = steps ? steps->container.Get(lv) : nullptr;
    if (!step) return std::nullopt;
    for (const auto& [itemid, num] :
         {std::pair{step->itemId0, step->itemNum0}, {step->itemId1, step->itemNum1}, {step->itemId2, step->itemNum2}}) {
      if (itemid > 0) cost[itemid] += num;
    }
  }
  return cost;
}

std::optional<RuneCosts::Items> RuneCosts::OfDisassembly(const ItemRuneRow& rune, int32_t lv) const {
  auto items = OfLevels(rune, 1, lv);
  if (!items) return std::nullopt;
  for (auto& [itemid, num] : *items) {
    // Rounded up for each item: 3 at a rate of 500 give 1500 / 1000 = 1.5, so 2.
    num = int64_t(std::ceil(float(num * constants.rune_disassemble_cost_item_return_rate) / 1000.0f));
  }
  const int32_t refineItems = RefineItems(constants, rune.rarity);
  // The item may already be among the level costs, so it is added, not set.
  if (refineItems > 0) (*items)[constants.rune_refine_cost_item] += refineItems;
  return items;
}

int32_t RuneCosts::RefineItems(const proto::ServerConstInfo& constants, Rarity rarity) {
  switch (rarity) {
    case Rarity::N:
      return constants.rune_disassemble_refine_item_return_n;
    case Rarity::R:
      return constants.rune_disassemble_refine_item_return_r;
    case Rarity::Sr:
      return constants.rune_disassemble_refine_item_return_sr;
    case Rarity::Ssr:
      return constants.rune_disassemble_refine_item_return_ssr;
    case Rarity::Ur:
      return constants.rune_disassemble_refine_item_return_ur;
    default:
      return 0;
  }
}
