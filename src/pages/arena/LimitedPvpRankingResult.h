#pragma once

#include <vector>

#include "engine/base/Hold.h"
#include "ui/navigation/Page.h"

class LimitedPvpRankingResultListItem;
class SideColor;

// The places in the player's group of the cup: on the way, or with the event's id `Final` as all has ended.
class LimitedPvpRankingResult : public Page {
 public:
  static constexpr int32_t Final = 1;

  engine::Ref<engine::Text> txt_Phase;
  engine::Ref<engine::Text> txt_Round;
  engine::Ref<engine::Image> img_BackBase;
  engine::Ref<SideColor> cmp_BackBase;
  engine::Ref<SplitAlphaImage> img_Class;
  engine::Ref<engine::Text> txt_TopTitle;
  engine::Ref<engine::SceneObject> go_BottomMessage;
  std::vector<engine::Ref<LimitedPvpRankingResultListItem>> limitedPvpRankingResultListItems;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpRankingResult, Page)

 private:
  engine::Hold barsHidden_;
};
