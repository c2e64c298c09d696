#include "game/arena/CompetitionManager.h"

#include <algorithm>

#include "data/tables/RegulationTables.h"

int32_t CompetitionManager::DeckCostMax() const {
  const auto chosen =
      std::ranges::find(selectConditionList, BattleRegulationConditionType::DeckCostLimit, &Condition::type);
  if (chosen == selectConditionList.end()) return 0;
  const auto group = CompetitionBattleRegulationConditionContainer::Find(chosen->groupId);
  if (!group) return 0;
  const auto condition = group->container.Get(chosen->conditionId);
  return condition && condition->condType == chosen->type ? condition->condValue : 0;
}
