#pragma once

#include <cstdint>

#include "records/enums/Coop.h"

// What the id of a co-op quest is made of: the digit of the millions, the four digits behind it, the last two.
struct CoopId {
  CoopType type;
  int32_t large; // of the floods the top id of their event
  int32_t small;

  static constexpr CoopId Parse(int32_t coopid) {
    return {static_cast<CoopType>(coopid / 1000000 % 10), coopid / 100 % 10000, coopid % 100};
  }
};
