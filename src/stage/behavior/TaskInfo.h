#pragma once

#include "core/utility/Flags.h"
#include "stage/behavior/BehaviorTreeData.h"

namespace Kavik::BehaviorTree {

class Behavior;

enum class TaskType : int32_t { None, Root, GroupRoot, Exit, Action, Conditional, Composite, Decorator, State };

enum class TaskResult : int32_t {
  None,
  Success,  // go on
  Failed,   // over; back to the task above
  Continue, // wait for the next frame
};

enum class TaskOptionFlag : int32_t {
  None = 0,
  ChildRandom = 1,
  BackToRoot = 2,
  ExitGroup = 4,
  MultiThreadChild = 8,        // its children run side by side
  MultiThreadLowPriority = 16, // waits beside its later siblings and takes over from them once it acts
  ExecOnce = 32,               // never again after a success
  Inactive = 64,               // passed over
};

enum class MultiTaskPolicy : int32_t { EndOne, EndAll };

// What a task is told of itself: its own parameters, its times and two values to work with.
struct TaskParameter {
  const BehaviorTreeData* data = nullptr;
  int nodeUID = 0;
  int taskId = 0;            // by which it sets its values: Behavior::SetTaskFloatParameter
  double taskBeginTime = 0;  // seconds of the game
  double totalPauseTime = 0; // since then
  double beginPauseTime = 0;
  int workInt = 0;
  float workFloat = 0;
  int intIndex = 0, intNum = 0;
  int floatIndex = 0, floatNum = 0;
  int stringIndex = 0, stringNum = 0;

  TaskParameter() = default;
  TaskParameter(const BehaviorTreeData& data, int taskId, int record);

  // 0 or an empty text for a parameter that it doesn't have.
  int GetInt(int i) const { return Has(i, intNum) ? data->GetInt(int64_t{intIndex} + i) : 0; }
  float GetFloat(int i) const { return Has(i, floatNum) ? data->GetFloat(int64_t{floatIndex} + i) : 0; }
  std::string_view GetString(int i) const {
    return Has(i, stringNum) ? data->GetString(int64_t{stringIndex} + i) : std::string_view();
  }

  void Begin();
  void BeginPause();
  void CalcTotalPauseTime();
  double PlayedTime() const; // since it began, without pauses

 private:
  static bool Has(int i, int count) { return i >= 0 && i < count; }
};

// A kind of task: what it does at each step. Steps that it doesn't have succeed.
struct TaskInfo {
  using Step = TaskResult (*)(Behavior& behavior, const TaskParameter& parameter);
  // After a child, with its result and the number of children that are left.
  using ChildStep = TaskResult (*)(Behavior& behavior, const TaskParameter& parameter, TaskResult result, int left);

  std::string_view type; // its name; empty for what is no task
  TaskType taskType = TaskType::None;
  int typeId = 0;
  ChildStep onChildEnd = nullptr;       // Failed ends the task
  ChildStep onChildEndResult = nullptr; // its own result
  Step onBegin = nullptr;
  Step onUpdate = nullptr; // in each frame
  Step onEnd = nullptr;
  Step onFinalize = nullptr; // Continue begins it again
};

// All kinds of tasks.
namespace Utility {

// Of several with one type id the first one counts.
void AddTask(const TaskInfo& info);
// An empty one, and an error in the log, for an id that nobody has.
TaskInfo GetTaskInfoByTypeId(int typeId);

} // namespace Utility
} // namespace Kavik::BehaviorTree

template <>
inline constexpr bool IsFlags<Kavik::BehaviorTree::TaskOptionFlag> = true;
