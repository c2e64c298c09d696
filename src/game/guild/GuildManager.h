#pragma once

#include <cstdint>
#include <string>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/enums/Guilds.h"

// The player's guild. Start-up adds it to the main object.
class GuildManager : public ComponentSingleton<GuildManager> {
 public:
  using Done = engine::Callback<void()>;
  using Refused = engine::Callback<void(int64_t code, const std::string& text)>;
  enum class TopUpdateFlag : int32_t { None, All, Chat };

  TopUpdateFlag topUpdateFlag = TopUpdateFlag::None; // what the guild's top page gets anew when it is shown again

  bool scoutUpdateFlag = false; // pages that list whom one may ask to join get their list anew

  static bool isGuildJoined();
  static GuildPostType guildPost(); // None without a guild

  // Opens the profile of another player.
  static void OpenUserProfile(int32_t userid, const Refused& cb_warning, bool isJoinRequest = false);

  // A player is asked to join by those who lead, and introduced to them by all others; either can be taken back. While
  // the game is on its way home nothing is sent, and nobody hears of an answer.
  static void SendScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  static void SendDropScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  static void SendRequestInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  static void SendRemoveInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  // The player may join, as he wants to.
  static void SendApprovalJoinRequest(int32_t userid, const Done& cb, const Refused& cb_warning);

  // Tells what the server has refused to a page of the guild, and leads to where the player stands now.
  static void WarningCallback(int64_t error_code, const std::string& error_string);

  COMPONENT(GuildManager, ComponentSingleton<GuildManager>)
};
