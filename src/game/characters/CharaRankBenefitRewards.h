#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/CharaTables.h"
#include "engine/base/Callback.h"
#include "records/data/Common.h"

// What the ranks of a character have opened: rewards, its profile, voices and its story. Whoever raises a rank collects
// them here and shows them in one dialog:
//
//   CharaRankBenefitRewards rewards;
//   rewards.AddRewards(charaid, rankBefore);
//   if (rewards.canOpen()) rewards.Open({this, &Page::GoOn});
class CharaRankBenefitRewards {
 public:
  // Of all ranks above that one, up to the character's present rank.
  void AddRewards(int32_t charaid, int32_t prevCpRank);
  bool canOpen() const { return !charaRankOpenRewards_.empty(); }
  void Open(const engine::Callback<void()>& onComplete); // they are shown once
  void ClearRewards() { charaRankOpenRewards_.clear(); }

  const std::vector<cache::RewardCommon>& rewards() const { return charaRankOpenRewards_; }

 private:
  void Add(CharaRankBenefitType type, const std::string& indexName, int32_t iconId);
  void AddReward(const CharaRankRewardRow& row);

  int32_t charaid_ = 0;
  std::vector<cache::RewardCommon> charaRankOpenRewards_;
};
