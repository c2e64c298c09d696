#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"
#include "engine/device/Device.h"

// Why the screen must stay on.
enum class SleepMask : uint32_t { inGame = 8, movie = 32 };

// How much of the directions of special skills the player wants to see.
enum class InGameDirectionSkipType : int32_t { NotSkip, OnlyOnceDay, Skip };

// The settings of the whole client and the player's options. Start-up makes it from a template.
class GlobalSettings : public ComponentSingleton<GlobalSettings> {
 public:
  struct Option {
    bool systemPushAdmin = false;
    bool systemPushStamina = false;
    bool systemPushOfficeWorkComplete = false;
    bool systemPushRescueSignal = false;
    bool systemPushTowerQuestPoint = false;
    int32_t ingameQuality = 1; // 0 for slow devices
    InGameDirectionSkipType ingameDirectionSkipType{};
    int32_t volumeBGM = 10; // in steps of a tenth
    int32_t volumeSE = 10;
  };

  int32_t UtcOffsetHours = 9;                 // the game's time zone, in hours east of universal time
  int32_t DateChangeHour = 5;                 // when the game day changes there, until the server tells
  int64_t moviePlayClearCacheSize = 15728640; // bytes of a movie from which on memory is cleared before it plays
  float moviePrepWaitTime = 10;               // seconds that a movie may take to get ready
  Option option;
  uint32_t sleepMask = 0; // the reasons that hold now

  void SetSleepTimeout(bool isSet, SleepMask reason) {
    sleepMask = isSet ? sleepMask | uint32_t(reason) : sleepMask & ~uint32_t(reason);
    engine::Device::Current().SetKeepAwake(sleepMask != 0);
  }

  COMPONENT(GlobalSettings, ComponentSingleton<GlobalSettings>, UtcOffsetHours, DateChangeHour, moviePlayClearCacheSize,
            moviePrepWaitTime)
};
