#pragma once

#include <cstdint>
#include <optional>

#include "core/objects/ComponentSingleton.h"

// Battles of whole guilds against floods of enemies. Start-up adds it to the main object.
class EventFloodCoopManager : public ComponentSingleton<EventFloodCoopManager> {
 public:
  // How far the player's guild has raised a boost, and how far the event lets it; nothing for an unknown one.
  std::optional<int32_t> GetGuildBoost(int32_t /*boostId*/) const { return std::nullopt; }
  std::optional<int32_t> GetEventFloodCoopGuildBoostMax(int32_t /*boostId*/) const { return std::nullopt; }

  COMPONENT(EventFloodCoopManager, ComponentSingleton<EventFloodCoopManager>)
};
