#pragma once

#include "core/objects/ComponentSingleton.h"

// The state of the home screen. Start-up adds it to the main object.
class HomeManager : public ComponentSingleton<HomeManager> {
 public:
  // While the home screen is there: asks the server anew for what it shows.
  void AgainGetHome() {}

  COMPONENT(HomeManager, ComponentSingleton<HomeManager>)
};
