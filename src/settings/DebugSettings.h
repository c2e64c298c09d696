#pragma once

#include <string>

#include "core/objects/ComponentSingleton.h"

// What the developers' own tools need.
class DebugSettings : public ComponentSingleton<DebugSettings> {
 public:
  std::string mantisRegistURL;     // where faults are reported
  bool enableAdminCommand = false; // battles may be changed by commands to the action server

  COMPONENT(DebugSettings, ComponentSingleton<DebugSettings>, mantisRegistURL, enableAdminCommand)
};
