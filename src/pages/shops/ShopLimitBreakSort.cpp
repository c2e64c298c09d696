#include "pages/shops/ShopLimitBreakSort.h"

#include "game/shops/ShopManager.h"

LimitBreakChoice ShopLimitBreakSort::Stored() const {
  return ShopManager::instance()->limitBreakChoice();
}

void ShopLimitBreakSort::Store(const LimitBreakChoice& choice) {
  ShopManager::instance()->limitBreakChoice() = choice;
}

int32_t ShopLimitBreakSort::CountOf(const LimitBreakChoice& choice) const {
  return ShopManager::instance()->CountLimitBreak(choice);
}
