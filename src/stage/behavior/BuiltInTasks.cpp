/*
 * Gives the built-in kinds of tasks as a table of steps that Behavior calls. The steps keep no
 * state of their own: a drawn time or a count goes through the behavior into the task's workFloat
 * or workInt, where a later step reads it. After a child ends, onChildEnd answers whether the
 * parent goes on, with Failed to end it, and onChildEndResult gives the parent's own result.
 */
#include "stage/behavior/BuiltInTasks.h"

#include "core/objects/DebugLog.h"
#include "engine/math/Random.h"
#include "stage/behavior/Behavior.h"

namespace Kavik::BehaviorTree {
namespace {

using enum TaskResult;

// Steps after a child

TaskResult GoOn(Behavior&, const TaskParameter&, TaskResult, int) {
  return Success;
}
TaskResult TakeResult(Behavior&, const TaskParameter&, TaskResult child, int) {
  return child;
}
TaskResult Fail(Behavior&, const TaskParameter&, TaskResult, int) {
  return Failed;
}
TaskResult Invert(Behavior&, const TaskParameter&, TaskResult child, int) {
  return child == Success ? Failed : child == Continue ? Continue : Success;
}

// Tries its children until one succeeds.
TaskResult SelectorChildEnd(Behavior&, const TaskParameter&, TaskResult child, int) {
  // Turned round, because Failed here only means that no further child is run; SelectorResult
  // still gives the parent Success.
  return child == Success ? Failed : Success;
}
TaskResult SelectorResult(Behavior&, const TaskParameter&, TaskResult child, int left) {
  // With three children, a failure of the second comes with left at 1 and the third is tried; a
  // failure of the third comes with left at 0 and fails the selector.
  return child == Failed && left == 0 ? Failed : Success;
}

// Runs its children until one fails.
TaskResult EndAtFailure(Behavior&, const TaskParameter&, TaskResult child, int) {
  return child == Failed ? Failed : Success;
}

TaskResult ParallelChildEnd(Behavior&, const TaskParameter& parameter, TaskResult child, int left) {
  switch (MultiTaskPolicy(parameter.GetInt(0))) {
    case MultiTaskPolicy::EndOne:
      return child;
    case MultiTaskPolicy::EndAll:
      // Of three children side by side, the first two to end come with left at 2 and 1 and get
      // Continue; the last one's result counts for all.
      return left == 0 ? child : Continue;
  }
  return Success;
}

// Steps of the task itself

TaskResult DrawTime(Behavior& behavior, const TaskParameter& parameter) {
  const float seconds = engine::Random::instance().Float(parameter.GetFloat(0), parameter.GetFloat(1));
  behavior.SetTaskFloatParameter(parameter.taskId, seconds);
  return Success;
}
TaskResult WaitTime(Behavior&, const TaskParameter& parameter) {
  return parameter.PlayedTime() < parameter.workFloat ? Continue : Success;
}
TaskResult LimitTime(Behavior&, const TaskParameter& parameter) {
  // Success while time is left, since Continue would keep UpdateTasks from the tasks below the
  // timer.
  return parameter.PlayedTime() < parameter.workFloat ? Success : Failed;
}

TaskResult Log(Behavior&, const TaskParameter& parameter) {
  if (!parameter.GetString(0).empty()) DebugLog::LogWarning("BehaviorTree", "{0}", parameter.GetString(0));
  return Success;
}

TaskResult DrawChance(Behavior&, const TaskParameter& parameter) {
  const int drawn = engine::Random::instance().Int(parameter.GetInt(0), parameter.GetInt(1));
  // The limit itself is a hit: with parameter 2 at 30, drawing 30 succeeds and 31 fails.
  return drawn <= parameter.GetInt(2) ? Success : Failed;
}

TaskResult CountRepeats(Behavior& behavior, const TaskParameter& parameter) {
  behavior.SetTaskIntParameter(parameter.taskId, parameter.GetInt(0));
  return Success;
}
TaskResult Repeat(Behavior& behavior, const TaskParameter& parameter) {
  const int left = parameter.workInt - 1;
  behavior.SetTaskIntParameter(parameter.taskId, left);
  // From a workInt of 3, left is 2 and Continue has GoBack begin the task again; from 1, left is 0
  // and it ends. A parameter of 0 still gives one run, as the count is checked only afterwards.
  return left >= 1 ? Continue : Success;
}

constexpr TaskInfo tasks[] = {
    {.type = "Root", .taskType = TaskType::Root, .typeId = 1, .onChildEndResult = TakeResult},
    {.type = "GroupRoot", .taskType = TaskType::GroupRoot, .typeId = 2, .onChildEndResult = TakeResult},
    {.type = "Exit", .taskType = TaskType::Exit, .typeId = 3},
    {.type = "GroupExit", .taskType = TaskType::Exit, .typeId = 4},
    {.type = "Wait", .taskType = TaskType::Action, .typeId = 11, .onBegin = DrawTime, .onUpdate = WaitTime},
    {.type = "DebugLog", .taskType = TaskType::Action, .typeId = 12, .onBegin = Log},
    {.type = "Selector",
     .taskType = TaskType::Composite,
     .typeId = 21,
     .onChildEnd = SelectorChildEnd,
     .onChildEndResult = SelectorResult},
    {.type = "Sequence",
     .taskType = TaskType::Composite,
     .typeId = 22,
     .onChildEnd = EndAtFailure,
     .onChildEndResult = EndAtFailure},
    {.type = "Parallel",
     .taskType = TaskType::Composite,
     .typeId = 23,
     .onChildEnd = ParallelChildEnd,
     .onChildEndResult = TakeResult},
    {.type = "Succession", .taskType = TaskType::Composite, .typeId = 24, .onChildEnd = GoOn, .onChildEndResult = GoOn},
    {.type = "Random", .taskType = TaskType::Conditional, .typeId = 31, .onBegin = DrawChance},
    {.type = "Success", .taskType = TaskType::Decorator, .typeId = 41, .onChildEndResult = GoOn},
    {.type = "Failure", .taskType = TaskType::Decorator, .typeId = 42, .onChildEndResult = Fail},
    {.type = "Inverter", .taskType = TaskType::Decorator, .typeId = 43, .onChildEndResult = Invert},
    {.type = "Repeater", .taskType = TaskType::Decorator, .typeId = 44, .onBegin = CountRepeats, .onFinalize = Repeat},
    {.type = "Timer", .taskType = TaskType::Decorator, .typeId = 45, .onBegin = DrawTime, .onUpdate = LimitTime},
};

} // namespace

// The span stays valid throughout the program, as the table has static storage.
std::span<const TaskInfo> BuiltInTasks() {
  return tasks;
}

} // namespace Kavik::BehaviorTree
