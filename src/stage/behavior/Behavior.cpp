/*
 * Lays a flat tree out as threads of tasks and runs them frame by frame. Initialize must have
 * built the threads before Activate does anything; from then on OnFrame steps the active threads
 * in order of their index. StepThread goes down with TakeNext, which begins children, and up with
 * GoBack, which asks the parent through EndChild whether to go on. Threads share isActive_,
 * enabled_ and the ignore list, and reach one another through owner, childThreads and
 * childActiveThreads. A step can stop, pause or clear the tree, so OnFrame checks the state again
 * before each thread.
 */
#include "stage/behavior/Behavior.h"

#include <algorithm>
#include <deque>

#include "assets/load/AssetLoader.h"
#include "engine/math/Random.h"
#include "engine/text/Numbers.h"

namespace Kavik::BehaviorTree {

using enum TaskResult;
using Option = TaskOptionFlag;

// A task's state in the running tree. The parent and children links cross threads. StepThread
// reads result: Continue makes the thread wait, Failed sends it up, anything else lets it take a
// child.
struct Behavior::Task {
  TaskInfo info;
  TaskParameter parameter;
  Option options = Option::None;
  int record = 0;
  Thread* thread = nullptr;
  Task* parent = nullptr;
  std::vector<Child> children;
  std::vector<Thread*> childThreads; // end with it
  bool isActive = false;
  TaskResult result = None;

  int LeftCount() const { return static_cast<int>(std::ranges::count(children, false, &Child::isTaken)); }
  bool HasTaken() const { return std::ranges::count(children, true, &Child::isTaken) > 0; }
  void SetAllTaken(bool isTaken) {
    for (Child& child : children) child.isTaken = isTaken;
  }
  // Opens all children again but doesn't run the onBegin step: ActivateTask does that, while
  // GoBack calls Begin alone to repeat a task.
  void Begin() {
    isActive = true;
    result = None;
    SetAllTaken(false);
    parameter.Begin();
  }
};

// The index grows in the order of deployment and stands for priority: TakeOver stops running
// threads with a greater one.
struct Behavior::Thread {
  int index = 0;
  Task* owner = nullptr; // null for the first one
  bool isLowPriority = false;
  std::deque<Task> tasks; // keep their places

  bool isActive = false;
  bool isActionWait = false; // of low priority, and hasn't taken over yet
  Task* activeTask = nullptr;
  std::vector<Thread*> childActiveThreads; // that run for the active task

