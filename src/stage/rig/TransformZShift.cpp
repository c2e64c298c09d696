#include "stage/rig/TransformZShift.h"

#include "core/math/Math.h"
#include "engine/objects/FramePlace.h"

namespace Kavik {
namespace {

// Behind the stage camera: after a cut it would else follow the old view for a frame.
const engine::PlacedInFrame<TransformZShift> transformZShiftPlace(engine::FramePlace::TurnedToCamera);

} // namespace

void TransformZShift::OnUpdate() {
  if (SetupTargetCamera() && !basePosition_) basePosition_ = Object().LocalPosition();
  const engine::SceneObject* camera = targetCameraTransform();
  if (!camera) return;
  Object().SetLocalPosition(*basePosition_);
  engine::Vector3 direction = -camera->Forward();
  if (shiftTarget == ShiftTarget::Camera) {
    direction = camera->Position() - Object().Position();
    Math::Normalize(direction);
  }
  Object().SetLocalPosition(*basePosition_ + conjugate(Object().Rotation()) * direction * shiftDistance);
}

void TransformZShift::ResetTransform() {
  if (basePosition_) Object().SetLocalPosition(*basePosition_);
  basePosition_.reset();
  ForgetTargetCamera();
}

} // namespace Kavik
