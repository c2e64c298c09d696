#pragma once

#include <memory>

#include "battle/state/InGamePlayerGame.h"
#include "core/objects/ComponentSingleton.h"
#include "records/enums/Battle.h"

// The running battle: made when a screen starts one, ended when its result has been handed over.
class InGameManager : public ComponentSingleton<InGameManager> {
 public:
  std::unique_ptr<InGamePlayerGame> playerGame; // null until the connection stands
  WorkerType workerType{};
  bool isSimulator = false; // no server runs it

  COMPONENT(InGameManager, ComponentSingleton<InGameManager>)
};
