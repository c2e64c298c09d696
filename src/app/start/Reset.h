#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Throws away every manager, pool and loaded bundle and starts the game anew. Loading the scene "Reset" does it. What
// the player and the servers know of each other stays, unless Main::initializePelmo says otherwise.
class Reset : public engine::Component {
 public:
  // Makes the scene known.
  static void RegisterScene();

  void OnFirstFrame() override { StartTask(Start()); }

  COMPONENT(Reset, Component)

 private:
  engine::Task<> Start();
};
