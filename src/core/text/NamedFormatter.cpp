/*
 * Strips the bracketed labels from format places and copies everything else as it is.
 */
#include "core/text/NamedFormatter.h"

#include <algorithm>

namespace NamedFormatter {

std::string WithoutLabels(std::string_view format) {
  std::string result;
  while (!format.empty()) {
    const size_t open = std::min(format.find('{'), format.size());
    const bool isDoubled = format.substr(open).starts_with("{{");
    const size_t end = isDoubled ? open + 2 : std::min(format.find('}', open), format.size());
    const std::string_view place = format.substr(open, end - open);
    result += format.substr(0, open);
    // Only a bracket behind a colon starts a label. The closing brace isn't part of the place and
    // is copied with the text that follows.
    result += place.substr(0, place.find('[', place.find(':')));
    format.remove_prefix(end);
  }
  return result;
}

} // namespace NamedFormatter
