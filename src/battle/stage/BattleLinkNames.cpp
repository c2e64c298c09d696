/*
 * Makes and takes apart the names that tie battle clips to their tables, from text alone.
 */
#include "battle/stage/BattleLinkNames.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"

std::vector<std::string> BattleLinkNames::Steps(const std::vector<std::string_view>& names) {
  std::vector<std::string> steps;
  for (int step = 0; step <= 10; step++) {
    // The step is the outer loop: two names give 22 texts, both of step 0 first.
    for (const std::string_view name : names) steps.push_back(engine::Format(name, step));
  }
  return steps;
}

std::string BattleLinkNames::OfTable(std::string_view linkName, std::string_view tableName) {
  const size_t sp = tableName.find("sp");
  // Without "sp" in the table's name the skill is empty, and an X simply drops out.
  const std::string_view skill = sp == tableName.npos ? "" : tableName.substr(sp + 2);
  std::string name;
  for (const char letter : linkName) {
    if (letter == 'X') {
      name += skill;
    } else {
      name += letter;
    }
  }
  return name;
}

std::string_view BattleLinkNames::AfterPattern(std::string_view fileName, std::string_view prefix,
                                               std::string_view pattern) {
  // Of the pattern only its length counts; the characters behind the prefix are not compared.
  if (fileName.size() <= pattern.size() || !engine::EqualsIgnoreCase(fileName.substr(0, prefix.size()), prefix)) {
    return {};
  }
  return fileName.substr(pattern.size());
}
