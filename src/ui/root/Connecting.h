#pragma once

#include <cstdint>

#include "engine/base/Hold.h"
#include "engine/objects/SceneObject.h"

// Shows that a request takes long: after half a second, and then for half a second at least.
class Connecting : public engine::Component {
 public:
  // Shows it, too, as long as the hold lives: for what is no request, and for several that are one wait.
  [[nodiscard]] static engine::Hold HoldBusy();
  static bool dummyBusy() { return holds_ > 0; }

  engine::Ref<engine::SceneObject> go_Base; // what is seen of it
  float thresholdBusyTime = 0.5f;
  float minimumVisibleTime = 0.5f;

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT(Connecting, Component, go_Base, thresholdBusyTime, minimumVisibleTime)

 private:
  static inline int32_t holds_ = 0;
  float busyCounter_ = 0;
  float visibleCounter_ = 0;
  bool isVisible_ = false;
};
