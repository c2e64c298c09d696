#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"

// The player's items. Start-up adds it to the main object.
class ItemManager : public ComponentSingleton<ItemManager> {
 public:
  // How many the player has. Pieces that break the limit of a card are told apart by the card, which is the param.
  static int64_t GetHaveNum(int32_t itemid, int32_t param);

  // The one item that breaks limits, of which each card has its own pieces.
  static int32_t GetLimitBreakItemID();

  // The next look at where an item comes from asks the server again.
  void ResetItemLookupSchedule() {}

  COMPONENT(ItemManager, ComponentSingleton<ItemManager>)
};
