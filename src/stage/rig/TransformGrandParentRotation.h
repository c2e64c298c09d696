#pragma once

#include "stage/rig/TransformModifierBase.h"

namespace Kavik {

// Goes with its parent's place but turns with one further up, as if those between didn't turn.
class TransformGrandParentRotation : public TransformModifierBase {
 public:
  int32_t groundParentFollowCount = 2; // how far up that one is

  engine::SceneObject* grandParent() const { return grandParent_.Get(); }

  void OnUpdate() override;
  void ResetTransform() override;

  COMPONENT(TransformGrandParentRotation, TransformModifierBase, groundParentFollowCount)

 private:
  void Setup();

  bool isSetuped_ = false;
  engine::Ref<engine::SceneObject> grandParent_;
  engine::Vector3 basePosition_{0, 0, 0};
  engine::Quaternion baseRotation_;
};

} // namespace Kavik
