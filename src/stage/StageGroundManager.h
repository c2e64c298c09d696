#pragma once

#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"

// Loads the places in which characters stand.
class StageGroundManager : public ComponentSingleton<StageGroundManager> {
 public:
  void Reset() {}
  engine::Task<> DoLoadStageScene(std::string /*name*/) { return {}; }

  COMPONENT(StageGroundManager, ComponentSingleton<StageGroundManager>)
};
