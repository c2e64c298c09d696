#pragma once

#include <memory>

#include "records/enums/Battle.h"

class IGrowCardRewardCondition;

// What the pages "StoryDetail" and "EventFloodCoopDetail" are opened with. StoryManager or CoopManager know the quest.
struct QuestDetail {
  WorkerType workerType{};
  bool isLook = false;                                          // from the team page: it can only be looked at
  bool isItemRoute = false;                                     // an item's details have led here
  std::shared_ptr<IGrowCardRewardCondition> growCardRewardCond; // what the player plays it for
};
