#pragma once

#include <cstdint>

#include "servers/SocialTurn.h"

// Events name cards that earn more points against their bosses. All values are per mille, and 0 for other stories.
namespace servers {

// By the deck with which the player has just won; the best one is kept.
int32_t WinBossBonus(SocialTurn& turn, int32_t storyid);
int32_t BestBossBonus(const SocialTurn& turn, int32_t storyid);

} // namespace servers
