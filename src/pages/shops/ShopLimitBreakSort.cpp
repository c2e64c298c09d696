/*
 * Keeps the chosen order and filters of limit break pieces in the ShopManager, where the shop page
 * reads them too, and words how many wares a choice finds.
 */
#include "pages/shops/ShopLimitBreakSort.h"

#include "data/tables/TextTables.h"
#include "game/shops/ShopManager.h"

LimitBreakChoice ShopLimitBreakSort::Stored() const {
  return ShopManager::instance()->limitBreakChoice();
}

void ShopLimitBreakSort::Store(const LimitBreakChoice& choice) {
  ShopManager::instance()->limitBreakChoice() = choice;
}

std::string ShopLimitBreakSort::FoundBy(const LimitBreakChoice& choice) const {
  return Words("shop_limited_filter_result_count", 1, ShopManager::instance()->CountLimitBreak(choice));
}
