/*
 * Adds up what the ranks of a character give to the main values of its cards. MakeSteps walks the
 * benefit table once and stores a running total for each rank, so SumOf needs just one binary
 * search per question. The overload without tables keeps its steps between calls, and the one with
 * tables builds them anew each time.
 */
#include "cards/status/StatusCharaRankCalculator.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

using StatusCharaRankCalculator::Tables;
using Bonus = std::array<int32_t, static_cast<size_t>(StatusType::Agi) + 1>;

struct Step {
  int32_t rank;
  Bonus bonus; // with that of all ranks before
};

// Follows a benefit to its reward and from there to an item, and adds nothing if a link is missing
// or of another type. The loop starts at 1, so slot 0 stays 0.
void AddReward(const Tables& tables, Bonus& bonus, CharaRankBenefitType type, const std::string& index_name) {
  const bool isReward = type == CharaRankBenefitType::Reward && tables.rewards;
  const auto reward = isReward ? tables.rewards->Get(index_name) : nullptr;
  const bool isItem = reward && reward->reward_type == RewardType::Item && tables.items;
  const auto item = isItem ? tables.items->Get(reward->reward_id) : nullptr;
  if (!item) return;
  for (size_t i = 1; i < bonus.size(); i++) bonus[i] += ItemContainerEx::GetStatus(*item, static_cast<StatusType>(i));
}

std::vector<Step> MakeSteps(const Tables& tables) {
  std::vector<Step> steps;
  if (!tables.benefits) return steps;
  Bonus bonus{};
  // The rows must come in ascending order of key, since the totals build up in table order and
  // SumOf searches them by rank.
  for (const CharaRankBenefitRow& row : tables.benefits->items) {
    if (row.key < 1) continue;
    for (const auto& [type, name, icon] : CharaRankBenefitContainerEx::BenefitsOf(row)) {
      AddReward(tables, bonus, type, name);
    }
    // Stores a copy of the total so far: gains of 10 at rank 2 and 20 at rank 5 make steps of 10
    // and 30.
    steps.push_back({row.key, bonus});
  }
  return steps;
}

// Every value of every card asks for them.
const std::vector<Step>& Steps() {
  static std::vector<Step> steps;
  static uint32_t madeFrom = 0;
  // Rebuilds the steps when the tables have changed since the last build. While the counter is
  // still 0 the list stays empty and every bonus is 0.
  if (madeFrom != TableAsset::changes) {
    steps = MakeSteps(
        {CharaRankBenefitContainer::instance(), CharaRankRewardContainer::instance(), ItemContainer::instance()});
    madeFrom = TableAsset::changes;
  }
  return steps;
}

int32_t SumOf(const std::vector<Step>& steps, StatusType status_type, int32_t cp_rank) {
  if (status_type < StatusType::Hp || status_type > StatusType::Agi) return 0;
  // Finds the first step above the rank and goes back one. With steps at ranks 2 and 5, rank 4
  // uses that of 2, rank 5 its own, and rank 1 has none before it and gets 0.
  const auto above = std::ranges::upper_bound(steps, cp_rank, {}, &Step::rank);
  return above == steps.begin() ? 0 : std::prev(above)->bonus[static_cast<size_t>(status_type)];
}

} // namespace

int32_t StatusCharaRankCalculator::Calc(StatusType status_type, int32_t cp_rank) {
  return SumOf(Steps(), status_type, cp_rank);
}
int32_t StatusCharaRankCalculator::Calc(const Tables& tables, StatusType status_type, int32_t cp_rank) {
  return SumOf(MakeSteps(tables), status_type, cp_rank);
}
