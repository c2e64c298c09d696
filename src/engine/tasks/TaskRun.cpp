/*
 * Drives a chain of coroutines that await each other as one run. leaf_ is the innermost: Enter
 * moves it inwards, Finish back out to the awaiter, and a Wait halts the run by putting itself
 * into wait_. These hooks find their run through current_, which is set while Advance resumes. End
 * unlinks the run from its host, destroys the coroutines and reports an error that nobody caught.
 */
#include "engine/tasks/TaskRun.h"

#include "engine/base/Hold.h"
#include "engine/tasks/TaskScheduler.h"

namespace engine {

TaskRun* TaskRun::current_ = nullptr;

TaskRun::TaskRun(Task<void> task, Tracked* host) : task_(std::move(task)) {
  if (task_.handle_) leaf_ = &task_.handle_.promise();
  if (!host) return;
  host_ = OwnerMark(host);
  linkedTo_ = host;
  next_ = host->tasks_;
  if (next_) next_->previous_ = this;
  host->tasks_ = this;
}

TaskRun::~TaskRun() {
  End();
}

bool TaskRun::Step(Wait::Phase phase) {
  // steps_ keeps a task from being resumed from within its own step.
  if (!leaf_ || steps_) return IsRunning();
  RunningGuard running;
  LeaveOrphans();
  // leaf_ is empty here when the outermost task has lost its object, as nobody awaits that one.
  if (!leaf_) End();
  if (leaf_ && IsDue(phase)) Advance();
  return IsRunning();
}

bool TaskRun::IsDue(Wait::Phase phase) {
  // No wait is left after LeaveOrphans, so the awaiting task goes on in the Tasks phase.
  if (!wait_) return phase == Wait::Phase::Tasks;
  if (wait_->phase != phase) return false;
  bool ready = true;
  steps_ = true; // the condition lies in the task's own frame and may stop it
  try {
    ready = wait_->Ready();
  } catch (...) {
    // ready stays true: the task is resumed, and await_resume throws the error inside it.
    waitError_ = std::current_exception();
  }
  steps_ = false;
  if (stops_) End();
  return ready && leaf_;
}

void TaskRun::Advance() {
  ScopedValue current(current_, this);
  steps_ = true;
  // Awaiting a task or finishing one just moves leaf_, so the loop goes on until a Wait sets this
  // again or no task is left.
  wait_ = nullptr;
  while (leaf_ && !wait_) leaf_->self.resume();
  steps_ = false;
  if (!leaf_ || stops_ || !host_.Alive()) End();
}

// A member task ends with its object: the outermost such task fails, and with it go the tasks that it awaits.
void TaskRun::LeaveOrphans() {
  TaskPromise* orphan = nullptr;
  // From the inside out, so the last match is the outermost. When A awaits B and B awaits C, and B
  // and C are orphans, B fails and A goes on.
  for (TaskPromise* task = leaf_; task; task = task->awaiter) {
    if (!task->ObjectLives()) orphan = task;
  }
  if (!orphan) return;
  orphan->error = std::make_exception_ptr(NullReference());
  wait_ = nullptr;
  leaf_ = orphan->awaiter;
}

void TaskRun::Stop() {
  if (steps_) {
    stops_ = true;
  } else {
    End();
  }
}

void TaskRun::Unlink() {
  if (!linkedTo_) return;
  (previous_ ? previous_->next_ : linkedTo_->tasks_) = next_;
  if (next_) next_->previous_ = previous_;
  linkedTo_ = nullptr;
}

void TaskRun::End() {
  Unlink();
  leaf_ = nullptr;
  wait_ = nullptr;
  if (!task_) return;
  Task<void> ended = std::move(task_); // its locals may ask whether this run still goes on
  if (std::exception_ptr error = ended.handle_.promise().error) {
    try {
      std::rethrow_exception(error);
    } catch (const NullReference&) {
      if (ended.handle_.promise().ObjectLives()) ReportFailure("task");
    } catch (...) {
      ReportFailure("task");
    }
  }
}

void TaskPromise::Finish() noexcept {
  TaskRun::current_->leaf_ = awaiter;
}

void TaskPromise::Enter(TaskPromise& awaitedBy) {
  awaiter = &awaitedBy;
  TaskRun::current_->leaf_ = this;
}

void Wait::await_suspend(std::coroutine_handle<>) {
  TaskRun::current_->wait_ = this;
}

void Wait::await_resume() {
  if (TaskRun::current_->waitError_) std::rethrow_exception(std::exchange(TaskRun::current_->waitError_, nullptr));
}

TaskHandle::TaskHandle(TaskRun* run) : run_(run) {}

bool TaskHandle::IsRunning() const {
  TaskRun* run = run_.Get();
  return run && run->IsRunning();
}

void TaskHandle::Stop() {
  if (TaskRun* run = run_.Get()) run->Stop();
}

TaskHandle Tracked::StartTask(Task<void> task) {
  if (!task) return TaskHandle();
  return TaskScheduler::instance().Start(std::move(task), this);
}

void Tracked::EndTasks() {
  // Unlinked before it is stopped: a run in the midst of its step just notes the stop, and would
  // stay at the head of this list for ever.
  while (TaskRun* task = tasks_) {
    task->Unlink();
    task->Stop();
  }
}

} // namespace engine
