#pragma once

#include "engine/base/Callback.h"
#include "engine/draw/Camera.h"
#include "stage/rig/TransformModifierBase.h"

namespace Kavik {

// A modifier that follows a camera.
class TransformCameraBasedModifierBase : public TransformModifierBase {
 public:
  // Which camera a modifier follows that was given none. RenderManager puts its own answer here; while there is none,
  // the first camera of the scenes that draws counts.
  static inline engine::Callback<engine::Camera*(TransformCameraBasedModifierBase&)> GetTargetCamera;
  static engine::Camera* DefaultGetTargetCamera();

  engine::Camera* targetCamera() const { return changeCamera_ ? changeCamera_.Get() : targetCamera_.Get(); }
  // Puts the object back; the next update follows the new camera.
  void SetTargetCamera(engine::Camera* camera);

  COMPONENT(TransformCameraBasedModifierBase, TransformModifierBase)

 protected:
  // Whether it follows a camera only from now on.
  bool SetupTargetCamera();
  void ForgetTargetCamera() { targetCamera_ = changeCamera_ = nullptr; }
  const engine::SceneObject* targetCameraTransform() const {
    return targetCamera_ ? &targetCamera_->Object() : nullptr;
  }

 private:
  engine::Ref<engine::Camera> targetCamera_;
  engine::Ref<engine::Camera> changeCamera_; // takes its place at the next update
};

} // namespace Kavik
