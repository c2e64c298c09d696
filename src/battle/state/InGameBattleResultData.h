#pragma once

#include <vector>

#include "records/data/Common.h"

// What the server tells with the end of a battle, for the page that shows how it went.
struct InGameBattleResultData {
  std::vector<cache::RewardSimple> subgoalSamples; // what further goals would give
};
