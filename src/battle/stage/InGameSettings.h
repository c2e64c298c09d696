#pragma once

#include <cstdint>
#include <vector>

#include "core/objects/ComponentSingleton.h"

// How battles are presented, as designers set it. Start-up makes it from a template.
class InGameSettings : public ComponentSingleton<InGameSettings> {
 public:
  struct UI {
    std::vector<int32_t> waitTimeThresholds{2200, 3000}; // the cool times up to which a skill is short, medium ...

    DESCRIBE(UI, waitTimeThresholds)
  };
  UI ui;

  COMPONENT(InGameSettings, ComponentSingleton<InGameSettings>, ui)
};
