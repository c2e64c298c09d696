/*
 * Keeps the local pose found at the first update and lays it anew in each one: offset from the
 * parent's position, but turned by a higher ancestor's rotation. ResetTransform gives that pose
 * back, and the next update reads it again.
 */
#include "stage/rig/TransformGrandParentRotation.h"

#include "engine/objects/FramePlace.h"

namespace Kavik {
namespace {

const engine::PlacedInFrame<TransformGrandParentRotation> transformGrandParentRotationPlace(engine::FramePlace::Held);

} // namespace

void TransformGrandParentRotation::Setup() {
  basePosition_ = Object().LocalPosition();
  baseRotation_ = Object().LocalRotation();
  engine::SceneObject* above = &Object();
  // With 2 it goes to the parent and then to its parent; a shorter chain ends at the topmost
  // object.
  for (int i = 0; i < groundParentFollowCount && above->Parent(); i++) above = above->Parent();
  grandParent_ = above;
  isSetuped_ = true;
}

void TransformGrandParentRotation::OnUpdate() {
  if (!isSetuped_) Setup();
  const engine::SceneObject* parent = Object().Parent();
  if (!parent || !grandParent_) return;
  const engine::Quaternion rotation = grandParent_->Rotation();
  Object().SetPosition(parent->Position() + rotation * basePosition_);
  Object().SetRotation(rotation * baseRotation_);
}

void TransformGrandParentRotation::ResetTransform() {
  if (!std::exchange(isSetuped_, false)) return;
  grandParent_ = nullptr;
  Object().SetLocalPosition(basePosition_);
  Object().SetLocalRotation(baseRotation_);
}

} // namespace Kavik
