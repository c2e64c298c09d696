#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Plays the game in somebody's place, for pictures and tests: taps buttons by the names of their objects, each as soon
// as a finger could reach it. Among them "@HomeTop" waits for a page, "back" is the device's back key, "=Mira" types a
// name, one with ".png" takes a picture, "reset" starts the game anew, and "quit" ends it.
class Visitor : public engine::Component {
 public:
  static void Send(const std::string& steps); // with commas between them

  void OnCreated() override;
  void OnFirstFrame() override { StartTask(Visit()); }

  COMPONENT(Visitor, Component)

 private:
  engine::Task<> Visit();
  engine::Task<> Tap(std::string name);
  void Do(std::function<void()> input) { inputs_.push_back(std::move(input)); }
  void TellInput();

  std::vector<std::string> steps_;
  std::deque<std::function<void()>> inputs_; // one a frame
  engine::Connection frames_;
};
