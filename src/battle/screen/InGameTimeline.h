#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

class InGameCard;
class InGameTimelineIcon;

// Shows in which order the cards act.
class InGameTimeline : public engine::Component {
 public:
  void SetVisible(bool /*isVisible*/) {}
  void RemoveIcon(InGameTimelineIcon& /*icon*/) {}
  void UpdateIcons(bool /*isPreview*/) {}
  void UpdateActiveCardIconIf(const InGameCard& /*card*/) {}
  void OnUpdateSpBoss() {}

  COMPONENT(InGameTimeline, Component)
};
