#pragma once

#include "engine/describe/Description.h"
#include "engine/ui/UiComponent.h"

namespace engine {

enum class ScreenMatchMode : int32_t {
  MatchWidthOrHeight, // between both, by the share of the height
  Expand,             // all of the reference size fits in
  Shrink,             // the reference size covers all
};
ENUM_NAMES(ScreenMatchMode, MatchWidthOrHeight, Expand, Shrink)

// Scales the canvas on its object so that a design of the reference size fits what the canvas fills.
class CanvasScaler : public UiComponent {
 public:
  Vector2 referenceResolution{1136, 640};
  ScreenMatchMode screenMatchMode = ScreenMatchMode::MatchWidthOrHeight;
  float matchWidthOrHeight = 0; // 0 keeps to the width, 1 to the height

  // At once; otherwise once a frame.
  void ForceUpdate() { HandleScaleWithScreenSize(); }

  void OnObjectEnabled() override { ForceUpdate(); }

 protected:
  virtual void HandleScaleWithScreenSize();
  float ScaleFor(const Vector2& screenSize) const;

  COMPONENT(CanvasScaler, UiComponent, referenceResolution, screenMatchMode, matchWidthOrHeight)
};

} // namespace engine
