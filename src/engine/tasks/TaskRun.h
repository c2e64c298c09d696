#pragma once

#include "engine/tasks/Task.h"

namespace engine {

// One started task with all that it awaits. Made by StartTask and stepped by the scheduler,
// or made and stepped by the hand of whoever holds it.
class TaskRun final : public Tracked {
 public:
  explicit TaskRun(Task<void> task, Tracked* host = nullptr);
  ~TaskRun() override;

  bool IsRunning() const { return leaf_ != nullptr; }
  // Runs on to the next wait when that for which it waits has come; gives IsRunning.
  bool Step(Wait::Phase phase = Wait::Phase::Tasks);
  // Destroys the task. One that stops itself first runs on to its next wait.
  void Stop();

 private:
  friend class Tracked;
  friend class TaskPromise;
  friend class TaskScheduler;
  friend class Wait;

  bool IsDue(Wait::Phase phase);
  void Advance();
  void LeaveOrphans();
  void Unlink();
  void End();

  static TaskRun* current_;

  Task<void> task_;
  TaskPromise* leaf_ = nullptr; // the innermost task: the one to go on with
  Wait* wait_ = nullptr;        // set while the leaf waits for something else than a task of its own
  std::exception_ptr waitError_;
  OwnerMark host_;
  TaskRun* previous_ = nullptr; // among the tasks of one host
  TaskRun* next_ = nullptr;
  Tracked* linkedTo_ = nullptr;
  uint64_t startFrame_ = 0;
  bool steps_ = false;
  bool stops_ = false;
};

} // namespace engine
