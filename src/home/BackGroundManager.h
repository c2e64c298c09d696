#pragma once

#include <string>

#include "core/objects/ComponentSingleton.h"

// Draws what lies behind the pages outside of battles.
class BackGroundManager : public ComponentSingleton<BackGroundManager> {
 public:
  void LoadImage(float fade_time, const std::string& name);
  void LoadImage(float fade_time, int id);
  void SetMovie(float /*fade_time*/, const std::string& /*name*/, bool /*is_loop*/) {}
  void Disable(bool /*resetCapture*/) {}

  COMPONENT(BackGroundManager, ComponentSingleton<BackGroundManager>)
};