  void Clear() {
    isActionWait = isLowPriority;
    for (Task& task : tasks) task.isActive = false;
    // A thread can be without tasks: a child that should get its own thread but is of low priority
    // moves on to a second one, and the first stays empty.
    activeTask = tasks.empty() ? nullptr : &tasks.front();
    childActiveThreads.clear();
  }
  bool HasTakenOver() const { return isActive && isLowPriority && !isActionWait; }
  // To the task above, if that is one of the thread.
  void Leave(Task& task) {
    task.isActive = false;
    // With the parent in another thread this is null, which ends the loop of StepThread and so
    // finishes the thread.
    activeTask = task.parent && task.parent->thread == this ? task.parent : nullptr;
  }
};

// Defined here because Task and Thread are incomplete in the header, where the unique_ptrs
// couldn't delete them.
Behavior::Behavior() = default;
Behavior::~Behavior() = default;

engine::Task<> Behavior::LoadAndInitialize(std::string asset_path) {
  const auto load = Object().GetOrAdd<AssetLoader>().Load<BehaviorTreeData>(AssetPath(asset_path));
  while (load && load->isLoading()) co_await engine::NextFrame();
  if (load) Initialize(load->GetAsset<BehaviorTreeData>());
}

void Behavior::Initialize(BehaviorTreeData* tree) {
  Clear();
  behaviorTreeData = tree;
  if (!tree) return;
  // A copy, so that SetVariableValue changes this object's values and not the asset's.
  variables_ = tree->variables;
  if (!PreDeployThread(BehaviorTreeData::rootRecord, nullptr, nullptr, false)) Clear();
}

bool Behavior::PreDeployThread(int record, Task* parent, Task* owner, bool isLowPriority) {
  Thread& thread = *threads_.emplace_back(std::make_unique<Thread>());
  thread.index = static_cast<int>(threads_.size()) - 1;
  thread.isLowPriority = isLowPriority;
  thread.owner = owner;
  if (owner) owner->childThreads.push_back(&thread);
  const bool isSound = PreDeploy(record, thread, parent);
  thread.Clear();
  return isSound;
}

bool Behavior::PreDeploy(int record, Thread& thread, Task* parent) {
  const BehaviorTreeData& tree = *behaviorTreeData;
  const auto field = [&](TaskUniqParamType type) { return tree.GetField(record, type); };
  const auto options = Option(field(TaskUniqParamType::OptionFlag));
  if (parent && Has(options, Option::MultiThreadLowPriority) && !thread.isLowPriority) {
    // It competes with what the nearest composite runs, whatever conditions lie between.
    Task* composite = parent;
    while (composite && composite->info.taskType != TaskType::Composite) composite = composite->parent;
    // The new thread has isLowPriority set, so the same record doesn't branch off a second time.
    return PreDeployThread(record, parent, composite ? composite : parent, true);
  }

  // More tasks than records: one lies below itself.
  size_t taskCount = 0;
  // A record has 14 fields, so 60 integers hold at most 4 tasks and a fifth is refused. Without
  // this bound a record that names itself as a child would recurse without end.
  for (const auto& other : threads_) taskCount += other->tasks.size();
  const TaskInfo info = Utility::GetTaskInfoByTypeId(field(TaskUniqParamType::TypeId));
  if (info.type.empty() || taskCount >= tree.intArray.size() / size_t(TaskUniqParamType::Sizeof)) return false;

  constexpr int idsOfThread = 1000;
  // The third task of thread 2 gets 2002. Ids stay distinct while no thread has more than 1000
  // tasks.
  const int taskId = thread.index * idsOfThread + static_cast<int>(thread.tasks.size());
  Task& task = thread.tasks.emplace_back();
  task.info = info;
  task.parameter = TaskParameter(tree, taskId, record);
  task.options = options;
  task.record = record;
  task.thread = &thread;
  task.parent = parent;
  if (parent) parent->children.push_back({&task});

  for (int i = 0; i < field(TaskUniqParamType::ChildTaskNum); i++) {
    const int child = tree.GetInt(int64_t{field(TaskUniqParamType::ChildTaskIndex)} + i);
    const bool isSound = Has(options, Option::MultiThreadChild) ? PreDeployThread(child, &task, &task, false)
                                                                : PreDeploy(child, thread, &task);
    if (!isSound) return false;
  }
  return true;
}

// From outside

void Behavior::Activate(ActionType action_type, engine::Callback<void()> on_once_complete) {
  if (threads_.empty() || isActive_) return;
  enabled_ = {};
  StartTree(action_type, std::move(on_once_complete));
}

void Behavior::ActivateImmediate(bool isBegin, bool isEnd, bool isFinalize, bool isChildEnd) {
  if (threads_.empty() || isActive_) return;
  // Set before StartTree, as the root's begin step already depends on it. Without update steps a
  // Wait passes at once, and without subThread a child in another thread counts as Success unrun,
  // so neither holds StepThread up.
  enabled_ = {.begin = isBegin,
              .update = false,
              .end = isEnd,
              .finalize = isFinalize,
              .childEnd = isChildEnd,
              .subThread = false};
  StartTree(ActionType::Once, nullptr);
  StepThread(*threads_[0]);
}

void Behavior::StartTree(ActionType action_type, engine::Callback<void()> on_once_complete) {
  isPause_ = false;
  actionType = action_type;
  onOnceComplete_ = std::move(on_once_complete);
  isActive_ = true;
  ActivateThread(*threads_[0]);
}

void Behavior::Inactivate() {
  // BackRootTask runs the end steps and sets the first thread at the root again, but no frame
  // steps it while isActive_ is off.
  if (std::exchange(isActive_, false)) BackRootTask();
}

void Behavior::Abort() {
  if (!isActive_) return;
  if (actionType == ActionType::Once) isActive_ = false;
  BackRootTask();
}

void Behavior::Clear() {
  // Comes first, while the threads are there: the end steps of running tasks still need their
  // parameters and may read the variables.
  Inactivate();
  behaviorTreeData = nullptr;
  isPause_ = false;
  resultOnEnd_ = None;
  actionType = ActionType::Loop;
  threads_.clear();
  variables_.clear();
  ignoreTaskIdList_.clear();
}

void Behavior::Pause() {
  // A second Pause changes nothing, so the tasks are told once when a pause begins and once when
  // it ends.
  if (std::exchange(isPause_, true)) return;
  for (const auto& thread : threads_) {
    for (Task& task : thread->tasks) task.parameter.BeginPause();
  }
}

void Behavior::Restart() {
  if (!std::exchange(isPause_, false)) return;
  for (const auto& thread : threads_) {
    for (Task& task : thread->tasks) task.parameter.CalcTotalPauseTime();
  }
}

void Behavior::OnFirstFrame() {
  if (!behaviorTreeData || !threads_.empty()) return;
  const ActionType type = actionType; // Initialize clears it
  Initialize(behaviorTreeData.Get());
  Activate(type);
}

void Behavior::OnFrame() {
  // The size and the flags are read anew for each thread. One that a thread of lower index starts
  // still gets its turn in this frame.
  for (size_t i = 0; i < threads_.size() && isActive_ && !isPause_ && behaviorTreeData; i++) {
    if (threads_[i]->isActive) StepThread(*threads_[i]);
  }
}

// Down

bool Behavior::ActivateThread(Thread& thread) {
  thread.Clear();
  thread.isActive = true;
  // A first task that fails switches the thread off again, without end steps.
  if (ActivateTask(thread.tasks.front(), thread) != Failed) return true;
  InactivateThread(thread, false);
  return false;
}

// For a task of another thread, which is then started beside.
TaskResult Behavior::ActivateTask(Task& task, Thread& thread) {
  isLastChildFinish_ = false;
  // Asked by TakeNext, this leaves activeTask at the parent, so StepThread then ends the parent.
  if (std::ranges::count(ignoreTaskIdList_, task.parameter.nodeUID) > 0) return Failed;
  // An inactive task that isn't a condition is passed over together with its children. An inactive
  // condition is begun without its onBegin step and lets its children run.
  const bool isInactive = Has(task.options, Option::Inactive);
  const bool isConditional = task.info.taskType == TaskType::Conditional;
  if (isInactive && !isConditional) return Success;
  if (task.thread != &thread) {
    task.result = enabled_.subThread ? Continue : Success;
    if (enabled_.subThread) ActivateThread(*task.thread);
    return task.result;
  }

  thread.activeTask = &task;
  task.Begin();
  if (isInactive) return Success;
  task.result = enabled_.begin ? Run(task.info.onBegin, task) : Success;
  // A begin step can't wait: Continue counts as a failure here.
  return task.result == Success ? Success : Failed;
}

// Goes on within the frame until something waits. For a Sequence above a Wait, TakeNext begins the
// Wait, and the next round updates it and returns at Continue. Once that update succeeds, TakeNext
// finds no child, GoBack returns to the Sequence, and the loop takes its next child in the same
// frame.
void Behavior::StepThread(Thread& thread) {
  while (thread.isActive && thread.activeTask) {
    if (UpdateTasks(thread) == Continue) return;
    Task& task = *thread.activeTask;
    if (task.result == Continue) return;
    const TaskResult next = task.result == Failed ? Failed : TakeNext(task);
    if (next == Continue) return;
    if (next == Failed && thread.activeTask && GoBack(*thread.activeTask) != Success) return;
  }
  if (thread.isActive) FinishThread(thread);
}

// Goes from the top down, since a thread keeps parents before their children. The first Continue
// ends the round, so tasks below one that waits aren't updated.
TaskResult Behavior::UpdateTasks(Thread& thread) {
  for (Task& task : thread.tasks) {
    if (!enabled_.update || !task.isActive) continue;
    const TaskResult result = Run(task.info.onUpdate, task);
    if (result == Continue) return Continue;
    if (result != Failed) continue;
    // What runs below it is over; the task itself goes on to tell its failure.
    AbortTask(task);
    thread.activeTask = &task;
    task.isActive = true;
    task.result = Failed;
    return Failed;
  }
  return Success;
}

// Failed when the task has no more children to run.
TaskResult Behavior::TakeNext(Task& task) {
  Thread& thread = *task.thread;
  // No child taken means the first visit: the end step runs before a parent's first child, but
  // after the work of a task without children. If it fails, GoBack has already moved the thread
  // up, and Success lets StepThread go on from there.
  if (!task.HasTaken()) {
    resultOnEnd_ = Success;
    if (task.info.onEnd && enabled_.end) resultOnEnd_ = task.result = Run(task.info.onEnd, task);
    if (resultOnEnd_ == Failed) {
      GoBack(task);
      return Success;
    }
  }
  if (Has(task.options, Option::MultiThreadChild)) {
    if (task.LeftCount() == 0) return Failed;
    if (StartChildThreads(task)) return Continue;
    GoBack(task);
    return Success;
  }

  Child* child = ChooseChild(task);
  // With no child left, a low-priority thread that has taken over keeps the task waiting;
  // otherwise Failed sends it up.
  if (!child) return std::ranges::any_of(thread.childActiveThreads, &Thread::HasTakenOver) ? Continue : Failed;
  child->isTaken = true;
  const TaskResult result = ActivateTask(*child->task, thread);
  if (result != Success) return result;
  // Its first task only watches; it acts from the second one on.
  if (!thread.isActionWait || &task == &thread.tasks.front()) return Success;
  // For a condition above a Sequence above a Wait, beginning the Sequence changes nothing yet;
  // beginning the Wait takes over.
  TakeOver(thread);
  return Continue;
}

Behavior::Child* Behavior::ChooseChild(Task& task) const {
  int64_t place = behaviorTreeData->GetField(task.record, TaskUniqParamType::TransitionTaskIndex);
  int transitions = behaviorTreeData->GetField(task.record, TaskUniqParamType::TransitionTaskNum);
  for (Child& child : task.children) {
    if (transitions-- <= 0) break;
    // Read even for a taken child: transitions go with the children by position, and reading one
    // is what moves the place to the next.
    const TransitionData transition = TransitionData::Read(*behaviorTreeData, place);
    if (!child.isTaken && transition.hasCondition && Holds(transition)) return &child;
  }
  const bool isRandom = Has(task.options, Option::ChildRandom);
  // Counts the open children to skip. With the first of three taken and passed at 1, the second is
  // skipped and the third chosen. Conditions don't matter any more here: they only give a child
  // precedence.
  int passed = isRandom ? engine::Random::instance().Int(0, task.LeftCount()) : 0;
  for (Child& child : task.children) {
    if (!child.isTaken && passed-- == 0) return &child;
  }
  return nullptr;
}

bool Behavior::Holds(const TransitionData& transition) const {
  // The tree's value stands on the left. With 5 in the tree and 3 in the variable, Over holds and
  // Under doesn't.
  const auto compare = [&](auto value, auto variable) {
    switch (transition.type) {
      case TransitionConditionType::Equal:
        return value == variable;
      case TransitionConditionType::NotEqual:
        return value != variable;
      case TransitionConditionType::Over:
        return value >= variable;
      case TransitionConditionType::Under:
        return value < variable;
    }
    return false;
  };
  // Rests on Equal and NotEqual coming first in the enum. For truth values and texts, Over and
  // Under don't hold.
  const bool isEquality = transition.type <= TransitionConditionType::NotEqual;
  const std::string_view name = transition.variableName;
  const BehaviorTreeData& tree = *behaviorTreeData;
  switch (transition.variableType) {
    case VariableType::Int:
      return compare(tree.GetInt(transition.valueIndex), GetIntVariableValue(name));
    case VariableType::Float:
      return compare(tree.GetFloat(transition.valueIndex), GetFloatVariableValue(name));
    case VariableType::Bool:
      return isEquality && compare(tree.GetInt(transition.valueIndex) != 0, GetBoolVariableValue(name));
    case VariableType::String: {
      // The tree's text only has to contain the variable's: "walk,run" is Equal to a variable of
      // "run".
      const bool isIn = tree.GetString(transition.valueIndex).find(GetStringVariableValue(name)) != std::string::npos;
      return isEquality && compare(isIn, true);
    }
  }
  return false;
}

bool Behavior::StartChildThreads(Task& task) {
  task.thread->childActiveThreads.clear();
  // Without threads beside, the children count as taken and successful without being begun.
  if (!enabled_.subThread) {
    task.SetAllTaken(true);
    task.result = Success;
    return false;
  }
  for (Child& child : task.children) {
    child.isTaken = true;
    task.result = Continue;
    // One child that fails to start fails the whole start. TakeNext then calls GoBack, which stops
    // those already running through childThreads.
    if (!ActivateThread(*child.task->thread)) return false;
    task.thread->childActiveThreads.push_back(child.task->thread);
  }
  return true;
}

// Ends what its owner runs with less priority, and goes on in its place.
void Behavior::TakeOver(Thread& thread) {
  // Say A watches in thread 1, B in thread 2, and C runs in the owner's own thread, in that order.
  // When B takes over, C ends but A goes on watching, and can later take over from B, as 1 is
  // below 2.
  thread.isActionWait = false;
  Task& owner = *thread.owner;
  Thread& above = *owner.thread;
  // The low-priority task may lie below conditions, so this climbs to the child directly under the
  // owner, where lesser priority begins.
  const Task* branch = &thread.tasks.front();
  while (branch->parent != &owner) branch = branch->parent;

  // A copy, because InactivateThread erases from the list while this loop goes through it.
  for (Thread* other : std::vector(above.childActiveThreads)) {
    if (other->index > thread.index) InactivateThread(*other, true);
  }
  const auto own = std::ranges::find(owner.children, branch, &Child::task);
  for (auto child = own; child != owner.children.end(); child++) {
    Thread& its = *child->task->thread;
    if (&its == &above) AbortTask(*child->task);
    if (&its != &above && &its != &thread) InactivateThread(its, true);
  }
  // With all children taken, TakeNext has nothing to choose for the owner and waits for this
  // thread, which it finds in childActiveThreads.
  owner.SetAllTaken(true);
  above.activeTask = &owner;
  above.childActiveThreads.push_back(&thread);
}

// Up

// Tells the task above that this one is over. Not Success when the whole tree begins anew.
TaskResult Behavior::GoBack(Task& task) {
  Thread& thread = *task.thread;
  if (task.info.onFinalize && enabled_.finalize) {
    // Continue repeats the task: its children are open again, and the onBegin step isn't run a
    // second time.
    task.result = Run(task.info.onFinalize, task);
    if (task.result == Continue) {
      task.Begin();
      return Success;
    }
  }
  // ActivateTask clears the flag, so it tells whether the task tried last had no children and
  // succeeded. A parent with ExecOnce is retired only after such an end, and its nodeUID is
  // refused until Clear.
  if (task.result == Success && task.children.empty()) isLastChildFinish_ = true;
  if (Has(task.options, Option::ExecOnce) && isLastChildFinish_) {
    ignoreTaskIdList_.push_back(task.parameter.nodeUID);
  }
  for (Thread* child : task.childThreads) InactivateThread(*child, false);

  if (EndChild(task) == Failed) {
    // EndChild answers Failed only when there is a parent. The recursion goes up level by level
    // for as long as each answer is Failed.
    thread.Leave(task);
    if (Task* above = task.parent->thread->activeTask) GoBack(*above);
    return Success;
  }
  if (Has(task.options, Option::BackToRoot)) {
    // This resets every thread, the current one included, so Failed tells StepThread to stop at
    // once.
    BackRootTask();
    return Failed;
  }
  // With ExitGroup the tasks above are left without their finalize or child-end steps until
  // activeTask is null, and StepThread then finishes the thread.
  thread.Leave(task);
  while (Has(task.options, Option::ExitGroup) && thread.activeTask) thread.Leave(*thread.activeTask);
  return Success;
}

// Asks the task above what a child's end means for it: Failed ends it, too.
TaskResult Behavior::EndChild(const Task& task) {
  Task* parent = task.parent;
  if (!parent || !enabled_.childEnd) return Success;
  const bool isBeside = task.thread != parent->thread;
  if (isBeside && task.thread->isActionWait) return Success; // it only watched

  const auto runsOn = [&](const Child& child) {
    // The ending task's own thread is still active and must not count: when the last of three
    // threads ends, left is 0.
    return child.task->thread != task.thread && child.task->thread->isActive;
  };
  const int left = Has(parent->options, Option::MultiThreadChild)
                       ? static_cast<int>(std::ranges::count_if(parent->children, runsOn))
                       : parent->LeftCount();
  const auto ask = [&](TaskInfo::ChildStep step) { return step(*this, parent->parameter, task.result, left); };
  const TaskResult answer = parent->info.onChildEnd ? ask(parent->info.onChildEnd) : Success;
  // While it waits for the others it has no result.
  if (parent->info.onChildEndResult && answer != Continue) parent->result = ask(parent->info.onChildEndResult);
  return answer;
}

void Behavior::FinishThread(Thread& thread) {
  if (thread.owner && !thread.isLowPriority) return InactivateThread(thread, false);
  if (!thread.owner && actionType == ActionType::Once) {
    // isActive_ is still set during the callback, so an Activate from in there returns without
    // effect.
    onOnceComplete_();
    isActive_ = false;
    return;
  }
  // The first thread of a loop and one of low priority stay active and go down again in a later
  // frame. Clear sets isActionWait again, so a thread that had taken over is back to watching.
  thread.Clear();
  thread.tasks.front().Begin();
}

void Behavior::AbortTask(Task& task) {
  if (!task.isActive) return;
  // Children end before their parent. Unlike GoBack, this neither finalizes nor asks the task
  // above.
  for (const Child& child : task.children) {
    if (child.task->thread == task.thread) AbortTask(*child.task);
  }
  for (Thread* thread : task.childThreads) InactivateThread(*thread, true);
  if (enabled_.end) Run(task.info.onEnd, task);
  task.isActive = false;
}

void Behavior::InactivateThread(Thread& thread, bool isEnd) {
  // Switched off first, so that another call for the same thread doesn't run the end steps twice.
  if (!std::exchange(thread.isActive, false)) return;
  // Backwards, as parents come before their children in the deque: the deepest task ends first.
  for (auto task = thread.tasks.rbegin(); task != thread.tasks.rend(); task++) {
    if (!task->isActive) continue;
    for (Thread* child : task->childThreads) InactivateThread(*child, isEnd);
    if (isEnd && enabled_.end) Run(task->info.onEnd, *task);
  }
  if (thread.owner) std::erase(thread.owner->thread->childActiveThreads, &thread);
  thread.Clear();
}

void Behavior::BackRootTask() {
  for (const auto& thread : threads_) InactivateThread(*thread, true);
  ActivateThread(*threads_[0]);
}

TaskResult Behavior::Run(TaskInfo::Step step, const Task& task) {
  // A step that a kind of task leaves out counts as succeeded.
  return step ? step(*this, task.parameter) : Success;
}

// Values

void Behavior::SetTaskIntParameter(int task_id, int value) {
  for (const auto& thread : threads_) {
    for (Task& task : thread->tasks) {
      // Steps get their parameter as const, so they write through here with their own taskId.
      if (task.parameter.taskId == task_id) task.parameter.workInt = value;
    }
  }
}

void Behavior::SetTaskFloatParameter(int task_id, float value) {
  for (const auto& thread : threads_) {
    for (Task& task : thread->tasks) {
      if (task.parameter.taskId == task_id) task.parameter.workFloat = value;
    }
  }
}

const VariableParaemter* Behavior::FindVariable(std::string_view name, VariableType type) const {
  const auto found = std::ranges::find_if(variables_, [&](const VariableParaemter& variable) {
    return variable.type == type && variable.variableName.find(name) != std::string::npos;
  });
  return found != variables_.end() ? &*found : nullptr;
}

int Behavior::GetIntVariableValue(std::string_view variable_name) const {
  const VariableParaemter* variable = FindVariable(variable_name, VariableType::Int);
  // A text that isn't a number reads as 0, just like a missing variable.
  return variable ? engine::ParseInt(variable->valueStr).value_or(0) : 0;
}

float Behavior::GetFloatVariableValue(std::string_view variable_name) const {
  const VariableParaemter* variable = FindVariable(variable_name, VariableType::Float);
  return variable ? engine::ParseFloat(variable->valueStr).value_or(0) : 0;
}

bool Behavior::GetBoolVariableValue(std::string_view variable_name) const {
  const VariableParaemter* variable = FindVariable(variable_name, VariableType::Bool);
  return variable && engine::ParseInt(variable->valueStr).value_or(0) != 0;
}

std::string_view Behavior::GetStringVariableValue(std::string_view variable_name) const {
  const VariableParaemter* variable = FindVariable(variable_name, VariableType::String);
  return variable ? std::string_view(variable->valueStr) : std::string_view();
}

bool Behavior::SetVariableValue(std::string_view variable_name, const engine::Value& value) {
  const auto variable = std::ranges::find_if(variables_, [&](const VariableParaemter& each) {
    // Unlike FindVariable, this ignores the type. With an Int speedMax listed before a Float
    // speed, setting speed to 1.5 meets speedMax and returns false, while GetFloatVariableValue
    // finds the second one.
    return each.variableName.find(variable_name) != std::string::npos;
  });
  if (variable == variables_.end()) return false;
  const auto set = [&](VariableType type, std::string text) {
    if (variable->type != type) return false;
    variable->valueStr = std::move(text);
    return true;
  };
  // Written as digits because GetBoolVariableValue parses the text as an integer.
  if (value.IsBool()) return set(VariableType::Bool, value.Get<bool>() ? "1" : "0");
  if (value.IsInt()) return set(VariableType::Int, engine::ToText(value.Get<int32_t>()));
  if (value.IsFloat()) return set(VariableType::Float, engine::ToText(value.Get<float>()));
  return value.IsText() && set(VariableType::String, value.Get<std::string>());
}

} // namespace Kavik::BehaviorTree
