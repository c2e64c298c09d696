#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "net/social/Refused.h"

class PageEvent;
namespace proto {
struct GetGuildDetailAndMemberGuildReceiveData;
}

// What "GuildStatus" is opened with, the page of a guild and its members.
struct GuildStatusStart {
  enum class Mode : int32_t { Normal, Join, Mine }; // Join lets the player ask to join

  std::shared_ptr<const proto::GetGuildDetailAndMemberGuildReceiveData> guild;
  Mode mode{};

  // For an event that waits for the answer: it then goes on by that name, and nowhere when the server refuses.
  static void Fetch(PageEvent& ev, int64_t guildid, const std::string& eventName, const Refused& onRefused,
                    Mode mode = Mode::Normal);
};
