#pragma once

#include <cstdint>

#include "app/settings/WebViewSetting.h"
#include "core/objects/ComponentSingleton.h"

// What designers set for the screens outside of battles. Start-up makes it from a template.
class OutGameSettings : public ComponentSingleton<OutGameSettings> {
 public:
  struct GuildSettings {
    int32_t contenLockWarnResendCount = 5; // how often a request goes out while the guild is locked

    DESCRIBE(GuildSettings, contenLockWarnResendCount)
  };

  WebViewSetting shopDetail;
  GuildSettings guildSettings;
  int32_t tutorialComicBGMID = -1; // plays while a comic is read

  COMPONENT(OutGameSettings, Component, shopDetail, guildSettings, tutorialComicBGMID)
};
