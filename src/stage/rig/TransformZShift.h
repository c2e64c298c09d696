#pragma once

#include "stage/rig/TransformCameraBasedModifierBase.h"

namespace Kavik {

enum class ZShiftTarget : int32_t { Camera, Screen };
ENUM_NAMES(ZShiftTarget, Camera, Screen)

// Brings its object nearer to the viewer, so that it is drawn before what it would touch.
class TransformZShift : public TransformCameraBasedModifierBase {
 public:
  using ShiftTarget = ZShiftTarget;

  ShiftTarget shiftTarget = ShiftTarget::Camera; // to where the camera is, or against its direction
  float shiftDistance = 0.25f;

  void OnUpdate() override;
  void ResetTransform() override;

  COMPONENT(TransformZShift, TransformCameraBasedModifierBase, shiftTarget, shiftDistance)

 private:
  std::optional<engine::Vector3> basePosition_; // without the shift
};

} // namespace Kavik
