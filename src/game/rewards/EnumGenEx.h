/*
 * Tells event title categories from others, for choosing title names and icons.
 */
#pragma once

#include "game/guild/GuildTitleId.h"
#include "game/home/UserTitleId.h"

// Which titles events give.
namespace EnumGenEx {

constexpr bool IsEvent(UserTitleCategory category) {
  // A range test: it relies on the event categories standing together between Event and
  // EventBanner in the enumeration.
  return category >= UserTitleCategory::Event && category <= UserTitleCategory::EventBanner;
}
constexpr bool IsRankingEvent(UserTitleCategory category) {
  return IsEvent(category) && category != UserTitleCategory::EventRecaptureBattle;
}
constexpr bool IsEvent(GuildTitleCategory category) {
  using enum GuildTitleCategory;
  return category == EventGuildBattleRanking || category == EventGuildBattleLeague || category == EventRanking ||
         category == EventBanner;
}

} // namespace EnumGenEx
