/*
 * Keeps the kinds of tasks in one table by type id, and reads the parameters and times of a single
 * task. The table fills itself with the built-in kinds at its first use, whether AddTask or
 * GetTaskInfoByTypeId comes first, so kinds added later can't replace a built-in one with the same
 * id.
 */
#include "stage/behavior/TaskInfo.h"

#include <map>

#include "core/objects/DebugLog.h"
#include "engine/device/Clock.h"
#include "stage/behavior/BuiltInTasks.h"

namespace Kavik::BehaviorTree {
namespace {

std::map<int, TaskInfo>& TaskInfos() {
  static std::map<int, TaskInfo> infos = [] {
    std::map<int, TaskInfo> builtIn;
    for (const TaskInfo& info : BuiltInTasks()) builtIn.emplace(info.typeId, info);
    return builtIn;
  }();
  return infos;
}

} // namespace

// Reads only the places and counts of the parameters. The values stay in data, to which it keeps a
// pointer, so data must outlive it.
TaskParameter::TaskParameter(const BehaviorTreeData& data, int taskId, int record) : data(&data), taskId(taskId) {
  const auto field = [&](TaskUniqParamType type) { return data.GetField(record, type); };
  nodeUID = field(TaskUniqParamType::NodeUID);
  intNum = field(TaskUniqParamType::IntVariableNum);
  intIndex = field(TaskUniqParamType::IntArrayIndex);
  floatNum = field(TaskUniqParamType::FloatVariableNum);
  floatIndex = field(TaskUniqParamType::FloatArrayIndex);
  stringNum = field(TaskUniqParamType::StringVariableNum);
  stringIndex = field(TaskUniqParamType::StringArrayIndex);
  Begin();
}

// Starts the times again but leaves workInt and workFloat as they are.
void TaskParameter::Begin() {
  taskBeginTime = engine::Clock::Current().GameTime();
  totalPauseTime = 0;
}

void TaskParameter::BeginPause() {
  beginPauseTime = engine::Clock::Current().RealTime();
}

void TaskParameter::CalcTotalPauseTime() {
  totalPauseTime += engine::Clock::Current().RealTime() - beginPauseTime;
}

double TaskParameter::PlayedTime() const {
  return engine::Clock::Current().GameTime() - taskBeginTime - totalPauseTime;
}

void Utility::AddTask(const TaskInfo& info) {
  TaskInfos().emplace(info.typeId, info);
}

TaskInfo Utility::GetTaskInfoByTypeId(int typeId) {
  const auto found = TaskInfos().find(typeId);
  if (found != TaskInfos().end()) return found->second;
  DebugLog::LogError("BehaviorTree", "未定義のタスクが呼ばれました。{0}", typeId);
  return {};
}

} // namespace Kavik::BehaviorTree
