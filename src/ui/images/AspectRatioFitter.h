#pragma once

#include "engine/ui/UiComponent.h"

// Makes the image on its object cover all of its parent, as it is shaped, while it is enabled.
class AspectRatioFitter : public engine::UiComponent {
 public:
  void OnLateFrame() override;

  COMPONENT(AspectRatioFitter, UiComponent)
};
