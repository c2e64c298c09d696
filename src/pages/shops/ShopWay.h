#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "data/tables/ShopTables.h"

class Page;
class PageEvent;

// The way from a shop to where its money is earned: the event of the page that leads there.
struct ShopWay {
  std::string event;
  int32_t id = 0;
  std::string shut; // why nobody can go there now; empty when it is open

  static std::optional<ShopWay> Of(const ShopRow& shop);
  static std::string NameOf(const ShopRow& shop);
  // Makes the page's event the one that leads there. True where something comes first: then it is consumed.
  bool Go(Page& page, PageEvent& ev) const;
};
