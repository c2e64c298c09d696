#pragma once

#include "core/objects/ComponentSingleton.h"

// Draws what lies behind the pages outside of battles.
class BackGroundManager : public ComponentSingleton<BackGroundManager> {
 public:
  void Disable(bool /*resetCapture*/) {}

  COMPONENT(BackGroundManager, ComponentSingleton<BackGroundManager>)
};
