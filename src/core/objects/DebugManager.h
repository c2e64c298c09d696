#pragma once

#include "core/objects/ComponentSingleton.h"

namespace Kavik {

// A place for what developers want to hang on to while they look for a fault.
class DebugManager : public ComponentSingleton<DebugManager> {
 public:
  COMPONENT(DebugManager, ComponentSingleton<DebugManager>)
};

} // namespace Kavik
