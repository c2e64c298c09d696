#pragma once

#include "engine/motion/Animator.h"

namespace Kavik {

// Stands beside an animator and leaves it to somebody elsewhere to move as its clips say.
class AnimatorMoveTransfer final : public engine::Component, public engine::IRootMotionHandler {
 public:
  void SetOwner(engine::IRootMotionHandler* owner) { owner_ = owner; }

  void OnRootMotion(engine::Animator& animator) override {
    if (auto* owner = owner_.Get()) owner->OnRootMotion(animator);
  }

 private:
  engine::Ref<engine::IRootMotionHandler> owner_;

  COMPONENT(AnimatorMoveTransfer, Component)
};

} // namespace Kavik
