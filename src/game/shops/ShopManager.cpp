#include "game/shops/ShopManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerDataHooks.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "game/home/UserManager.h"
#include "records/ConstGen.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr std::string_view showPointNoticeKey = "ShowLimitedShopUpdatePointNotice"; // one is due
constexpr std::string_view hidePointNoticeKey = "HIDE_LIMITED_SHOP_UPDATE_POINT";

} // namespace

void ShopManager::OnCreated() {
  PlayerDataHooks::Enter<ShopManager>(this);
  ComponentSingleton::OnCreated();
}

// The limited shop

int32_t ShopManager::limitedShopUpdatePoint() {
  return UserManager::isValid() ? UserManager::instance()->GetLimitedPoint(LimitedPointType::LimitedShopUpdate, 0) : 0;
}

int32_t ShopManager::limitedShopUpdateCount() {
  return limitedShopUpdatePoint() / ConstGen::LimitedShopUpdateNeedPoint;
}

int32_t ShopManager::limitedShopUpdateRemain() {
  constexpr int32_t most = ConstGen::LimitedShopUpdatePointMax / ConstGen::LimitedShopUpdateNeedPoint;
  const auto& shops = ShopContainer::instance()->items;
  const auto shop = std::ranges::find(shops, ShopType::Limited, &ShopRow::shopType);
  const auto* player = DiffResultDataManagerGen::Current();
  const auto today = player && shop != shops.end() ? player->user_shop_normal_lineups().Find(shop->key) : nullptr;
  return most - (today ? today->update_count : 0) - limitedShopUpdateCount();
}

// When points have come back meanwhile, the old ones were spent.
void ShopManager::OnUpdateUserLimitedPointInfoList(const Point& old, const Point& point) {
  if (old->type != LimitedPointType::LimitedShopUpdate) return;
  const int32_t before =
      old->point_next_time < point->point_next_time ? 0 : old->point / ConstGen::LimitedShopUpdateNeedPoint;
  if (point->point / ConstGen::LimitedShopUpdateNeedPoint > before) PlayerPrefsWrapper::SetInt(showPointNoticeKey, 1);
}

void ShopManager::ShowPointNotice(const engine::Callback<void(bool isFollowed)>& cb) {
  const bool isDue = PlayerPrefsWrapper::GetInt(showPointNoticeKey) != 0 && !isHideLimitedShopUpdatePointPopup();
  PlayerPrefsWrapper::SetInt(showPointNoticeKey, 0);
  if (!isDue) return cb(false);
  PageManager::instance()->OpenSystemPage("SystemLimitedShopUpdatePointNotice",
                                          {instance().Get(), [cb](PageEvent& answer) { cb(answer.isOkOrYes()); }});
}

bool ShopManager::isHideLimitedShopUpdatePointPopup() {
  return PlayerPrefsWrapper::GetInt(hidePointNoticeKey) == 1;
}

void ShopManager::HidePointNotice() {
  PlayerPrefsWrapper::SetInt(hidePointNoticeKey, 1);
}

// Shops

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
