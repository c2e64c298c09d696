#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/settings/CommonAtlas.h"
#include "app/settings/WebViewSetting.h"
#include "core/objects/ComponentSingleton.h"

// What designers set for the screens outside of battles. Start-up makes it from a template.
class OutGameSettings : public ComponentSingleton<OutGameSettings> {
 public:
  struct GuildSettings {
    int32_t contenLockWarnResendCount = 5; // how often a request goes out while the guild is locked

    DESCRIBE(GuildSettings, contenLockWarnResendCount)
  };

  struct SafetySettings {
    bool isContinueBackKeyDisablePage = false; // the back key passes over pages that are switched off

    DESCRIBE(SafetySettings, isContinueBackKeyDisablePage)
  };

  // Another name by which players look for somebody.
  struct AliasName {
    std::string alias; // the reading of the one who is meant
    std::string name;

    DESCRIBE(AliasName, alias, name)
  };
  struct MiscSettings {
    std::vector<AliasName> AliasNames;

    DESCRIBE(MiscSettings, AliasNames)
  };

  struct LinkResources {
    CommonAtlas commonAtlas;

    DESCRIBE(LinkResources, commonAtlas)
  };

  WebViewSetting shopDetail;
  GuildSettings guildSettings;
  SafetySettings safetySettings;
  MiscSettings miscSettings;
  LinkResources linkResources;
  std::string webViewUserAgentAndroid; // by which web pages know the game
  int32_t tutorialComicBGMID = -1;     // plays while a comic is read
  int32_t fixRetryMatching = 0;        // not 0: who fails to join a co-op room is not offered another one

  COMPONENT(OutGameSettings, ComponentSingleton<OutGameSettings>, shopDetail, guildSettings, safetySettings,
            miscSettings, linkResources, webViewUserAgentAndroid, tutorialComicBGMID, fixRetryMatching)
};
