/*
 * Tells which rewards are moneys and which constant caps each of them. Both functions go by the
 * type alone and keep no state, but each has a list of its own, so a new money has to be
 * considered in both.
 */
#include "data/tables/MoneyLimit.h"

#include <limits>

#include "records/player/ServerConst.h"

bool IsMoney(RewardType type) {
  using enum RewardType;
  // The range rests on the order of the enumerators: whatever stands between its two ends counts
  // as a money without being named. The two flood co-op moneys are tested by name beside it.
  return (type >= Money && type <= MoneyGuildStaminaTradeTicket) || type == MoneyFloodCoop ||
         type == MoneyFloodCoopTicket;
}

MoneyLimit MoneyLimit::Of(const proto::ServerConstInfo& constants, RewardType type) {
  using enum RewardType;
  switch (type) {
    case Money:
      return {constants.money_max, true};
    case MoneyCoop:
      return {constants.money_coop_max, true};
    case MoneyArena:
      return {constants.money_arena_max, true};
    case MoneyArenaTrinity:
      return {constants.money_arena_trinity_max, true};
    // These six read the same constant, so a change to it moves the cap of them all.
    case MoneyLimitBreakPieceBattle:
    case MoneyLimitBreakPieceAssist:
    case MoneyLimitBreakPieceBattleFestival:
    case MoneyLimitBreakPieceAssistFestival:
    case MoneyLimitBreakPieceBattleShopLimited:
    case MoneyLimitBreakPieceAssistShopLimited:
      return {constants.money_limit_break_piece_max, true};
    case MoneyEventPoint:
      return {constants.money_event_point_max, false};
    case MoneyEventBossTicket:
      return {constants.money_event_boss_ticket_max, false};
    case MoneyRaidBeat:
      return {constants.money_raid_beat_max, false};
    case MoneyRaidRescue:
      return {constants.money_raid_rescue_max, false};
    case MoneyGuild:
      return {constants.money_guild_max, false};
    case MoneyGuildBattle:
      return {constants.money_guild_battle_max, true};
    case MoneyEventGuildBattleRaid:
      return {constants.money_event_guild_battle_raid_max, false};
    case MoneyEventGachaZentor:
      return {constants.money_event_gacha_zentor_max, false};
    case MoneyWorldPoint:
      return {constants.money_event_world_point_max, false};
    case MoneyCompetition:
      return {constants.money_competition_max, true};
    // Its constant goes by another name, that of the event shop.
    case MoneyEventCarnival:
      return {constants.money_event_shop_max, false};
    case MoneyRecaptureBattle:
      return {constants.money_recapture_battle_max, true};
    case MoneyGuildStaminaTradeTicket:
      return {constants.money_guild_stamina_trade_ticket_max, false};
    case MoneyFloodCoop:
      return {constants.money_flood_coop_max, false};
    case MoneyFloodCoopTicket:
      return {constants.money_flood_coop_ticket_max, false};
    default:
      // A type without a case is in effect uncapped, and nothing of it is cut. That holds for
      // rewards that aren't moneys too.
      return {std::numeric_limits<int32_t>::max(), false};
  }
}
