#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/RectTransform.h"

namespace engine {
class Text;
}

// How much of the town is lit, with a mark for each rank that this brings the guild.
class RecaptureBattleRateGauge : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Rate;
  engine::Ref<engine::RectTransform> rt_GaugeBar;
  std::vector<engine::Ref<engine::RectTransform>> go_Lines; // the first one stands where the gauge begins

  // From which gauges on the ranks begin; 1000 is the whole one. With fewer than three marks they stay as they are.
  void Initialize(const std::vector<int32_t>& need_total_gauges);
  void Set(float rate); // in percent

  void OnCreated() override;

  COMPONENT_CLASS(RecaptureBattleRateGauge, Component)

 private:
  float origin_ = 0;
};
