#include "engine/math/Random.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <random>

namespace engine {

Random& Random::instance() {
  static Random shared(SeedOfRun());
  return shared;
}

uint64_t Random::SeedOfRun() {
  static const uint64_t seed = [] {
    const char* given = std::getenv("SEED");
    return given ? std::strtoull(given, nullptr, 10) : std::random_device()();
  }();
  return seed;
}

void Random::Seed(uint64_t seed) {
  state_ = seed;
  Next(); // neighbouring seeds part here
}

// A linear congruence whose upper bits are mixed by a shift and a rotation that the state chooses itself.
uint32_t Random::Next() {
  uint64_t old = state_;
  state_ = old * 6364136223846793005u + 1442695040888963407u;
  return std::rotr(static_cast<uint32_t>(((old >> 18) ^ old) >> 27), static_cast<int>(old >> 59));
}

int32_t Random::Int(int32_t from, int32_t below) {
  if (below <= from) return from;
  uint32_t count = static_cast<uint32_t>(below) - static_cast<uint32_t>(from);
  // The upper half of the product is evenly spread once the few lowest products are drawn again.
  uint32_t tooLow = -count % count;
  uint64_t product;
  do {
    product = uint64_t{Next()} * count;
  } while (static_cast<uint32_t>(product) < tooLow);
  return static_cast<int32_t>(static_cast<uint32_t>(from) + static_cast<uint32_t>(product >> 32));
}

float Random::Float(float from, float to) {
  double part = Next() / 4294967295.0;
  return static_cast<float>(from + (double{to} - from) * part);
}

float Random::Unit() {
  return Float(0, 1);
}

} // namespace engine
