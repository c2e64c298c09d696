/*
 * Places the target bones in each late frame at their stored starting positions plus a share of
 * moveValue, which falls in a straight line as the angle to the trunk grows.
 */
#include "stage/rig/CharaConstraintLift.h"

#include <algorithm>

#include "engine/objects/FramePlace.h"

using engine::SceneObject;

namespace {

const engine::PlacedInFrame<CharaConstraintLift> charaConstraintLiftPlace(engine::FramePlace::Bodies);

} // namespace

void CharaConstraintLift::OnCreated() {
  for (const auto& target : targets) {
    // An empty target still takes a slot, so that both lists keep the same indices.
    defaultTargetPoss_.push_back(target ? target->LocalPosition() : engine::Vector3(0));
  }
}

void CharaConstraintLift::OnLateFrame() {
  // Equal angles would make the division below one by zero.
  if (!trunk || baseAngle == minAngle) return;
  const float angle = engine::AngleBetween(-trunk->Right(), Object().Right());
  const float limited = std::max(minAngle, std::min(angle, maxAngle));
  // With the default angles, 43 degrees gives 1, 90 gives 0, and 180 gives 1 - 137 / 47, about
  // -1.9: the bones then move the other way.
  const float lift = 1 - (limited - minAngle) / (baseAngle - minAngle);
  for (size_t i = 0; i < defaultTargetPoss_.size(); i++) {
    if (SceneObject* target = targets[i].Get()) target->SetLocalPosition(defaultTargetPoss_[i] + moveValue * lift);
  }
}
