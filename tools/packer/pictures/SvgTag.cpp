/*
 * Collects the attributes of a tag by finding each =" and walking back to the blank before its
 * name; a repeated name keeps its last value.
 */
#include "SvgTag.h"

#include "engine/text/Strings.h"

TextValues SvgAttributes(std::string_view tag) {
  TextValues found;
  for (size_t at = tag.find("=\""); at != tag.npos; at = tag.find("=\"", at)) {
    size_t start = at;
    while (start > 0 && !engine::IsBlank(tag[start - 1])) start--;
    const size_t end = std::min(tag.find('"', at + 2), tag.size());
    found[std::string(tag.substr(start, at - start))] = std::string(tag.substr(at + 2, end - at - 2));
    at = end;
  }
  return found;
}
