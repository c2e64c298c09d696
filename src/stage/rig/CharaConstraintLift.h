#pragma once

#include "engine/objects/SceneObject.h"

// Shifts bones when a limb is raised, by the angle between its own x and the trunk's: a shoulder goes up with its arm.
class CharaConstraintLift : public engine::Component {
 public:
  float minAngle = 43; // degrees: here the bones are shifted by all of moveValue,
  float maxAngle = 180;
  float baseAngle = 90; // and here not at all
  engine::Vector3 moveValue{0.07f, 0, 0};
  engine::Ref<engine::SceneObject> trunk;
  std::vector<engine::Ref<engine::SceneObject>> targets;

  void OnCreated() override;
  void OnLateFrame() override;

  COMPONENT(CharaConstraintLift, Component, minAngle, maxAngle, baseAngle, moveValue, trunk, targets)

 private:
  std::vector<engine::Vector3> defaultTargetPoss_;
};
