/*
 * Basic text helpers that work byte by byte. Bytes beyond ASCII keep their value when the case
 * changes, so UTF-8 text stays whole. Trim and Split return views into the caller's text, which
 * must live as long as they are used.
 */
#include "engine/text/Strings.h"

#include <algorithm>

namespace engine {

std::string ToLower(std::string_view text) {
  std::string result(text);
  for (char& c : result) c = ToLower(c);
  return result;
}

std::string ToUpper(std::string_view text) {
  std::string result(text);
  for (char& c : result) c = ToUpper(c);
  return result;
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, [](char p, char q) { return ToLower(p) == ToLower(q); });
}

std::string_view Trim(std::string_view text) {
  while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
  while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
  return text;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (true) {
    size_t end = text.find(separator);
    // "a,,b" gives three parts and "a," two, the last one empty; with npos the part is the whole
    // rest.
    parts.push_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

} // namespace engine
