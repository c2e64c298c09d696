#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/tasks/TaskRun.h"

namespace engine {

// Steps every started task once a frame, in the order in which they came to their first wait. Lives as long as the
// process.
class TaskScheduler {
 public:
  static TaskScheduler& instance();

  TaskHandle Start(Task<void> task, Tracked* host);
  // The frame loop's two phases. A task is first stepped in the frame after its start.
  void BeginFrame() { frame_++; }
  void Step(Wait::Phase phase);

  size_t Count() const { return runs_.size(); }

 private:
  std::vector<std::unique_ptr<TaskRun>> runs_;
  uint64_t frame_ = 0;
};

} // namespace engine
