#pragma once

#include "engine/ui/UiComponent.h"

// Enlarges what is designed for the reference screen, as soon as it is there, so that it covers one of another shape.
class ScreenSizeScaler : public engine::UiComponent {
 public:
  void OnCreated() override;

  COMPONENT(ScreenSizeScaler, UiComponent)
};
