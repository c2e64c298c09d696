#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameManager;

// How fast the battle goes, and whether it plays itself.
class InGameConfigs : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_Speed;
  engine::Ref<SplitAlphaImage> img_SpeedOverlay; // where the speed can't be chosen
  engine::Ref<ButtonEx> btn_Auto;
  engine::Ref<engine::SceneObject> go_AutoLock;
  engine::Ref<SplitAlphaImage> spr_Speed;
  engine::Ref<SplitAlphaImage> spr_Auto;
  std::vector<engine::Ref<engine::Sprite>> spr_UpdateSpeedSprites; // one for each step of the settings
  std::vector<engine::Ref<engine::Sprite>> spr_AutoSprites;        // off, on
  int32_t speedLimit = 0;                                          // how many steps there are; 0 for all

  bool Initialize(InGameManager& battle); // false when the pictures don't fit the steps
  bool OnEvent(PageEvent& ev);            // true when it was for the buttons
  void OnUpdateUpdateSpeed();
  void OnUpdateAuto();
  void OnUpdateMultiSpeed(); // in battles of several players all see the same speed

  static int32_t NextSpeed(int32_t step, int32_t steps, int32_t limit);

  COMPONENT_CLASS(InGameConfigs, Component)

 private:
  void OnRepeatsCleared();

  engine::Ref<InGameManager> manager_;
  engine::Connection repeatsCleared_;
};
