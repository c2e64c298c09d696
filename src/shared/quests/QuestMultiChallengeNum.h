#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/objects/Component.h"
#include "ui/WidgetClasses.h"

// How often the player can still fight together with others, and the coins that this has brought.
class QuestMultiChallengeNum : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_BoostNum;
  engine::Ref<engine::Text> txt_BoostMax;
  engine::Ref<engine::Text> txt_CoinNum;
  engine::Ref<engine::RectTransform> rt_Bar;
  engine::Ref<ButtonEx> btn_info;

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT_CLASS(QuestMultiChallengeNum, Component)

 private:
  std::pair<int32_t, int32_t> stamina_{-1, -1}; // as it is shown, and its maximum
  int64_t coins_ = -1;
  engine::Connection info_;
};

// The same before a battle: what there is, and what it leaves.
class QuestMultiChallengeNumInfo : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_BeforeNum;
  engine::Ref<engine::Text> txt_BeforeMax;
  engine::Ref<engine::Text> txt_AfterNum;
  engine::Ref<engine::Text> txt_AfterMax;
  std::vector<engine::Ref<engine::Image>> img_Gauges;
  engine::Ref<ButtonEx> btn_puls; // to buy more

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT_CLASS(QuestMultiChallengeNumInfo, Component)

 private:
  engine::Connection buy_;
};
