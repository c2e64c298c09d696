#pragma once

#include <cstdint>

// Who gets other runes: what a page of runes is opened with.
struct RuneWearer {
  int32_t member = -1; // of the edited deck
  int64_t card = 0;    // or the card that always brings them along
};
