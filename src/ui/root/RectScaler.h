#pragma once

#include "engine/ui/UiComponent.h"

enum class RectScalerMode : int32_t { FitIn, FitOut };
ENUM_NAMES(RectScalerMode, FitIn, FitOut)

// Scales what is designed for one size so that it fits into its rectangle, or covers it.
class RectScaler : public engine::UiComponent {
 public:
  using Mode = RectScalerMode;

  engine::Vector2 referenceSize{100, 100};
  Mode scaleMode = Mode::FitIn;

  // By itself it does so whenever its rectangle has another size; force: in any case.
  void UpdateScale(bool force = true);

  void OnFirstFrame() override { UpdateScale(false); }
  void OnRectSizeChanged() override { UpdateScale(false); }

  COMPONENT(RectScaler, UiComponent, referenceSize, scaleMode)

 private:
  engine::Vector2 lastSize_{0, 0};
};
