#pragma once

#include <vector>

#include "engine/ui/graphics/Text.h"

// How full the device's battery is, and its clock.
class BatteryTimeInfo : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_Battery;
  std::vector<engine::Ref<engine::SceneObject>> go_Levels; // for 30, 60 and 100 per cent
  engine::Ref<engine::Text> txt_Time;

  void OnFrame() override;

  COMPONENT(BatteryTimeInfo, Component, txt_Battery, go_Levels, txt_Time)

 private:
  // Shown now: both change seldom.
  float shownLevel_ = -1;
  int shownMinute_ = -1;
};
