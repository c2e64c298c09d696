#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "Chance.h"
#include "Content.h"
#include "Settings.h"
#include "State.h"
#include "Tables.h"
#include "engine/math/Random.h"
#include "servers/battle/Recordings.h"
#include "servers/battle/Rooms.h"

namespace servers {

// What all servers here work with.
struct Common {
  Addresses addresses;
  int32_t patch_version = 1;
  bool cipher = false;
  int64_t clock = 0;  // seconds by which the time here is ahead of this machine's
  bool grown = false; // who is new here has played for months
  State state;
  Content content;
  Tables tables;
  Chance chance{uint32_t(engine::Random::SeedOfRun())};
  Rooms rooms{};
  Recordings recordings{};

  // The reply to a method as content/server/replies/ has it.
  template <class Reply>
  Reply Sample(std::string_view method) const {
    return content.Read<Reply>(SampleOf(method));
  }
  bool HasSample(std::string_view method) const { return content.Has(SampleOf(method)); }

 private:
  static std::string SampleOf(std::string_view method) { return "replies/" + std::string(method); }
};

} // namespace servers
