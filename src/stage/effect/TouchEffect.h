/*
 * Watches for new touches in each frame and keeps at most one pending effect while the asset
 * loads.
 */
#pragma once

#include "engine/math/Vectors.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

// Shows a ripple wherever the screen is touched.
class TouchEffect : public engine::Component {
 public:
  static constexpr const char* name = "ef_10000000";

  void PopEffect(const engine::Vector2& screen_point);

  void OnFrame() override;

 private:
  // Takes the point by value, as the task outlives the call.
  engine::Task<> WaitLoadEffect(engine::Vector2 screen_point);

  engine::TaskHandle waitLoadEffect_;

  COMPONENT_CLASS(TouchEffect, Component)
};
