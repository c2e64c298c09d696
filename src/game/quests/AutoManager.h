#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"

// Plays a quest again and again.
class AutoManager : public ComponentSingleton<AutoManager> {
 public:
  bool isPlay = false;
  bool isPause = false;

  // Begins what the player has set up, with the battle that was just started as the first one.
  void TryPlayAndExecuteFirst(int32_t /*deck_id*/) {}
  // Ends it: the next battle could not be started.
  void SetError() { isPlay = isPause = false; }

  void OnBackKey() {}
  void OnAfterClearMemory() {}

  COMPONENT(AutoManager, ComponentSingleton<AutoManager>)
};
