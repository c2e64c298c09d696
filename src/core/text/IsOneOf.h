#pragma once

#include <string_view>

// For branches on names, which C++ can't switch on.
bool IsOneOf(std::string_view name, auto... names) {
  return ((name == names) || ...);
}
