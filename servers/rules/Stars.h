#pragma once

#include <vector>

#include "records/data/Common.h"
#include "servers/SocialTurn.h"

// The stars that players earn by the goals of their battles, and what content/server/stars.csv gives for so many of a
// chapter or of a tower.
namespace servers {

// After something has changed in the chapter or tower of that story.
void CountStars(SocialTurn& turn, int32_t storyid);
void CountAllStars(SocialTurn& turn);
// Of all chapters, by day and by night.
int32_t MainStoryStars(const SocialTurn& turn);

// Gives what the player can have: for that count only, or for each when it is 0. Refuses when there is nothing.
std::vector<cache::RewardCommon> ReceiveBookStars(SocialTurn& turn, int32_t bookid, bool isHard, int32_t count);
std::vector<cache::RewardCommon> ReceiveSeriesStars(SocialTurn& turn, int32_t seriesid, int32_t count);

} // namespace servers
