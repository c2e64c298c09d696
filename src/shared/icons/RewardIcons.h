#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "records/data/Common.h"
#include "shared/icons/IconDetails.h"

class DynamicList;
class Icon;

// Items that raise a character's values differ by their rarity alone: their icon has its stars.
void ShowStarsOfStatusItem(const Icon& icon, const cache::RewardSimple& reward);

// Fills a list whose rows are RewardIconListItems, also again. A touch tells what a reward is.
void ShowRewardIcons(const engine::Ref<DynamicList>& list, const std::vector<cache::RewardSimple>& rewards,
                     IconDetails::Touch touch = IconDetails::Touch::Any);
