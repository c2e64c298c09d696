#pragma once

#include "app/start/Reset.h"
#include "engine/objects/Scene.h"

// A reset of the game would take everything away from under a test: as long as this lives, resets are only counted.
// Made when there has been a scene, since the first one makes the game's own known.
class CountedResets {
 public:
  CountedResets() {
    count_ = 0;
    engine::Scene::Register("Reset", [](engine::Scene&) { count_++; });
  }
  ~CountedResets() { Reset::RegisterScene(); }
  CountedResets(const CountedResets&) = delete;
  CountedResets& operator=(const CountedResets&) = delete;

  int Count() const { return count_; }

 private:
  static inline int count_ = 0;
};
