#pragma once

#include <string>

#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"

// A skill tag with what the tables tell of it.
struct SkillTagData {
  std::string name;
  std::string kana;
  const CardSkilltagRow* tagData = nullptr; // null for an empty place, and for a name that no table knows
  const SkillRow* skillData = nullptr;      // what it does; null for tags of office work

  explicit SkillTagData(const std::string& tagName = {});
};
