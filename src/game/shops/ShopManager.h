#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/ShopTables.h"
#include "engine/base/Callback.h"

namespace proto {
struct UserLimitedPointInfo;
}

// The shops for the game's own moneys. Start-up adds it to the main object.
class ShopManager : public ComponentSingleton<ShopManager> {
 public:
  ShopType selectShop{}; // the one that the player has opened

  // To which the shop belongs that the player has selected; -1 when it belongs to none.
  int32_t GetSelectShopEventId() const { return -1; }

  // The limited shop changes its goods early for points that come back with time.
  static int32_t limitedShopUpdatePoint();
  static int32_t limitedShopUpdateCount();  // how often they suffice
  static int32_t limitedShopUpdateRemain(); // how often more they can still come to suffice today

  // The notice that they suffice once more. The callback hears whether the player follows it, at once where nothing is
  // to be told.
  static void ShowPointNotice(const engine::Callback<void(bool isFollowed)>& cb);
  static bool isHideLimitedShopUpdatePointPopup();
  static void HidePointNotice(); // for good

  static bool IsOpenShop(int32_t shop_id);
  // The purchase that opens the shop of an event; empty when there is none.
  static std::string GetTargetPurchaseItemName(int32_t event_top_id);

  // Called by PlayerDataHooks.
  using Point = std::shared_ptr<proto::UserLimitedPointInfo>;
  void OnUpdateUserLimitedPointInfoList(const Point& old, const Point& point);

  void OnCreated() override;

  COMPONENT(ShopManager, ComponentSingleton<ShopManager>)
};
