#pragma once

#include <span>

#include "stage/behavior/TaskInfo.h"

namespace Kavik::BehaviorTree {

// The kinds of tasks that every tree may use.
std::span<const TaskInfo> BuiltInTasks();

} // namespace Kavik::BehaviorTree
