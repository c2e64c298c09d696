#pragma once

#include "engine/tasks/Task.h"

class InGameManager;

// Where teammates are shown in the order in which they act, they change places with it.
namespace InGamePositions {

engine::Task<> DoUpdateCharaPositionByActionOrder(InGameManager& manager);

} // namespace InGamePositions
