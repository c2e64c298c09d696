#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// The tabs of the page where quests are chosen. The last two are never shown.
enum class QuestCategory : int32_t {
  None = -1,
  MainQuest,
  Grow,
  Coop,
  Auction,
  Arena,
  Event,
  Tower,
  Max,
  Challenge,
};
ENUM_NAMES(QuestCategory, None, MainQuest, Grow, Coop, Auction, Arena, Event, Tower, Max, Challenge)
