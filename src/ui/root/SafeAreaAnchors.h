#pragma once

#include "engine/ui/UiComponent.h"

// Told when the device's safe area has changed.
struct ISafeAreaHandler {
  virtual void OnSafeAreaChanged() = 0;
};

// Keeps its rectangle clear of notches and rounded corners.
class SafeAreaAnchors : public engine::UiComponent, public ISafeAreaHandler {
 public:
  // How much of the unsafe margin on each side is left out: 0 none, 1 all.
  float left = 1;
  float right = 1;
  float top = 1;
  float bottom = 1;

  bool Apply();

  void OnFirstFrame() override { Apply(); }
  void OnSafeAreaChanged() override { Apply(); }

  COMPONENT(SafeAreaAnchors, UiComponent, left, right, top, bottom)
};
