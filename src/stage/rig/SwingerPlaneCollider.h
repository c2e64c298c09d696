#pragma once

#include "engine/objects/SceneObject.h"

namespace Kavik {

// A plane that the chains of SwingerRoot don't pass, such as the ground. It follows its object from one physics step to
// the next.
class SwingerPlaneCollider : public engine::Component {
 public:
  engine::Vector3 localNormal{0, 1, 0};
  float localOffset = 0; // along the normal

  void GetParam(engine::Vector3& position, engine::Vector3& normal);

  void OnPhysicsStep() override { isCalcd_ = false; }

  COMPONENT(SwingerPlaneCollider, Component, localNormal, localOffset)

 private:
  bool isCalcd_ = false; // since the last physics step
  engine::Vector3 calcdNormal_{0, 0, 0};
  engine::Vector3 calcdPosition_{0, 0, 0};
};

} // namespace Kavik
