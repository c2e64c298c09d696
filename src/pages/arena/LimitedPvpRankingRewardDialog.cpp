/*
 * Shows what each place earns, by phase tab and class tab. `SwitchBattleIdxTab` stores the phase,
 * hides the class tabs it has no rewards for, settles on a class and goes on to `SwitchRankTab`,
 * which reads `phase_` again to fill the rows. So `phase_` must be set before a class is chosen.
 */
#include "pages/arena/LimitedPvpRankingRewardDialog.h"

#include <algorithm>

#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpCommonUserRank.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(LimitedPvpRankingRewardListItem, lst_List, cmp_UserRank)
COMPONENT_FIELDS(LimitedPvpRankingRewardDialog, swt_BattleIdxSwitcherGroup, swt_RankSwitcherGroup,
                 cmp_RankingRewardListItems)

namespace {

using RankRewards = std::vector<proto::EventLimitedPvpRankReward>;

// An unknown phase or absent info gives an empty list, so callers need no check of their own.
RankRewards RewardsOf(int32_t phase) {
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  const bool isThere = info && phase >= 0 && size_t(phase) < info->rank_rewards.size();
  return isThere ? info->rank_rewards[size_t(phase)].rank_rewards : RankRewards();
}

} // namespace

engine::Task<> LimitedPvpRankingRewardDialog::OnInitialize(PageEvent&) {
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  // `battle_idx` counts from 1 and tabs from 0: phase 2 opens tab 1.
  SwitchBattleIdxTab(info ? info->battle_idx - 1 : 0, info ? info->battle_idx_rank : EventLimitedPvpRank::None);
  return {};
}

bool LimitedPvpRankingRewardDialog::OnEvent(PageEvent& ev) {
  if (ev.name == "BattleIdxTab") SwitchBattleIdxTab(ev.id, EventLimitedPvpRank::None);
  if (ev.name == "RankTab") SwitchRankTab(EventLimitedPvpRank(ev.id));
  return Page::OnEvent(ev);
}

void LimitedPvpRankingRewardDialog::SwitchBattleIdxTab(int32_t phase, EventLimitedPvpRank rank) {
  phase_ = phase;
  swt_BattleIdxSwitcherGroup->SetActiveSwitcherIndex(phase);
  const RankRewards classes = RewardsOf(phase);
  const auto& tabs = swt_RankSwitcherGroup->switchers;
  for (size_t i = 0; i < tabs.size(); i++) {
    // Tab i stands for the enum value i + 1. A count of zero hides it.
    Show(tabs[i], std::ranges::count(classes, EventLimitedPvpRank(i + 1), &proto::EventLimitedPvpRankReward::rank));
  }
  // On an empty list this is `end()` and must not be read, which the condition below sees to. If
  // the phase has classes 1 to 3, asking for 2 keeps 2, while a class not among them gives 3.
  const auto highest = std::ranges::max_element(classes, {}, &proto::EventLimitedPvpRankReward::rank);
  const bool isKnown = std::ranges::count(classes, rank, &proto::EventLimitedPvpRankReward::rank) > 0;
  SwitchRankTab(isKnown || highest == classes.end() ? rank : highest->rank);
}

void LimitedPvpRankingRewardDialog::SwitchRankTab(EventLimitedPvpRank rank) {
  swt_RankSwitcherGroup->SetActiveSwitcherIndex(int32_t(rank) - 1);
  const RankRewards classes = RewardsOf(phase_);
  const auto chosen = std::ranges::find(classes, rank, &proto::EventLimitedPvpRankReward::rank);
  // Goes through all rows, not just the places with rewards, so that rows left over from a longer
  // class get an empty list and hide.
  for (size_t i = 0; i < cmp_RankingRewardListItems.size(); i++) {
    if (!cmp_RankingRewardListItems[i]) continue;
    const bool isThere = chosen != classes.end() && i < chosen->rank_number_rewards.size();
    cmp_RankingRewardListItems[i]->Setup(
        int32_t(i) + 1, isThere ? chosen->rank_number_rewards[i].rewards : std::vector<cache::RewardSimple>());
  }
}

void LimitedPvpRankingRewardListItem::Setup(int32_t place, const std::vector<cache::RewardSimple>& rewards) {
  Object().SetActive(!rewards.empty());
  cmp_UserRank->SetRankText(place);
  ShowRewardIcons(lst_List, rewards);
}
