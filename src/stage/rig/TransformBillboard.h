#pragma once

#include "stage/rig/TransformCameraBasedModifierBase.h"

namespace Kavik {

enum class BillboardLookAtTarget : int32_t { Screen, Camera };
ENUM_NAMES(BillboardLookAtTarget, Screen, Camera)
enum class BillboardType : int32_t { Normal = 0, AxisY = 20 };
ENUM_NAMES(BillboardType, Normal, AxisY)

// Always turns its face to the viewer.
class TransformBillboard : public TransformCameraBasedModifierBase {
 public:
  using LookAtTarget = BillboardLookAtTarget;
  using Type = BillboardType;

  LookAtTarget lookAtTarget = LookAtTarget::Screen; // against the camera's direction, or to where it is
  Type type = Type::Normal;                         // AxisY: stays upright

  void OnUpdate() override;
  void ResetTransform() override;

  COMPONENT(TransformBillboard, TransformCameraBasedModifierBase, lookAtTarget, type)
};

} // namespace Kavik
