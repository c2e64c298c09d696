#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Callback.h"
#include "records/data/Common.h"

class PageEvent;

// Rewards for stars. A card among them has a scene of its own, so it isn't shown with the others.
struct StarRewards {
  int32_t card_id = 0; // the last one, 0 for none
  std::vector<cache::RewardCommon> others;

  static StarRewards Of(const std::vector<cache::RewardCommon>& rewards);
  static void Show(std::vector<cache::RewardCommon> rewards, const engine::Callback<void()>& on_complete);

  // Before "ToCharaGetDirection" leads to that scene, and when a page returns from it: it fills the screen.
  static void BeginDirection(PageEvent& ev);
  static bool EndDirection(const PageEvent& ev); // false when the player comes from elsewhere
};
