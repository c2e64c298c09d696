#pragma once

#include <cstdint>

#include "engine/describe/Description.h"
#include "game/home/UserTitleId.h"

enum class GuildTitleCategory : int32_t {
  None,
  General,
  EventGuildBattleRanking,
  EventGuildBattleLeague,
  Event,
  EventRanking,
  EventBanner,
};
ENUM_NAMES(GuildTitleCategory, None, General, EventGuildBattleRanking, EventGuildBattleLeague, Event, EventRanking,
           EventBanner)

// The id of a guild's title is built like that of a player's.
namespace GuildTitleId {

constexpr GuildTitleCategory Category(int32_t id) {
  return static_cast<GuildTitleCategory>(id / 10000000);
}
using UserTitleId::Group;
using UserTitleId::Idx;
using UserTitleId::RarityType;

} // namespace GuildTitleId
