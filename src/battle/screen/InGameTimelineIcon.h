#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

// A card on the timeline.
class InGameTimelineIcon : public engine::Component {
 public:
  void SetSelected(bool /*isSelected*/) {}
  void UpdateSubName() {}
  void OnUpdateSp() {}

  COMPONENT(InGameTimelineIcon, Component)
};
