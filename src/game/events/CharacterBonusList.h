#pragma once

#include <cstdint>
#include <memory>

namespace proto {
struct UserDeckInfo;
}

// What a page remembers, on this visit, of the list of bonus cards above it: made anew after a detour it opens the list
// again, as the player left it.
struct CharacterBonusList {
  bool isOpen = false;
  int32_t display = 0;
  std::shared_ptr<proto::UserDeckInfo> deck;
};
