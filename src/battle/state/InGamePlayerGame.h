#pragma once

#include <cstdint>

// The state of the running battle, as the action server tells it.
class InGamePlayerGame {
 public:
  int32_t waveNow = 0; // from 1 on
};
