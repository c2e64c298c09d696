#pragma once

#include <string>

#include "engine/base/Callback.h"

// A page that can show how a content is unlocked, when a story says so.
struct IUnlockPage {
  virtual void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) = 0;
};
