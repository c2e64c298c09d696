#pragma once

#include "core/events/AnimEventData.h"
#include "engine/motion/Animator.h"

// Holds what was loaded for the stage object beside it. Classes for battles and stories do the loading.
class ObjectLoader : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> model;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::AnimatorController> animController;
  engine::Ref<AnimEventData> animEventData;

  COMPONENT(ObjectLoader, Component)
};
