/*
 * Picks the field of the server's constants that caps a given type of money. It keeps no state and
 * reads the record at each call, so changed constants count from the next call on.
 */
#include "data/player/MoneyLimits.h"

#include "records/player/ServerConst.h"

std::optional<int64_t> MoneyLimit(const proto::ServerConstInfo& constants, RewardType type) {
  using enum RewardType;
  switch (type) {
    case Money:
      return constants.money_max;
    case MoneyCoop:
      return constants.money_coop_max;
    case MoneyArena:
      return constants.money_arena_max;
    case MoneyArenaTrinity:
      return constants.money_arena_trinity_max;
    // Six types read one field, so a new value there moves the limit of all six.
    case MoneyLimitBreakPieceBattle:
    case MoneyLimitBreakPieceAssist:
    case MoneyLimitBreakPieceBattleFestival:
    case MoneyLimitBreakPieceAssistFestival:
    case MoneyLimitBreakPieceBattleShopLimited:
    case MoneyLimitBreakPieceAssistShopLimited:
      return constants.money_limit_break_piece_max;
    case MoneyEventPoint:
      return constants.money_event_point_max;
    case MoneyEventBossTicket:
      return constants.money_event_boss_ticket_max;
    case MoneyRaidBeat:
      return constants.money_raid_beat_max;
    case MoneyRaidRescue:
      return constants.money_raid_rescue_max;
    case MoneyGuild:
      return constants.money_guild_max;
    case MoneyGuildBattle:
      return constants.money_guild_battle_max;
    case MoneyEventGuildBattleRaid:
      return constants.money_event_guild_battle_raid_max;
    case MoneyEventGachaZentor:
      return constants.money_event_gacha_zentor_max;
    case MoneyWorldPoint:
      return constants.money_event_world_point_max;
    case MoneyCompetition:
      return constants.money_competition_max;
    // The field is named after the shop, not the carnival, so a search for the type's name doesn't
    // lead to it.
    case MoneyEventCarnival:
      return constants.money_event_shop_max;
    case MoneyRecaptureBattle:
      return constants.money_recapture_battle_max;
    case MoneyGuildStaminaTradeTicket:
      return constants.money_guild_stamina_trade_ticket_max;
    case MoneyFloodCoop:
      return constants.money_flood_coop_max;
    case MoneyFloodCoopTicket:
      return constants.money_flood_coop_ticket_max;
    // Empty rather than 0, so that a caller can tell a type without a limit from one whose limit
    // is 0. A type added to the enum ends here until it gets a case, and the default label quiets
    // the usual compiler warning about it.
    default:
      return std::nullopt;
  }
}
