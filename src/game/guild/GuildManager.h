#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"

// The player's guild. Start-up adds it to the main object.
class GuildManager : public ComponentSingleton<GuildManager> {
 public:
  enum class TopUpdateFlag : int32_t { None, All, Chat };

  TopUpdateFlag topUpdateFlag = TopUpdateFlag::None; // what the guild's top page gets anew when it is shown again

  COMPONENT(GuildManager, ComponentSingleton<GuildManager>)
};
