#pragma once

#include "engine/ui/UiComponent.h"

// Makes the picture on its object cover all of its parent, as it is shaped, while it is enabled: an image as its sprite
// is, any other as its rectangle is.
class AspectRatioFitter : public engine::UiComponent {
 public:
  void OnLateFrame() override;

  COMPONENT(AspectRatioFitter, UiComponent)
};
