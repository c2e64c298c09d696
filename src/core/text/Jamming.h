#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <ranges>
#include <utility>

#include "engine/math/Random.h"

namespace Jamming {

// The seed of every text hash. Names of stored files are made of such hashes: it must never change.
extern const std::array<uint8_t, 256> bytes256;

// The little-endian word of the four table bytes from the index on, which wraps around at 256.
int GetJammingInt(int topIndex);

// Shuffles the first elements, all of them for a length below 0.
template <std::ranges::random_access_range Array>
void Shuffle(Array&& array, int length = -1) {
  const int size = static_cast<int>(std::ranges::size(array));
  const int count = length < 0 ? size : std::min(length, size);
  for (int i = 0; i < count - 1; i++) std::swap(array[i], array[engine::Random::instance().Int(i, count)]);
}

} // namespace Jamming
