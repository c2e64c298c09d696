#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"

// The player's guild. Start-up adds it to the main object.
class GuildManager : public ComponentSingleton<GuildManager> {
 public:
  enum class TopUpdateFlag : int32_t { None, All, Chat };

  TopUpdateFlag topUpdateFlag = TopUpdateFlag::None; // what the guild's top page gets anew when it is shown again

  static bool isGuildJoined();

  // Tells what the server has refused to a page of the guild, and leads to where the player stands now.
  static void WarningCallback(int64_t error_code, const std::string& error_string);

  COMPONENT(GuildManager, ComponentSingleton<GuildManager>)
};
