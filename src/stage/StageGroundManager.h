#pragma once

#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"

// Loads the places in which characters stand.
class StageGroundManager : public ComponentSingleton<StageGroundManager> {
 public:
  void Reset() {}
  engine::Task<> DoLoadStageScene(std::string /*name*/) { return {}; }

  bool isColorAnime = false; // the colour of the ground is changing
  void ResetColor(float /*time*/) {}

  COMPONENT(StageGroundManager, ComponentSingleton<StageGroundManager>)
};
