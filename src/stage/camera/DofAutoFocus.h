#pragma once

#include "engine/draw/Camera.h"
#include "engine/objects/SceneObject.h"

// Keeps the main camera's depth of field on a target. The render manager puts it on that camera.
class DofAutoFocus : public engine::Component {
 public:
  engine::Ref<engine::Camera> targetCamera;
  engine::Ref<engine::SceneObject> focusTarget; // null: all far things are sharp
  engine::Vector3 focusOffsetVec;
  float focusOffsetDistance = 0;

  void OnCreated() override;
  void OnLateFrame() override;

  COMPONENT(DofAutoFocus, Component)
};
