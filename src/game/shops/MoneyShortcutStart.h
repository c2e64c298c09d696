#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Value.h"
#include "records/enums/Shops.h"

class PageEvent;

// What the page "MoneyShortcut" is opened with: what it sells, and what that needs to know.
struct MoneyShortcutStart {
  MoneyShortcutTarget target{};
  std::vector<int32_t> numbers = {}; // of a gacha: the button's place, and how many draws when the player chose that
  engine::Value thing = {};          // the ware, or the orders of work that get help

  // For an event's handler: makes it the one that opens the page, by the name that the route of the page has. Answers
  // false, so that the route runs.
  bool Open(PageEvent& ev, std::string_view name = "ToMoneyShortCut") const;
};
