#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/ShopTables.h"

// The shops for the game's own moneys. Start-up adds it to the main object.
class ShopManager : public ComponentSingleton<ShopManager> {
 public:
  ShopType selectShop{}; // the one that the player has opened

  // To which the shop belongs that the player has selected; -1 when it belongs to none.
  int32_t GetSelectShopEventId() const { return -1; }

  // How often the player may have the goods of the limited shop changed.
  static int32_t limitedShopUpdateCount();

  static bool IsOpenShop(int32_t shop_id);
  // The purchase that opens the shop of an event; empty when there is none.
  static std::string GetTargetPurchaseItemName(int32_t event_top_id);

  COMPONENT(ShopManager, ComponentSingleton<ShopManager>)
};
