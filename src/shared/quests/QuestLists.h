#pragma once

#include <memory>
#include <string>
#include <vector>

#include "shared/quests/QuestDropListItem.h"

namespace proto {
struct EnemyInfo;
}

// The lists of a quest's page: who waits there, what it gives, what may be asked of the player. Each may be missing.
// The owner is whoever has the list.
namespace QuestLists {

// Its rows are thumbnails. Bosses with a gauge show how much is left of them.
void ShowEnemies(const engine::Ref<DynamicList>& list, const engine::Tracked* owner,
                 const std::vector<proto::EnemyInfo>& enemies, bool haveBossesGauge = false);

// What the first victory gives comes first. Experience for the characters has no picture.
void ShowRewards(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& once,
                 const std::vector<cache::RewardSimple>& each);

void ShowOffers(const engine::Ref<DynamicList>& list, const engine::Tracked* owner,
                const std::vector<std::string>& descriptions);

} // namespace QuestLists
