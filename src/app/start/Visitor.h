#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Plays the game in somebody's place, for pictures and tests: taps buttons by the names of their objects, each as soon
// as it can be touched and the pages rest. Among them "back" is the device's back key, a name with ".png" takes a
// picture, and "quit" ends the game.
class Visitor : public engine::Component {
 public:
  static void Send(const std::string& steps); // with commas between them

  void OnFirstFrame() override { StartTask(Visit()); }

  COMPONENT(Visitor, Component)

 private:
  engine::Task<> Visit();
  engine::Task<> Tap(std::string name);

  std::vector<std::string> steps_;
};
