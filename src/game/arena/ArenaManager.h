#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ComponentSingleton.h"
#include "records/data/Users.h"

// The player's arena. Start-up adds it to the main object.
class ArenaManager : public ComponentSingleton<ArenaManager> {
 public:
  int32_t replayBattleContentId = 0;                              // of the battle on the screen
  std::shared_ptr<rocache::ReadOnlyArenaUser> selectOpponentData; // null while none is chosen

  COMPONENT(ArenaManager, ComponentSingleton<ArenaManager>)
};
