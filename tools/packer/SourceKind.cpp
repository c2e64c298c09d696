/*
 * Gathers the rules that SourceKind objects add when constructed, and finds the one for a file.
 */
#include "SourceKind.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<SourceKind::Rule>& Rules() {
  static std::vector<SourceKind::Rule> rules;
  return rules;
}

} // namespace

SourceKind::SourceKind(const Rule& rule) {
  Rules().push_back(rule);
}

const SourceKind::Rule* SourceKind::Find(std::string_view fileName, std::string_view folder) {
  const Rule* best = nullptr;
  for (const Rule& rule : Rules()) {
    if (rule.folder != folder || !fileName.ends_with(rule.ending)) continue;
    // An empty ending fits every name but loses to any longer one; between equal lengths the rule
    // added first stays.
    if (!best || rule.ending.size() > best->ending.size()) best = &rule;
  }
  return best;
}

bool SourceKind::HasFolder(std::string_view folder) {
  return !folder.empty() && std::ranges::count(Rules(), folder, &Rule::folder) > 0;
}
