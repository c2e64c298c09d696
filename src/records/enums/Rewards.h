/*
 * Numbers what a reward can be, how it is displayed and how rare it is. RewardType says which kind
 * of thing is given, and the other two enums describe its presentation and grade. Its numbers have
 * no gaps, so a new kind goes right before SizeofRewardType to keep the old ones unchanged.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// What can be given, and how it is shown.

enum class RewardType : int32_t {
  None,
  ExpUser,
  BattleCard,
  AssistCard,
  Item,
  Rune,
  ShowStatusup,
  PaypointFree,
  ExpChara,
  ExpCharaUnique,
  ExpCard,
  ExpCardUnique,
  Stamina,
  UserTitle,
  UserTitleRanking,
  UserTitleWithChara,
  GuildTitle,
  GuildTitleRanking,
  EventCardLimitBreakParam1,
  EventCardLimitBreakParam2,
  RaidRescueTicket,
  Box,
  BoxRepeat,
  Stamp,
  // Currencies run from 24 to 46, but MoneyFloodCoop and its ticket came to stand at 51 and 52,
  // behind other kinds. A range test for money has to include both spans.
  Money,
  MoneyCoop,
  MoneyArena,
  MoneyArenaTrinity,
  // Six pieces in pairs, battle before assist: 28 and 29 plain, 30 and 31 festival, 32 and 33 shop
  // limited. Battle pieces are thus the even numbers.
  MoneyLimitBreakPieceBattle,
  MoneyLimitBreakPieceAssist,
  MoneyLimitBreakPieceBattleFestival,
  MoneyLimitBreakPieceAssistFestival,
  MoneyLimitBreakPieceBattleShopLimited,
  MoneyLimitBreakPieceAssistShopLimited,
  MoneyEventPoint,
  MoneyEventBossTicket,
  MoneyRaidBeat,
  MoneyRaidRescue,
  MoneyGuild,
  MoneyGuildBattle,
  MoneyEventGuildBattleRaid,
  MoneyEventGachaZentor,
  MoneyWorldPoint,
  MoneyCompetition,
  MoneyEventCarnival,
  MoneyRecaptureBattle,
  MoneyGuildStaminaTradeTicket,
  GachaPoint,
  PurchaseItem,
  StaminaDropEventBossTicket,
  OfficeFurniture,
  MoneyFloodCoop,
  MoneyFloodCoopTicket,
  GuildBattleBoost,
  FloodCoopPoint,
  UserGuildExpPoint,
  UserTitleStepupParam,
  SizeofRewardType,
};
ENUM_NAMES(RewardType, None, ExpUser, BattleCard, AssistCard, Item, Rune, ShowStatusup, PaypointFree, ExpChara,
           ExpCharaUnique, ExpCard, ExpCardUnique, Stamina, UserTitle, UserTitleRanking, UserTitleWithChara, GuildTitle,
           GuildTitleRanking, EventCardLimitBreakParam1, EventCardLimitBreakParam2, RaidRescueTicket, Box, BoxRepeat,
           Stamp, Money, MoneyCoop, MoneyArena, MoneyArenaTrinity, MoneyLimitBreakPieceBattle,
           MoneyLimitBreakPieceAssist, MoneyLimitBreakPieceBattleFestival, MoneyLimitBreakPieceAssistFestival,
           MoneyLimitBreakPieceBattleShopLimited, MoneyLimitBreakPieceAssistShopLimited, MoneyEventPoint,
           MoneyEventBossTicket, MoneyRaidBeat, MoneyRaidRescue, MoneyGuild, MoneyGuildBattle,
           MoneyEventGuildBattleRaid, MoneyEventGachaZentor, MoneyWorldPoint, MoneyCompetition, MoneyEventCarnival,
           MoneyRecaptureBattle, MoneyGuildStaminaTradeTicket, GachaPoint, PurchaseItem, StaminaDropEventBossTicket,
           OfficeFurniture, MoneyFloodCoop, MoneyFloodCoopTicket, GuildBattleBoost, FloodCoopPoint, UserGuildExpPoint,
           UserTitleStepupParam, SizeofRewardType)

enum class RewardViewType : int32_t {
  // No None here, so a zeroed field shows the reward in the Normal way.
  Normal,
  RuneDisassemble,
  Bonus,
  UserExpConverted,
};
ENUM_NAMES(RewardViewType, Normal, RuneDisassemble, Bonus, UserExpConverted)

enum class Rarity : int32_t {
  None,
  // Grades rise from N (1) to Ur (5), so a test for at least Sr is a plain comparison with 3.
  N,
  R,
  Sr,
  Ssr,
  Ur,
  SizeofRarity,
};
ENUM_NAMES(Rarity, None, N, R, Sr, Ssr, Ur, SizeofRarity)
