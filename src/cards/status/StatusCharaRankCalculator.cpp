#include "cards/status/StatusCharaRankCalculator.h"

#include <algorithm>
#include <array>
#include <vector>

#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"

namespace {

using Bonus = std::array<int32_t, static_cast<size_t>(StatusType::Agi) + 1>;

struct Step {
  int32_t rank;
  Bonus bonus; // with that of all ranks before
};

void AddReward(Bonus& bonus, CharaRankBenefitType type, const std::string& index_name) {
  const auto reward = type == CharaRankBenefitType::Reward ? CharaRankRewardContainer::Find(index_name) : nullptr;
  const auto item =
      reward && reward->reward_type == RewardType::Item ? ItemContainer::Find(reward->reward_id) : nullptr;
  if (!item) return;
  for (size_t i = 1; i < bonus.size(); i++) bonus[i] += ItemContainerEx::GetStatus(*item, static_cast<StatusType>(i));
}

std::vector<Step> MakeSteps() {
  std::vector<Step> steps;
  const auto benefits = CharaRankBenefitContainer::instance();
  if (!benefits) return steps;
  Bonus bonus{};
  for (const CharaRankBenefitRow& row : benefits->items) {
    if (row.key < 1) continue;
    AddReward(bonus, row.charaRankOpenRewardType1, row.charaRankOpenRewardIndexName1);
    AddReward(bonus, row.charaRankOpenRewardType2, row.charaRankOpenRewardIndexName2);
    AddReward(bonus, row.charaRankOpenRewardType3, row.charaRankOpenRewardIndexName3);
    AddReward(bonus, row.charaRankOpenRewardType4, row.charaRankOpenRewardIndexName4);
    AddReward(bonus, row.charaRankOpenRewardType5, row.charaRankOpenRewardIndexName5);
    steps.push_back({row.key, bonus});
  }
  return steps;
}

// Every value of every card asks for them.
const std::vector<Step>& Steps() {
  static std::vector<Step> steps;
  static uint32_t madeFrom = 0;
  if (madeFrom != TableAsset::changes) {
    steps = MakeSteps();
    madeFrom = TableAsset::changes;
  }
  return steps;
}

} // namespace

int32_t StatusCharaRankCalculator::Calc(StatusType status_type, int32_t cp_rank) {
  if (status_type < StatusType::Hp || status_type > StatusType::Agi) return 0;
  const std::vector<Step>& steps = Steps();
  const auto above = std::ranges::upper_bound(steps, cp_rank, {}, &Step::rank);
  return above == steps.begin() ? 0 : std::prev(above)->bonus[static_cast<size_t>(status_type)];
}
