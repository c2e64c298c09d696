#pragma once

#include "engine/objects/SceneObject.h"

// Carries the particles beside it along an arc from one point of the world to another.
class TargetLine : public engine::Component {
 public:
  struct Settings {
    engine::Vector3 startPosition{0, 0, 0};
    engine::Vector3 endPosition{0, 0, 0};
    float moveTime = 0.5f; // seconds
    float arcHeight = 1;
    DESCRIBE(Settings, startPosition, endPosition, moveTime, arcHeight)
  };

  Settings settings;

  // Starts a flight. Before the first one nothing moves.
  void Setup(const Settings& settings);

  void OnFrame() override;

 private:
  bool isFlying_ = false;
  float execTime_ = 0;

  COMPONENT(TargetLine, Component, settings)
};
