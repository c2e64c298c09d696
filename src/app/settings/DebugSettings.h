#pragma once

#include <string>

#include "core/objects/ComponentSingleton.h"

// What the developers' own tools need.
class DebugSettings : public ComponentSingleton<DebugSettings> {
 public:
  std::string mantisRegistURL; // where faults are reported

  COMPONENT(DebugSettings, ComponentSingleton<DebugSettings>, mantisRegistURL)
};
