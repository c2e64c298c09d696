#pragma once

// What the page that has opened a MoneyShortcut hears when it is back.
struct MoneyShortcutEnd {
  bool isSold = false;
};
