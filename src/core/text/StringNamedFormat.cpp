/*
 * Copies a text piece by piece and swaps each named place for the answer of a converter. Without
 * any converter the text stays untouched, doubled braces included.
 */
#include "core/text/StringNamedFormat.h"

#include <utility>

namespace StringNamedFormat {

namespace {

std::string Replace(std::string_view place, IConverter* own) {
  const size_t colon = place.find(':');
  const std::string_view name = place.substr(0, colon);
  const std::string_view option = colon == std::string_view::npos ? "" : place.substr(colon + 1);
  // The caller's converter goes first, so it can override names that the shared one knows too.
  for (IConverter* asked : {own, converter}) {
    if (!asked) continue;
    if (auto text = asked->FormatNameToString(name, option)) return *std::move(text);
  }
  return std::string(name);
}

} // namespace

std::string& NamedFormat(std::string& sb, IConverter* own) {
  if (!own && !converter) return sb;
  std::string result;
  std::string_view rest = sb;
  for (size_t open; (open = rest.find('{')) != std::string_view::npos;) {
    const bool isDoubled = rest.substr(open + 1).starts_with('{');
    const size_t close = isDoubled ? open + 1 : rest.find('}', open);
    // A brace that is never closed ends the search, and the rest is copied as it stands.
    if (close == std::string_view::npos) break;
    result += rest.substr(0, open);
    result += isDoubled ? "{" : Replace(rest.substr(open + 1, close - open - 1), own);
    rest.remove_prefix(close + 1);
  }
  result += rest;
  // The remaining view points into sb, so sb may be replaced only after the last piece is copied.
  return sb = std::move(result);
}

} // namespace StringNamedFormat
