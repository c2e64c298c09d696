/*
 * Finds the camera that a modifier follows: one that was set comes first, then the answer of
 * GetTargetCamera or, without such a callback, the first running camera.
 */
#include "stage/rig/TransformCameraBasedModifierBase.h"

#include <algorithm>

#include "engine/objects/World.h"

namespace Kavik {

engine::Camera* TransformCameraBasedModifierBase::DefaultGetTargetCamera() {
  const auto cameras = engine::World::Current().GetAll<engine::Camera>();
  const auto found = std::ranges::find_if(cameras, &engine::Camera::IsRunning);
  return found != cameras.end() ? *found : nullptr;
}

void TransformCameraBasedModifierBase::SetTargetCamera(engine::Camera* camera) {
  if (camera == targetCamera()) return;
  // Has to come before the assignment: an override may forget both cameras, as
  // TransformBillboard's does.
  ResetTransform();
  changeCamera_ = camera;
}

bool TransformCameraBasedModifierBase::SetupTargetCamera() {
  if (targetCamera_) return false;
  targetCamera_ = std::exchange(changeCamera_, nullptr);
  if (!targetCamera_) targetCamera_ = GetTargetCamera ? GetTargetCamera(*this) : DefaultGetTargetCamera();
  return bool(targetCamera_);
}

} // namespace Kavik
