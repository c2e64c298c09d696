#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"

// For what a manager can't do yet, `content` as players call it: the log tells it, and the caller hears a warning with
// words for the player, never of a success.
void NotYet(const std::string& content, const engine::Callback<void(int64_t code, const std::string& text)>& warning);
