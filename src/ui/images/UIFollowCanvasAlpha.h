#pragma once

#include "engine/ui/graphics/MeshGraphic.h"

// Makes the widget on its object as transparent as another one is drawn: what lies on a button fades with it.
class UIFollowCanvasAlpha : public engine::UiComponent {
 public:
  engine::Ref<engine::MeshGraphic> target;

  void OnFrame() override;

  COMPONENT(UIFollowCanvasAlpha, UiComponent, target)
};
