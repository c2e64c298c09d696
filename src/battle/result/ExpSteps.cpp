/*
 * Turns two totals of experience into moves of a gauge, one for each level passed through.
 */
#include "battle/result/ExpSteps.h"

#include <algorithm>

namespace ExpSteps {

namespace {

float ShareOf(int32_t exp, int32_t begin, int32_t end) {
  // An empty span counts as full, which avoids dividing by 0. From 100 to 300, 150 gives 0.25.
  return begin < end ? std::clamp(float(exp - begin) / float(end - begin), 0.0f, 1.0f) : 1;
}

} // namespace

float RateOf(Progress progress, int32_t levelMax, const TotalExp& totalExp) {
  const int32_t begin = totalExp(progress.level), end = totalExp(progress.level + 1);
  const bool isTop = progress.level >= levelMax || begin < 0 || end < 0;
  return isTop ? 1 : ShareOf(progress.exp, begin, end);
}

std::vector<Step> Between(Progress from, Progress to, int32_t levelMax, const TotalExp& totalExp) {
  std::vector<Step> steps;
  while (from.exp < to.exp && from.level < levelMax) {
    const int32_t begin = totalExp(from.level), end = totalExp(from.level + 1);
    if (begin < 0 || end <= begin) break;
    const bool isLevelUp = from.level < to.level;
    steps.push_back({.level = from.level,
                     .from = ShareOf(from.exp, begin, end),
                     .to = isLevelUp ? 1 : ShareOf(to.exp, begin, end),
                     .levelExp = end - begin,
                     .isLevelUp = isLevelUp});
    if (!isLevelUp) break;
    // Continues exactly on the border. With levels 1 to 3 beginning at 0, 100 and 300, going from
    // 50 to 150 gives 0.5 to 1, then 0 to 0.25.
    from = {from.level + 1, end};
  }
  return steps;
}

} // namespace ExpSteps
