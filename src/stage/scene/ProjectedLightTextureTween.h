#pragma once

#include "ui/tweens/TweenRendererGeneral.h"

// Animates the material of a light that is projected over a stage.
class ProjectedLightTextureTween : public TweenRendererGeneral {
 public:
  COMPONENT(ProjectedLightTextureTween, TweenRendererGeneral)
};
