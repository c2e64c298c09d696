#include "cards/info/ActiveSkillTags.h"

#include <algorithm>

#include "cards/SkillTagManager.h"
#include "cards/status/CardGrowth.h"
#include "data/tables/CardRows.h"

int32_t CountActiveSkillTags(const CardGrowth& card) {
  const int32_t own = ReadCardRow(card.cardId, [&](const auto& row) {
    const std::string* names[] = {&row.skilltagName1, &row.skilltagName2, &row.skilltagName3,
                                  &row.skilltagName4, &row.skilltagName5, &row.skilltagName6};
    int32_t count = 0;
    for (int32_t i = 0; i < std::min<int32_t>(card.limitBreak, std::size(names)); i++) count += !names[i]->empty();
    return count;
  });
  if (card.uniqueSkillTags.empty() || !SkillTagManager::isValid()) return own;
  const auto& owned = SkillTagManager::instance()->skillTags;
  const auto isOwned = [&](int32_t id) { return owned.ContainsKey(id); };
  return own + static_cast<int32_t>(std::ranges::count_if(card.uniqueSkillTags, isOwned));
}
