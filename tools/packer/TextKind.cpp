/*
 * Collects the list functions of TextKind objects; ListAll runs them on one TextAssets.
 */
#include "TextKind.h"

namespace {

std::vector<TextKind::List>& Lists() {
  static std::vector<TextKind::List> lists;
  return lists;
}

} // namespace

TextKind::TextKind(List list) {
  Lists().push_back(list);
}

void TextKind::ListAll(TextAssets& assets) {
  for (List list : Lists()) list(assets);
}
