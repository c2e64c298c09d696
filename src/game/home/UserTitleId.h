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
// Won by the rank of a character.
constexpr int32_t OfCharaBenefit(int32_t charaId, int32_t rewardId) {
  return static_cast<int32_t>(UserTitleCategory::CharaBenefit) * 10000000 + charaId * 1000 + rewardId;
}
constexpr int32_t Idx(int32_t id) {
  return id % 100;
}
constexpr int32_t CreateUserTitleId(int32_t category, int32_t group, int32_t rarity, int32_t idx) {
  return category * 10000000 + group * 1000 + rarity * 100 + idx;
}
// Some titles of events count as ranks in them, where FeatureType::ConvertPMCEventTitle says so.
constexpr bool IsConvertEventRankingTitle(int32_t id) {
  return Category(id) == UserTitleCategory::Event && Group(id) >= 5000 && Group(id) <= 5999;
}

} // namespace UserTitleId
