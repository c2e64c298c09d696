#pragma once

#include <string_view>

namespace engine {

// The name of a class as its source has it, for messages. The class may be only declared.
template <class T>
constexpr std::string_view TypeName() {
  constexpr std::string_view function = __PRETTY_FUNCTION__, before = "[T = "; // ... TypeName() [T = Page]
  constexpr size_t start = function.find(before) + before.size();
  return function.substr(start, function.size() - start - 1);
}

} // namespace engine
