#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace engine {

// Patterns of numbers and dates may hold text of their own: 'quoted', "quoted", or one character after a \.
// When such a text starts at `position`, appends it, moves behind it and answers true.
inline bool TakeLiteral(std::string_view pattern, size_t& position, std::string& text) {
  char start = pattern[position];
  if (start == '\\' && position + 1 < pattern.size()) {
    text += pattern[position + 1];
    position += 2;
    return true;
  }
  if (start != '\'' && start != '"') return false;
  size_t end = std::min(pattern.find(start, position + 1), pattern.size());
  text += pattern.substr(position + 1, end - position - 1);
  position = std::min(end + 1, pattern.size());
  return true;
}

} // namespace engine
