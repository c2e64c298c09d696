#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"

// The player's arena. Start-up adds it to the main object.
class ArenaManager : public ComponentSingleton<ArenaManager> {
 public:
  int32_t replayBattleContentId = 0; // of the battle on the screen

  COMPONENT(ArenaManager, ComponentSingleton<ArenaManager>)
};
