#pragma once

#include <cstdint>
#include <string>

#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"

// Shows the stamps that one player sends, each as a balloon.
class StampBalloonPool : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_CloneBaseObject; // what a balloon looks like
  int32_t poolSize = 3;
  engine::Vector2 moveVelocityOverride{0, 0}; // how far the older balloons move aside; zero for their own width
  bool isReverseHorizontal = false;           // to the left

  void SetPlayer(const std::string& /*name*/, const engine::Color& /*color*/) {}
  void Play(int32_t /*stampid*/) {}

  void OnCreated() override {
    if (go_CloneBaseObject) go_CloneBaseObject->SetActive(false);
  }

  COMPONENT(StampBalloonPool, Component, go_CloneBaseObject, poolSize, moveVelocityOverride)
};
