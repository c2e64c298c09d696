#pragma once

#include <vector>

#include "records/data/Common.h"

// The page that shows how a battle went.
class InGameBattleResultTop {
 public:
  struct Data {
    std::vector<cache::RewardSimple> subgoalSamples; // what further goals would give
  };
};
