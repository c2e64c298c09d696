#pragma once

#include <memory>

#include "engine/base/Value.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "stage/behavior/TaskInfo.h"

namespace Kavik::BehaviorTree {

enum class ActionType : int32_t { Once, Loop };
ENUM_NAMES(ActionType, Once, Loop)

// Drives its object by a tree of tasks. Step by step it goes down to a task that acts, waits for it, and tells the
// result to the task above, which chooses what comes next. Branches that run side by side are threads: they take turns
// within a frame.
//
// One that a template gives a tree begins with its first frame; others load or get theirs and are activated.
class Behavior : public engine::Component {
 public:
  engine::Ref<BehaviorTreeData> behaviorTreeData;
  ActionType actionType = ActionType::Loop;

  Behavior();
  ~Behavior() override;

  bool isActive() const { return isActive_; }
  bool isPause() const { return isPause_; }
  TaskResult resultOnEnd() const { return resultOnEnd_; } // of the last end step

  // Ends when the tree is there.
  engine::Task<> LoadAndInitialize(std::string asset_path);
  // A tree with unknown kinds of tasks is refused: the log tells, and there is none then.
  void Initialize(BehaviorTreeData* tree);

  void Activate(ActionType action_type, engine::Callback<void()> on_once_complete = nullptr);
  // Runs through the whole tree in this call, with these steps only. Nothing waits or runs beside.
  void ActivateImmediate(bool isBegin, bool isEnd, bool isFinalize, bool isChildEnd);
  void Inactivate();
  // Ends a single run; one that repeats begins anew.
  void Abort();
  void Clear();
  // The time between them doesn't count.
  void Pause();
  void Restart();

  // For a task, which keeps its working values so.
  void SetTaskIntParameter(int task_id, int value);
  void SetTaskFloatParameter(int task_id, float value);

  // A part of the variable's name is enough; the first one that fits counts. 0, false or an empty text without one.
  int GetIntVariableValue(std::string_view variable_name) const;
  float GetFloatVariableValue(std::string_view variable_name) const;
  bool GetBoolVariableValue(std::string_view variable_name) const;
  std::string_view GetStringVariableValue(std::string_view variable_name) const;
  // False when there is none, or one of another type.
  bool SetVariableValue(std::string_view variable_name, const engine::Value& value);

  void OnFirstFrame() override;
  void OnFrame() override;

  COMPONENT(Behavior, Component, behaviorTreeData, actionType)

 private:
  struct Task;
  struct Thread;
  struct Child {
    Task* task = nullptr;
    bool isTaken = false; // it runs or has run
  };

  // The tree as it runs
  bool PreDeploy(int record, Thread& thread, Task* parent);
  bool PreDeployThread(int record, Task* parent, Task* owner, bool isLowPriority);

  // Down
  void StartTree(ActionType action_type, engine::Callback<void()> on_once_complete);
  bool ActivateThread(Thread& thread);
  TaskResult ActivateTask(Task& task, Thread& thread);
  bool StartChildThreads(Task& task);
  void StepThread(Thread& thread);
  TaskResult UpdateTasks(Thread& thread);
  TaskResult TakeNext(Task& task);
  Child* ChooseChild(Task& task) const;
  bool Holds(const TransitionData& transition) const;
  void TakeOver(Thread& thread);

  // Up
  TaskResult GoBack(Task& task);
  TaskResult EndChild(const Task& task);
  void FinishThread(Thread& thread);
  void AbortTask(Task& task);
  void InactivateThread(Thread& thread, bool isEnd);
  void BackRootTask();

  TaskResult Run(TaskInfo::Step step, const Task& task);
  const VariableParaemter* FindVariable(std::string_view name, VariableType type) const;

  std::vector<std::unique_ptr<Thread>> threads_; // the first one begins at the root
  std::vector<VariableParaemter> variables_;
  std::vector<int> ignoreTaskIdList_; // never again
  engine::Callback<void()> onOnceComplete_;
  bool isActive_ = false;
  bool isPause_ = false;
  bool isLastChildFinish_ = false; // the last task had no children and succeeded
  TaskResult resultOnEnd_ = TaskResult::None;

  struct {
    bool begin = true, update = true, end = true, finalize = true, childEnd = true, subThread = true;
  } enabled_; // steps
};

} // namespace Kavik::BehaviorTree
