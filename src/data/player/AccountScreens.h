#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "engine/base/Replaceable.h"

// What the account shows to the player. This class answers at once, for tests and tools without pages; the page system
// puts one in its place.
class AccountScreens : public engine::Replaceable<AccountScreens> {
 public:
  using Closed = engine::Callback<void()>;

  virtual ~AccountScreens() = default;

  virtual void OpenSystemMessage(const std::string& /*message*/, const Closed& onClosed) { onClosed(); }
  virtual void OpenSystemLevelUp(const Closed& onClosed) { onClosed(); }
};
