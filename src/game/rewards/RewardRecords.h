#pragma once

#include "records/data/Common.h"

// The two records in which rewards travel. Copies show their reward in the normal way, however it was shown before.

namespace RewardCommonEx {

// They can be added up. Items that break the limit of one card go with their card.
bool IsSameReward(const cache::RewardCommon& a, const cache::RewardCommon& b);
cache::RewardCommon Clone(const cache::RewardCommon& reward);
cache::RewardSimple ConvertSimple(const cache::RewardCommon& reward);

} // namespace RewardCommonEx

namespace RewardSimpleEx {

bool IsSameReward(const cache::RewardSimple& a, const cache::RewardSimple& b);
cache::RewardSimple Clone(const cache::RewardSimple& reward);
cache::RewardCommon convertCommon(const cache::RewardSimple& reward);
// What the player gets for it: a card that they have comes as a key for its limit break.
cache::RewardSimple WhatComes(const cache::RewardSimple& reward);
bool IsTitleReward(const cache::RewardSimple& reward);
bool IsGuildTitleReward(const cache::RewardSimple& reward);

} // namespace RewardSimpleEx
