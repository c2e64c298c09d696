#pragma once

#include "engine/objects/SceneObject.h"

// Shows that a request takes long: after half a second, after a whole one with what a battle asks; and then for half a
// second at least.
class Connecting : public engine::Component {
 public:
  static inline bool dummyBusy = false;

  engine::Ref<engine::SceneObject> go_Base;   // what is seen of it
  engine::Ref<engine::SceneObject> go_Battle; // in its place while a battle waits, beside its keys; may be missing
  float thresholdBusyTime = 0.5f;
  float minimumVisibleTime = 0.5f;

  void OnCreated() override;
  void OnFrame() override;

  COMPONENT(Connecting, Component, go_Base, go_Battle, thresholdBusyTime, minimumVisibleTime)

 private:
  float busyCounter_ = 0;
  float visibleCounter_ = 0;
  bool isVisible_ = false;
  bool isOfBattle_ = false;
};
