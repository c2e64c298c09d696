#pragma once

#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"

// Runs tasks for whoever has no component to run them on; they end with it.
class ResumableTaskRunner : public ComponentSingleton<ResumableTaskRunner> {
 public:
  // Starts nothing while there is no runner.
  static engine::TaskHandle StartTask(engine::Task<> task) {
    return isValid() ? instance()->Tracked::StartTask(std::move(task)) : engine::TaskHandle();
  }
  static void StopTask(engine::TaskHandle task) { task.Stop(); }

  COMPONENT(ResumableTaskRunner, ComponentSingleton<ResumableTaskRunner>)
};
