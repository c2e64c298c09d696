#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Adds the managers of the game to its object once AppInitializer has loaded what they need, and ends itself. Main adds
// it to its object.
class GameInitializer : public engine::Component {
 public:
  void OnFirstFrame() override { StartTask(Initialize()); }

  COMPONENT(GameInitializer, Component)

 private:
  engine::Task<> Initialize();
};
