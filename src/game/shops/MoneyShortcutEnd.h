#pragma once

#include "records/enums/Shops.h"

// What the page that has opened a MoneyShortcut hears when it is back.
struct MoneyShortcutEnd {
  MoneyShortcutTarget target{};
  bool isSold = false;
};
