#pragma once

#include <cstdint>
#include <optional>

#include "records/data/Common.h"

// Who introduces themselves in the scene of a draw, when there was none.
struct NewCard {
  int32_t cardId = 0;
  // What came in place of the card, of which the player has one.
  std::optional<cache::RewardCommon> reward = std::nullopt;
};
