/*
 * Adds the card's own tags unlocked by limit breaks to those unique tags whose ids are among the
 * owned ones; without a tag manager only its own count.
 */
#include "cards/info/ActiveSkillTags.h"

#include "cards/SkillTagManager.h"
#include "cards/status/CardGrowth.h"
#include "data/tables/CardRows.h"

int32_t CountActiveSkillTags(const CardGrowth& card) {
  const int32_t own =
      ReadCardRow(card.cardId, [&](const auto& row) { return CountOwnSkillTags(row, card.limitBreak); });
  if (card.uniqueSkillTags.empty() || !SkillTagManager::isValid()) return own;
  const auto& owned = SkillTagManager::instance()->skillTags;
  const auto isOwned = [&](int32_t id) { return owned.ContainsKey(id); };
  return own + static_cast<int32_t>(std::ranges::count_if(card.uniqueSkillTags, isOwned));
}
