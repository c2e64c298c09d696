#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ComponentSingleton.h"

namespace proto {
struct EventTopCacheInfo;
}

// The player's missions and what events they belong to. Start-up adds it to the main object.
class MissionManager : public ComponentSingleton<MissionManager> {
 public:
  // Null when the event isn't held.
  static std::shared_ptr<proto::EventTopCacheInfo> GetEventTopCacheInfoToTopID(int32_t eventTopId);
  // What the points of an event look like; 0 when it isn't held.
  static int32_t GetEventPointIconID(int32_t eventTopId);
  // The missions whose rewards wait for the player.
  static int32_t GetClearCount();

  COMPONENT(MissionManager, ComponentSingleton<MissionManager>)
};
