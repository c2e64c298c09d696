/*
 * Gives a fighter the skills that work unasked: AddSkillTags picks rows of the tag table and hands
 * each to AddPassive, which appends to the fighter.
 */
#include "Passives.h"

#include "data/tables/SkillTables.h"

namespace servers {

void AddPassive(const Tables& tables, Fighter& fighter, int32_t skillid, int32_t rank, FavoritePlace place,
                const std::string& word, int32_t assistCardid) {
  const auto row = tables.Get<SkillContainer>().Get(skillid);
  // With None as the place, only skills bound to no place pass.
  if (!row || (row->enablePlace != FavoritePlace::None && row->enablePlace != place)) return;
  BattleSkill skill = FindSkill(tables, skillid, rank);
  if (row->trigger == SkillTrigger::BattleStart) {
    skill.word = word;
    skill.assistCardid = assistCardid;
    fighter.startSkills.push_back(std::move(skill));
  } else {
    // Only the effects are kept here, without word or assist card.
    fighter.passives.insert(fighter.passives.end(), skill.effects.begin(), skill.effects.end());
  }
}

void AddSkillTags(const Tables& tables, Fighter& fighter, const std::vector<std::string>& own, int32_t limitBreaks,
                  const std::vector<int32_t>& equipped, FavoritePlace place, int32_t assistCardid) {
  constexpr int32_t rank = 1;
  // Clamped so that the end stays within own: of six words, 2 opens the first two, -1 none and 9
  // all.
  const auto active = own.begin() + std::clamp<ptrdiff_t>(limitBreaks, 0, std::ssize(own));
  // Going by table rows adds a tag once even if it is both own and equipped.
  for (const CardSkilltagRow& tag : tables.Get<CardSkilltagContainer>().items) {
    const bool isEquipped = tag.uniqueSkilltagId != 0 && std::ranges::count(equipped, tag.uniqueSkilltagId) > 0;
    if (tag.skilltagType != SkilltagType::Passive ||
        !(isEquipped || std::find(own.begin(), active, tag.key) != active)) {
      continue;
    }
    AddPassive(tables, fighter, tag.skillid, rank, place, tag.key, assistCardid);
  }
}

} // namespace servers
