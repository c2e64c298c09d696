#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

// A place to tap for a card, in battles that a script plays.
class InGameTargetMarker : public engine::Component {
 public:
  COMPONENT(InGameTargetMarker, Component)
};
