#pragma once

#include <cstdint>
#include <random>
#include <span>

namespace servers {

// Decides everything that the servers leave to chance, the same each time for the same seed.
class Chance {
 public:
  explicit Chance(uint32_t seed) : source_(seed) {}

  double Between(double least, double most) { return std::uniform_real_distribution(least, most)(source_); }
  bool Happens(int32_t share, int32_t of) { return std::uniform_int_distribution(1, of)(source_) <= share; }

  // The place of one of these, each as likely as its part of the sum; -1 when they are all 0.
  int Draw(std::span<const int32_t> shares);

 private:
  std::mt19937 source_;
};

} // namespace servers
