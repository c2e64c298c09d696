#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"

// The shops for the game's own moneys. Start-up adds it to the main object.
class ShopManager : public ComponentSingleton<ShopManager> {
 public:
  // To which the shop belongs that the player has selected; -1 when it belongs to none.
  int32_t GetSelectShopEventId() const { return -1; }

  COMPONENT(ShopManager, ComponentSingleton<ShopManager>)
};
