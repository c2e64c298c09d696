#pragma once

#include <cstdint>
#include <functional>
#include <vector>

// How a gauge of experience moves from what there was before a battle to what there is now: level by level.
namespace ExpSteps {

struct Progress {
  int32_t level = 0;
  int32_t exp = 0; // in total, from the start
};
struct Step {
  int32_t level = 0;
  float from = 0, to = 0; // shares of the level
  int32_t levelExp = 0;   // of the whole level
  bool isLevelUp = false;

  bool operator==(const Step&) const = default;
};
// At which total experience a level begins; below 0 for one that there isn't.
using TotalExp = std::function<int32_t(int32_t level)>;

// Beyond the highest level there is no way.
std::vector<Step> Between(Progress from, Progress to, int32_t levelMax, const TotalExp& totalExp);
// How much of its level is done, 0 to 1; all of it at the highest level.
float RateOf(Progress progress, int32_t levelMax, const TotalExp& totalExp);

} // namespace ExpSteps
