#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Tension points fly from the order that gave them to the panel that counts them. Only there the panel counts them.
class InGameGetOrderTpFx : public engine::Component {
 public:
  // From and to places in the world.
  void Play(const engine::Vector3& begin, const engine::Vector3& end);

  COMPONENT(InGameGetOrderTpFx, Component)

 private:
  engine::Task<> DoPlay(engine::Vector3 begin, engine::Vector3 end);
  static void OnComplete();
};
