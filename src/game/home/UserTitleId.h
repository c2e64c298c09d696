#pragma once

#include <cstdint>

#include "engine/describe/Description.h"
#include "records/enums/Rewards.h"

enum class UserTitleCategory : int32_t {
  None,
  Other,
  Player,
  Chara,
  CharaBenefit,
  Battle,
  Content,
  Event,
  EventRaidRanking,
  EventGuildBattleRanking,
  EventGuildBattleLeague,
  EventRecaptureBattle,
  EventRanking,
  EventBanner,
};
ENUM_NAMES(UserTitleCategory, None, Other, Player, Chara, CharaBenefit, Battle, Content, Event, EventRaidRanking,
           EventGuildBattleRanking, EventGuildBattleLeague, EventRecaptureBattle, EventRanking, EventBanner)

// The id of a player's title tells what it is: its category, four digits for its group, one for its rarity and two for
// its place among them.
namespace UserTitleId {

constexpr UserTitleCategory Category(int32_t id) {
  return static_cast<UserTitleCategory>(id / 10000000);
}
constexpr int32_t Group(int32_t id) {
  return id / 1000 % 10000;
}
constexpr Rarity RarityType(int32_t id) {
  return static_cast<Rarity>(id / 100 % 10);
}
constexpr int32_t Idx(int32_t id) {
  return id % 100;
}

} // namespace UserTitleId
