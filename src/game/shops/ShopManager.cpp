#include "game/shops/ShopManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "game/home/UserManager.h"
#include "records/player/Items.h"

int32_t ShopManager::limitedShopUpdateCount() {
  constexpr int32_t updateCost = 200;
  if (!UserManager::isValid()) return 0;
  return UserManager::instance()->GetLimitedPoint(LimitedPointType::LimitedShopUpdate, 0) / updateCost;
}

bool ShopManager::IsOpenShop(int32_t shop_id) {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto shop = player ? player->user_shop().Find(shop_id) : nullptr;
  return shop && shop->state == ShopState::Open;
}

std::string ShopManager::GetTargetPurchaseItemName(int32_t event_top_id) {
  const auto purchases = PurchaseItemContainer::instance();
  const auto effects = PurchaseItemEffectGroupContainer::instance();
  if (!purchases || !effects) return "";
  for (const PurchaseItemRow& purchase : purchases->items) {
    const auto group = effects->Get(purchase.key);
    if (group && std::ranges::any_of(group->container.items, [&](const PurchaseItemEffect& effect) {
          return effect.type == PurchaseItemEffectType::ShopLineup && effect.type_targetid == event_top_id;
        })) {
      return purchase.name;
    }
  }
  return "";
}
