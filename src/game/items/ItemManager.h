#pragma once

#include "core/objects/ComponentSingleton.h"

// The player's items. Start-up adds it to the main object.
class ItemManager : public ComponentSingleton<ItemManager> {
 public:
  // The next look at where an item comes from asks the server again.
  void ResetItemLookupSchedule() {}

  COMPONENT(ItemManager, ComponentSingleton<ItemManager>)
};
