#pragma once

#include "Motion.h"

namespace figures {

// Where the bones of a figure are in a pose, each in its parent.
struct Stance {
  Stance(const Rig& rig, const MotionPose& pose);

  std::vector<engine::Quaternion> rotations;
  engine::Vector3 hip; // the only bone that moves; the others turn
};

} // namespace figures
