/*
 * Numbers the kinds of gacha, the ways to pay for one, how bonuses are sent and the balloons shown
 * for a play. Each enum starts with None at zero and counts up without gaps.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of gachas.

enum class GachaType : int32_t {
  None,
  Normal,
  Step,
  Box,
  TutorialPrologue,
  Treasure,
};
ENUM_NAMES(GachaType, None, Normal, Step, Box, TutorialPrologue, Treasure)

enum class GachaPayType : int32_t {
  None,
  Free,
  PayPoint,
  Money,
  Item,
  SizeofGachaPayType,
};
ENUM_NAMES(GachaPayType, None, Free, PayPoint, Money, Item, SizeofGachaPayType)

enum class GachaSpecialType : int32_t {
  None,
  Festival,
};
ENUM_NAMES(GachaSpecialType, None, Festival)

enum class GachaSetSaleManagementType : int32_t {
  None,
  Setitem,
};
ENUM_NAMES(GachaSetSaleManagementType, None, Setitem)

enum class GachaBonusSendType : int32_t {
  None,
  Direct,
  PresentBox,
};
ENUM_NAMES(GachaBonusSendType, None, Direct, PresentBox)

enum class GachaPlayBalloon : int32_t {
  None,
  FixedSr,
  FixedSsr,
  FixedPickup,
  Rateup,
  Birgen,
  LowPrice,
  // The fixed SSR balloons are not one range: FixedSsr is 2, this run is 7 to 12, and FixedSsrTen
  // is 14 with FirstDiscount (13) in between. Test for them by name.
  FixedSsrBattle,
  FixedSsrAssist,
  FixedSsrTwo,
  FixedSsrTwoBattle,
  FixedSsrTwoAssist,
  FixedSsrBattleAndAssist,
  FirstDiscount,
  FixedSsrTen,
};
ENUM_NAMES(GachaPlayBalloon, None, FixedSr, FixedSsr, FixedPickup, Rateup, Birgen, LowPrice, FixedSsrBattle,
           FixedSsrAssist, FixedSsrTwo, FixedSsrTwoBattle, FixedSsrTwoAssist, FixedSsrBattleAndAssist, FirstDiscount,
           FixedSsrTen)
