#pragma once

#include "engine/ui/CanvasScaler.h"

namespace engine {
class Camera;
}

// Scales a canvas to the screen, or to the smaller picture of the effect screen while that draws it.
class CanvasScalerEx : public engine::CanvasScaler {
 public:
  static inline engine::Ref<engine::Camera> effectCamera;
  static inline engine::Vector2 effectScreenSize{0, 0};

  // One unit of the canvas is one pixel; for pages that show what comes in pixels.
  void SetConstantPixelSize(bool constant);

 protected:
  void HandleScaleWithScreenSize() override;

  COMPONENT(CanvasScalerEx, CanvasScaler)

 private:
  bool isConstantPixelSize_ = false;
};
