#pragma once

#include <vector>

#include "records/data/Common.h"

class DynamicList;

// Fills a strip of icons with the rewards of a mission. It can be moved when they are more than are seen at once. A
// long press tells more of each; with a click event a tap does so too.
void ShowMissionRewards(DynamicList& list, const std::vector<cache::RewardSimple>& rewards, size_t seen);
