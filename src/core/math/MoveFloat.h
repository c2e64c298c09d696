#pragma once

#include "engine/math/Scalars.h"

// A number on its way to a target, at a steady speed per second.
struct MoveFloat {
  float now = 0;
  float target = 0;
  float speed = 0;

  bool isMoving() const { return now != target; }
  // Stops exactly at the target.
  float Update(float dt) { return now = engine::MoveTowards(now, target, speed * dt); }
};
