#pragma once

#include <cstdint>

namespace engine {

// Numbers by chance, the same on every machine for the same seed. Not for secrets.
class Random {
 public:
  explicit Random(uint64_t seed) { Seed(seed); }
  // The one that all share who need no sequence of their own. For the main thread.
  static Random& instance();
  // Where chance begins in this run, for the servers too: the variable SEED repeats one.
  static uint64_t SeedOfRun();

  void Seed(uint64_t seed);
  uint32_t Next();

  // From the first up to, but without, the second; the first when there is nothing between them.
  int32_t Int(int32_t from, int32_t below);
  // Both bounds may come.
  float Float(float from, float to);
  // 0 to 1, both included.
  float Unit();

 private:
  uint64_t state_ = 0;
};

} // namespace engine
