#pragma once

#include "game/arena/CompetitionManager.h"

// What CompetitionTop remembers of the conditions above it.
struct ConditionsLeft {
  bool isOpenCondSelectMissionList = false; // the player has left them for a look at the missions
};

inline CompetitionManager& Competitions() {
  return *CompetitionManager::instance();
}
