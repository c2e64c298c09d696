#pragma once

#include <string>

// A player whose record can't be read takes over another account in its place. The record stays as it is until that has
// succeeded: the id of this device for the new account is here, as long as the menu for it is open.
struct AccountTakeover {
  static inline std::string uuid; // empty when none is under way
};
