/*
 * Numbers the states and kinds of shops, presents, purchases, recurring limits and season pass
 * notices. Several enums have no None, so a zeroed field there already carries a meaning, such as
 * System for the reason of a present or NotYet for its state.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of presents, purchases and shops.

enum class ItemEffectType : int32_t {
  None,
  GachaOpen,
};
ENUM_NAMES(ItemEffectType, None, GachaOpen)

enum class ShopState : int32_t {
  None,
  Close,
  Open,
  // OpenDeny (3) lies above Open (2), so a test for values from Open up would take in denied shops
  // too.
  OpenDeny,
  SizeofShopState,
};
ENUM_NAMES(ShopState, None, Close, Open, OpenDeny, SizeofShopState)

enum class ShopQuantityLimitType : int32_t {
  None,
  LimitBreak,
  SizeofShopQuantityLimitType,
};
ENUM_NAMES(ShopQuantityLimitType, None, LimitBreak, SizeofShopQuantityLimitType)

enum class PresentBoxReason : int32_t {
  System,
  EventTotal,
  GachaBonus,
  Admcmd,
  ArenaDailyRanking,
  LoginBonus,
  InventoryOver,
  Ranking,
  // Expired mission rewards (8) and ordinary ones (13) are separate reasons, so a check for
  // mission rewards in general needs both.
  ExpiredMissionReward,
  CompetitionOnceClearReward,
  GuildLoginBonus,
  Recapture,
  EventLimitedPvpGroupRanking,
  MissionReward,
};
ENUM_NAMES(PresentBoxReason, System, EventTotal, GachaBonus, Admcmd, ArenaDailyRanking, LoginBonus, InventoryOver,
           Ranking, ExpiredMissionReward, CompetitionOnceClearReward, GuildLoginBonus, Recapture,
           EventLimitedPvpGroupRanking, MissionReward)

enum class PresentBoxState : int32_t {
  NotYet,
  Already,
  LimitOver,
  MoveFailed,
};
ENUM_NAMES(PresentBoxState, NotYet, Already, LimitOver, MoveFailed)

enum class PurchaseServiceType : int32_t {
  None,
  Consumption,
  NonConsumption,
  Continiation,
  SizeofPurchaseServiceType,
};
ENUM_NAMES(PurchaseServiceType, None, Consumption, NonConsumption, Continiation, SizeofPurchaseServiceType)

enum class PurchaseProductType : int32_t {
  Cristal,
  SizeofPurchaseProductType,
};
ENUM_NAMES(PurchaseProductType, Cristal, SizeofPurchaseProductType)

enum class PurchaseShopBargainType : int32_t {
  None,
  Sale,
  // The two anniversary bargains are 2 and 4, with Memorial between them.
  Anniversary1st,
  Memorial,
  Anniversary1andHalf,
};
ENUM_NAMES(PurchaseShopBargainType, None, Sale, Anniversary1st, Memorial, Anniversary1andHalf)

enum class PurchaseDeadlineShowType : int32_t {
  Limit,
  Reset,
};
ENUM_NAMES(PurchaseDeadlineShowType, Limit, Reset)

enum class LimitedPointIntervalType : int32_t {
  None,
  // The order is not by length: TimeSec is 1 and TimeDay is 7, behind the calendar intervals. The
  // 16 in MonthlyOrDay16 belongs to its name, and its value is 6.
  TimeSec,
  Daily,
  DailyReset,
  Weekly,
  Monthly,
  MonthlyOrDay16,
  TimeDay,
};
ENUM_NAMES(LimitedPointIntervalType, None, TimeSec, Daily, DailyReset, Weekly, Monthly, MonthlyOrDay16, TimeDay)

enum class SeasonPassExpiredNotifyType : int32_t {
  None,
  // Not in order of time: InPeriod is 3, above Expired (2). A test for values from Expired up
  // would also catch passes that are still running.
  ExpiredSoon,
  Expired,
  InPeriod,
  SizeofSeasonPassExpiredNotifyType,
};
ENUM_NAMES(SeasonPassExpiredNotifyType, None, ExpiredSoon, Expired, InPeriod, SizeofSeasonPassExpiredNotifyType)

// What the page of shortcuts sells for gems.
enum class MoneyShortcutTarget : int32_t {
  // The targets count up from 0 to 10, so PAY_POINT_ITEM is 10 and a new target belongs after it.
  NONE,
  STAMINA,
  ARENA_COOLTIME,
  ARENA_PLAY,
  DUNGEON_PAYPLAY,
  GACHA,
  COOP_PLAY,
  RUNE_INV_EXTEND,
  ORDER_RESET,
  JV_SUPPORT,
  PAY_POINT_ITEM,
};
ENUM_NAMES(MoneyShortcutTarget, NONE, STAMINA, ARENA_COOLTIME, ARENA_PLAY, DUNGEON_PAYPLAY, GACHA, COOP_PLAY,
           RUNE_INV_EXTEND, ORDER_RESET, JV_SUPPORT, PAY_POINT_ITEM)
