#pragma once

#include <cstdint>

#include "engine/objects/Component.h"

// The number of the wave and the time that is left.
class InGameHeader : public engine::Component {
 public:
  void OnUpdateWave(int32_t /*now*/, int32_t /*max*/) {}

  COMPONENT(InGameHeader, Component)
};
