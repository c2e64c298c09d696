#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// A place in a group of the cup, and the points that led there. Its text says which of these widgets it has.
class LimitedPvpCommonUserRank : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_RankNumber;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<SplitAlphaImage> img_RankNumber;
  std::vector<engine::Ref<engine::Sprite>> img_RankNumberSprites; // from the first place on
  engine::Ref<SplitAlphaImage> img_RankNumberBG;

  void SetRankText(int32_t place);
  void SetScoreText(int32_t score);

  COMPONENT_CLASS(LimitedPvpCommonUserRank, Component)
};
