#pragma once

#include "engine/motion/Animator.h"

// Stands beside an animator and tells somebody elsewhere when to say where hands and looks go.
class IKEventCall final : public engine::Component, public engine::IIkHandler {
 public:
  engine::Callback<void()> onAnimatorIK;

  void OnIKPass(engine::Animator& /*animator*/) override { onAnimatorIK(); }

  COMPONENT(IKEventCall, Component)
};
