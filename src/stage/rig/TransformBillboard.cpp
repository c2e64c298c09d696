#include "stage/rig/TransformBillboard.h"

#include "engine/objects/FramePlace.h"

namespace Kavik {
namespace {

// Behind the stage camera: after a cut it would else follow the old view for a frame.
const engine::PlacedInFrame<TransformBillboard> transformBillboardPlace(engine::FramePlace::TurnedToCamera);

} // namespace

void TransformBillboard::OnUpdate() {
  SetupTargetCamera();
  const engine::SceneObject* camera = targetCameraTransform();
  if (!camera) return;
  engine::Vector3 direction =
      lookAtTarget == LookAtTarget::Camera ? camera->Position() - Object().Position() : -camera->Forward();
  if (type == Type::AxisY) direction.y = 0;
  if (engine::Normalized(direction) != engine::Vector3(0)) Object().SetRotation(engine::LookRotation(direction));
}

void TransformBillboard::ResetTransform() {
  if (targetCameraTransform()) Object().SetLocalRotation(engine::Quaternion());
  ForgetTargetCamera();
}

} // namespace Kavik
