/*
 * Looks the tag up by name, then its skill by the row's id; a failed lookup leaves defaults.
 */
#include "cards/info/SkillTagData.h"

SkillTagData::SkillTagData(const std::string& tagName) : name(tagName) {
  if (name.empty()) return;
  tagData = CardSkilltagContainer::Find(name);
  if (!tagData) return;
  kana = tagData->kana;
  if (tagData->skilltagType != SkilltagType::OfficeWork) skillData = SkillContainer::Find(tagData->skillid);
}
