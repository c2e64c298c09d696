/*
 * Owns the started runs: Start takes a task to its first wait at once and keeps it if it still
 * runs, and Step visits the kept ones.
 */
#include "engine/tasks/TaskScheduler.h"

#include <algorithm>

namespace engine {

TaskScheduler& TaskScheduler::instance() {
  static auto* scheduler = new TaskScheduler;
  return *scheduler;
}

TaskHandle TaskScheduler::Start(Task<void> task, Tracked* host) {
  RunningGuard running;
  auto run = std::make_unique<TaskRun>(std::move(task), host);
  run->startFrame_ = frame_;
  run->Advance();
  if (!run->IsRunning()) return TaskHandle();
  TaskHandle handle(run.get());
  runs_.push_back(std::move(run));
  return handle;
}

void TaskScheduler::Step(Wait::Phase phase) {
  for (size_t i = 0, count = runs_.size(); i < count; i++) {
    TaskRun& run = *runs_[i]; // the list may grow meanwhile, the run stays where it is
    if (run.startFrame_ < frame_ || phase == Wait::Phase::EndOfFrame) run.Step(phase);
  }
  // Erased after the loop, as erasing within it would shift the indices. Until then ended runs
  // stay listed and their Step does nothing.
  if (phase == Wait::Phase::EndOfFrame) std::erase_if(runs_, [](const auto& run) { return !run->IsRunning(); });
}

} // namespace engine
