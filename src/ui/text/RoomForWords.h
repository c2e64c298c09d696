#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/UiComponent.h"

// Beside a text that isn't always told: without words it takes no room in its layout group, and the others close up.
class RoomForWords final : public engine::UiComponent, public engine::ILayoutElement {
 public:
  engine::LayoutSizes SizesAlong(engine::Axis axis) override;
  int LayoutPriority() const override { return 1; }

  COMPONENT(RoomForWords, UiComponent)
};
