#pragma once

#include "ui/navigation/Page.h"

class LimitedPvpCommonUserRank;

// What the last round of the cup has brought: the place in the group and its rewards.
class LimitedPvpGetRankingRewardDialog : public Page {
 public:
  engine::Ref<DynamicList> lst_List;
  engine::Ref<LimitedPvpCommonUserRank> cmp_UserRank;
  engine::Ref<SplitAlphaImage> img_Rank;
  engine::Ref<engine::Image> img_RankBackgroundColor;
  engine::Ref<engine::Text> txt_PhaseRound;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpGetRankingRewardDialog, Page)
};
