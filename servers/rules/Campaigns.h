#pragma once

#include <vector>

#include "records/data/Common.h"
#include "records/enums/Battle.h"
#include "servers/SocialTurn.h"

namespace servers {

// What a victory gives more while campaigns run for such battles, with the player's passes, and in a guild that has
// risen.
void AddCampaigns(SocialTurn& turn, BattleType type, int32_t contentid, std::vector<cache::RewardSimple>& rewards);

// Some events gather points from such stories: the more stamina one usually takes, the more it brings.
void AddEventPoints(const SocialTurn& turn, int32_t storyid, std::vector<cache::RewardSimple>& rewards);

} // namespace servers
