#pragma once

#include "engine/tasks/Task.h"

// The page of home, when a login bonus is given in the room: somebody has to stand there.
struct ILoginBonusRoom {
  virtual engine::Task<> DoChangeCharaModeByLoginBonusNormal(bool isBegin) = 0;
};
