#pragma once

#include "core/objects/ComponentSingleton.h"

// Plays a quest again and again.
class AutoManager : public ComponentSingleton<AutoManager> {
 public:
  bool isPlay = false;
  bool isPause = false;

  // Ends it: the next battle could not be started.
  void SetError() { isPlay = isPause = false; }

  void OnBackKey() {}
  void OnAfterClearMemory() {}

  COMPONENT(AutoManager, ComponentSingleton<AutoManager>)
};
