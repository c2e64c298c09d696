#pragma once

#include "engine/describe/Description.h"

// Four whole numbers: a 128-bit hash or identifier.
struct Int4 {
  int x = 0;
  int y = 0;
  int z = 0;
  int w = 0;

  int GetHashCode() const { return x; }
  bool operator==(const Int4&) const = default;

  DESCRIBE(Int4, x, y, z, w)
};
