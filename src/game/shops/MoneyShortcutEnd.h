#pragma once

#include "ui/navigation/PageEvent.h"

// What the page that has opened a MoneyShortcut hears when it is back.
struct MoneyShortcutEnd {
  bool isSold = false;

  static MoneyShortcutEnd Of(const PageEvent& ev) { return {ev.GetInt(0) != 0}; }
  void Write(PageEvent& ev) const { ev.ints.SetArray({int32_t(isSold)}); }
};
