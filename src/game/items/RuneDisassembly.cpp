/*
 * Works out what a set of runes gives back when taken apart. The items of all runes are summed
 * first, then each sum is split into what fits in the inventory and a rest that is paid in money.
 * One rune without known costs makes the whole result null.
 */
#include "game/items/RuneDisassembly.h"

#include <algorithm>
#include <limits>

#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/ItemTables.h"
#include "data/tables/RuneCosts.h"
#include "game/items/ItemManager.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "ui/navigation/PageEvent.h"

std::shared_ptr<RuneDisassembly> RuneDisassembly::Of(const RuneInventoryManager::List& runes) {
  const auto* constants = ServerConstants();
  if (!constants) return nullptr;
  const auto disassembly = std::make_shared<RuneDisassembly>();
  RuneCosts::Items items;
  for (const auto& rune : runes) {
    const RuneCosts costs{ItemRuneRankCostContainer::instance(), *constants};
    const auto returned = costs.OfDisassembly(*rune->runeItem, rune->userRune->lv);
    if (!returned) return nullptr;
    for (const auto& [itemid, num] : *returned) items[itemid] += num;
    disassembly->uniqids.push_back(rune->uniqid());
  }

  int64_t money = 0;
  for (const auto& [itemid, num] : items) {
    // If 100 is the most, the player holds 95 and 8 come back, then 5 are kept and 3 are paid at
    // the item's price. Holding more than the limit counts as no room.
    const int64_t room = std::max(constants->inventory_item_max - ItemManager::GetHaveNum(itemid, 0), 0);
    const int64_t kept = std::min(num, room);
    const auto item = ItemContainer::Find(itemid);
    if (kept > 0) disassembly->rewards.push_back({.type = RewardType::Item, .id = itemid, .num = int32_t(kept)});
    if (item) money += (num - kept) * item->price;
  }
  constexpr int64_t told = std::numeric_limits<int32_t>::max(); // the server is told the sum in 32 bits
  // Also capped by what the player's money can still grow; at that limit nothing is paid and
  // isOverflow stays false.
  money = std::min({money, constants->money_max - UserAccount::instance()->money(), told});
  disassembly->isOverflow = money > 0;
  if (money > 0) disassembly->rewards.push_back({.type = RewardType::Money, .num = int32_t(money)});
  return disassembly;
}
