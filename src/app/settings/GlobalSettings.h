#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"

// The settings of the whole client and the player's options. Start-up makes it from a template.
class GlobalSettings : public ComponentSingleton<GlobalSettings> {
 public:
  struct Option {
    bool systemPushAdmin = false;
    bool systemPushStamina = false;
    bool systemPushOfficeWorkComplete = false;
    bool systemPushRescueSignal = false;
    bool systemPushTowerQuestPoint = false;
  };

  int32_t UtcOffsetHours = 9; // the game's time zone, in hours east of universal time
  int32_t DateChangeHour = 5; // when the game day changes there, until the server tells
  Option option;

  COMPONENT(GlobalSettings, ComponentSingleton<GlobalSettings>, UtcOffsetHours, DateChangeHour)
};
