#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "core/objects/ComponentSingleton.h"

namespace proto {
struct EventTopCacheInfo;
}

// Battles of whole guilds against floods of enemies. Start-up adds it to the main object.
class EventFloodCoopManager : public ComponentSingleton<EventFloodCoopManager> {
 public:
  // The event whose flood rages now; null for none. Usual co-op quests rest meanwhile.
  static std::shared_ptr<proto::EventTopCacheInfo> GetOpenEventFloodCoopEventTopCache();

  // How far the player's guild has raised a boost, and how far the event lets it; nothing for an unknown one.
  std::optional<int32_t> GetGuildBoost(int32_t /*boostId*/) const { return std::nullopt; }
  std::optional<int32_t> GetEventFloodCoopGuildBoostMax(int32_t /*boostId*/) const { return std::nullopt; }

  // What the player has scored for the guild in that event, and how much of it counts.
  static int64_t GetPersonalGuildScorePoint(int32_t eventTopId);
  static int64_t GetPersonalGuildScorePointMax();

  COMPONENT(EventFloodCoopManager, ComponentSingleton<EventFloodCoopManager>)
};
