#pragma once

#include "engine/objects/SceneObject.h"

namespace Kavik {

// Spheres that the chains of SwingerRoot don't enter. They follow their bones from one physics step to the next.
class SwingerSphereCollider : public engine::Component {
 public:
  struct Data {
    engine::Ref<engine::SceneObject> transform; // null: the collider's own object
    float radius = 0.5f;
    std::vector<engine::Vector3> offsets; // of the centres, as seen from it

    float scaledRaduis = 0; // in the world
    std::vector<engine::Vector3> worldPosList;

    DESCRIBE(Data, transform, radius, offsets)
  };
  std::vector<Data> datas;

  void UpdateParams();
  void UpdateScaledRaduis();

  void OnFirstFrame() override { UpdateScaledRaduis(); }
  void OnPhysicsStep() override { isCalcd_ = false; }

  COMPONENT(SwingerSphereCollider, Component, datas)

 private:
  bool isCalcd_ = false; // since the last physics step
};

} // namespace Kavik
