#include "game/shops/ShopManager.h"

#include "game/home/UserManager.h"

int32_t ShopManager::limitedShopUpdateCount() {
  constexpr int32_t updateCost = 200;
  if (!UserManager::isValid()) return 0;
  return UserManager::instance()->GetLimitedPoint(LimitedPointType::LimitedShopUpdate, 0) / updateCost;
}
