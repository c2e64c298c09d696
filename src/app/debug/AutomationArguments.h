#pragma once

#include <string>
#include <vector>

#include "engine/base/Value.h"

namespace AutomationArguments {

// Empty when there is none at that position, or no text.
inline std::string Text(const std::vector<engine::Value>& args, size_t position) {
  return position < args.size() ? args[position].Get<std::string>() : std::string();
}

} // namespace AutomationArguments
