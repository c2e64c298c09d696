#pragma once

#include "engine/objects/SceneObject.h"

// Turns each particle of the system beside it to where it flies; their emitters have the facing Free.
class ParticleLookAtVelocity : public engine::Component {
 public:
  engine::Vector3 upwards{0, 1, 0}; // zero: as the object stands
  bool screwRotation = false;       // one that spins turns like a screw, ever slower; else it is only tilted

  void OnLateFrame() override;

  COMPONENT(ParticleLookAtVelocity, Component, upwards, screwRotation)
};
