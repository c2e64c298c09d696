#pragma once

#include <cstdint>
#include <vector>

#include "records/data/Common.h"
#include "records/enums/EventBattles.h"
#include "ui/navigation/Page.h"

class LimitedPvpCommonUserRank;

// What a place in the group brings.
class LimitedPvpRankingRewardListItem : public engine::Component {
 public:
  engine::Ref<DynamicList> lst_List;
  engine::Ref<LimitedPvpCommonUserRank> cmp_UserRank;

  void Setup(int32_t place, const std::vector<cache::RewardSimple>& rewards); // hidden without any

  COMPONENT_CLASS(LimitedPvpRankingRewardListItem, Component)
};

// What the places bring, by the phases and classes of the cup.
class LimitedPvpRankingRewardDialog : public Page {
 public:
  engine::Ref<SwitcherGroup> swt_BattleIdxSwitcherGroup;
  engine::Ref<SwitcherGroup> swt_RankSwitcherGroup; // from class D on
  std::vector<engine::Ref<LimitedPvpRankingRewardListItem>> cmp_RankingRewardListItems;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpRankingRewardDialog, Page)

 private:
  void SwitchBattleIdxTab(int32_t phase, EventLimitedPvpRank rank); // None: the highest class
  void SwitchRankTab(EventLimitedPvpRank rank);

  int32_t phase_ = 0; // the first one is 0
};
