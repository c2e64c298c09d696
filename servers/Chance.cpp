/*
 * Picks a place by weight: with shares 2, 0 and 5, a 4 passes the first two and ends at place 2.
 */
#include "Chance.h"

#include <numeric>

namespace servers {

int Chance::Draw(std::span<const int32_t> shares) {
  const int64_t sum = std::accumulate(shares.begin(), shares.end(), int64_t{0});
  if (sum <= 0) return -1;
  int64_t rest = std::uniform_int_distribution<int64_t>(0, sum - 1)(source_);
  int place = 0;
  while (rest >= shares[place]) rest -= shares[place++];
  return place;
}

} // namespace servers
