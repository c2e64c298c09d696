#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "engine/base/Ref.h"

class ImageEx;

// How far the player is in a tower, by its number.
namespace TowerProgress {

std::string GetTitle(int32_t llll);
void LoadIcon(const engine::Ref<ImageEx>& image, int32_t llll); // its crest
std::pair<int32_t, int32_t> GetClearInfo(int32_t llll);         // floors: cleared, all

struct SubGoals { // none before the player has been there
  int32_t progress = 0;
  int32_t progressMax = 0;
  bool hasReward = false; // one that is still to be received
};
SubGoals GetSubGoalInfo(int32_t llll);

} // namespace TowerProgress
