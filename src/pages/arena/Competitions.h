#pragma once

#include "game/arena/CompetitionManager.h"

inline CompetitionManager& Competitions() {
  return *CompetitionManager::instance();
}
