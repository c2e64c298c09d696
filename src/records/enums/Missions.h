/*
 * Numbers the mission lists, mixing types that come from the server with lists that exist beside
 * them, so existing numbers must hold still.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// The lists in which missions are shown. Those up to MissionpassDaily are the server's types.
enum class MissionCategory : int32_t {
  None,
  Daily,
  EventDaily,
  Event,
  Total,
  Beginner,
  EventPointTotal,
  EventPurchase,
  EventPurchaseDaily,
  EventPurchasePointTotal,
  EventPanel1,
  MissionpassDaily,
  // Skips 12, so panels 2 to 6 are 11 plus their number (panel 4 is 15), but panel 1 is 10. The
  // closing size is 22 although just 21 lists are named.
  EventPanel2 = 13,
  EventPanel3,
  EventPanel4,
  EventPanel5,
  EventPanel6,
  Special1,
  Special2,
  EventFloodCoop_Personal,
  EventFloodCoop_Guild,
  sizeof_MissionCategory,
};
ENUM_NAMES(MissionCategory, None, Daily, EventDaily, Event, Total, Beginner, EventPointTotal, EventPurchase,
           EventPurchaseDaily, EventPurchasePointTotal, EventPanel1, MissionpassDaily, EventPanel2, EventPanel3,
           EventPanel4, EventPanel5, EventPanel6, Special1, Special2, EventFloodCoop_Personal, EventFloodCoop_Guild,
           sizeof_MissionCategory)
