#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"

// The decks that the player was choosing for a battle of a limited event when the game ended.
struct SaveCacheSelectDeckID {
  int32_t userid = 0;
  int32_t deckid = 0;

  DESCRIBE(SaveCacheSelectDeckID, userid, deckid)
};

struct SaveCacheSelectDeck {
  int32_t battle_idx = 0; // the phase and the round for which they were chosen
  int32_t day = 0;
  std::vector<SaveCacheSelectDeckID> useridDeckidList;

  DESCRIBE(SaveCacheSelectDeck, battle_idx, day, useridDeckidList)
};
