/*
 * Copies a text piece by piece and leaves out marks in angle brackets, either all or those that
 * begin with given words.
 */
#include "StoryMarks.h"

#include <algorithm>

std::string WithoutMarks(std::string_view text, std::initializer_list<std::string_view> words) {
  std::string rest;
  while (!text.empty()) {
    const size_t start = std::min(text.find('<'), text.size()), end = text.find('>', start);
    rest += text.substr(0, start);
    text.remove_prefix(start);
    // A < that is never closed is no mark: it stays, with all behind it.
    if (end == text.npos || text.empty()) break;
    const size_t length = end - start + 1;
    const std::string_view inside = text.substr(1);
    const auto isMark = [inside](std::string_view word) { return inside.starts_with(word); };
    if (words.size() > 0 && std::ranges::none_of(words, isMark)) rest += text.substr(0, length);
    text.remove_prefix(length);
  }
  return rest.append(text);
}
