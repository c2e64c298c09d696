#pragma once

#include <string>
#include <string_view>

namespace engine {

// Every such part by the other text; what that brings in is left alone.
inline std::string Replace(std::string text, std::string_view part, std::string_view with) {
  for (size_t at = 0; !part.empty() && (at = text.find(part, at)) != std::string::npos; at += with.size()) {
    text.replace(at, part.size(), with);
  }
  return text;
}

// Every match of a regular expression by the other text. An expression that doesn't compile or takes too long changes
// nothing.
std::string ReplaceMatches(std::string_view text, std::string_view expression, std::string_view with);

} // namespace engine
