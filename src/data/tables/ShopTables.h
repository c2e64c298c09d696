/*
 * Describes the rows of the shop and purchase tables and gives each table its container type.
 * Shops, purchase items and effect groups are looked up by an int key, while the tabs form a plain
 * list. The enumerations set no numbers of their own, so a member's number is its place in the
 * list. Each ENUM_NAMES repeats its list in the same order, and the two must change together.
 */
#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Rewards.h"

// The shops inside the game, and what the store sells for money.

enum class ShopType : int32_t {
  None,
  Normal,
  LimitBreak,
  Limited,
  Arena,
  ArenaTrinity,
  Guild,
  GuildBattle,
  Competition,
  Coop,
  Republish,
  Event,
  RecaptureBattle,
  EventPoint,
  FloodCoop,
  // Stays last, so that its number is the count of the members before it: 15, with None.
  SizeofShopType,
};
ENUM_NAMES(ShopType, None, Normal, LimitBreak, Limited, Arena, ArenaTrinity, Guild, GuildBattle, Competition, Coop,
           Republish, Event, RecaptureBattle, EventPoint, FloodCoop, SizeofShopType)

struct ShopRow {
  int32_t key = 0;
  ShopType shopType{};
  std::string shopName;
  // GetShop compares this number exactly, not as a yes or no.
  int32_t isPurchase = 0;      // 1 for the variant that a purchase opens
  RewardType needRewardType{}; // what is paid with
  int32_t needRewardTypeParam = 0;

  DESCRIBE(ShopRow, key, shopType, shopName, isPurchase, needRewardType, needRewardTypeParam)
};
using ShopContainer = IntKeyContainerBase<ShopRow>;

namespace ShopContainerEx {

// The one with the smallest id.
Found<ShopRow> GetShop(const ShopContainer* shop, ShopType shop_type, int32_t purchaseFlag);

} // namespace ShopContainerEx

enum class PurchaseItemType : int32_t { Normal, SeasonPass, Pass, SizeofPurchaseItemType };
ENUM_NAMES(PurchaseItemType, Normal, SeasonPass, Pass, SizeofPurchaseItemType)

enum class SeasonPassType : int32_t { None, QuorinCity, CpUp, DailyMission, SizeofSeasonPassType };
ENUM_NAMES(SeasonPassType, None, QuorinCity, CpUp, DailyMission, SizeofSeasonPassType)

struct PurchaseItemRow {
  int32_t key = 0;
  std::string name;
  std::string description;
  int32_t shopImageId = 0;
  PurchaseItemType purchaseItemType{};
  // Starts as None, while purchaseItemType starts as Normal: the braces give the member with
  // number 0.
  SeasonPassType seasonPassType{};
  int32_t limitDay = 0;
  std::string limitTime;

  DESCRIBE(PurchaseItemRow, key, name, description, shopImageId, purchaseItemType, seasonPassType, limitDay, limitTime)
};
using PurchaseItemContainer = IntKeyContainerBase<PurchaseItemRow>;

enum class PurchaseItemEffectType : int32_t {
  // Has the number 0, so an entry whose type is not filled in reads as this effect.
  BattleBoostExpUser,
  BattleBoostItem,
  AddMaxLimitedPointStoryBookGrowPlay,
  AddFirstLimitedPointCoopStamina,
  AddOfficeWorkAddSlot,
  AddOfficeRoomStamina,
  BattleBoostEventPoint,
  Mission,
  ShopLineup,
  SizeofPurchaseItemEffectType,
};
ENUM_NAMES(PurchaseItemEffectType, BattleBoostExpUser, BattleBoostItem, AddMaxLimitedPointStoryBookGrowPlay,
           AddFirstLimitedPointCoopStamina, AddOfficeWorkAddSlot, AddOfficeRoomStamina, BattleBoostEventPoint, Mission,
           ShopLineup, SizeofPurchaseItemEffectType)

// A purchase has a group of these.
struct PurchaseItemEffect {
  // Since it is not named key, the container neither sorts the entries by it nor offers Get; they
  // stay in the order given.
  int32_t idx = 0;
  std::string name;
  PurchaseItemEffectType type{};
  int32_t type_value = 0;
  int32_t type_targetid = 0;

  DESCRIBE(PurchaseItemEffect, idx, name, type, type_value, type_targetid)
};
using PurchaseItemEffectGroupContainer = IntKeyContainerBase<GroupRow<int32_t, PurchaseItemEffect>>;

// Without a key the rows stay as written. The priority does not order them by itself; whoever
// shows them has to.
struct PurchaseShopTabRow {
  std::string tabid;
  std::string label;
  int32_t priority = 0;

  DESCRIBE(PurchaseShopTabRow, tabid, label, priority)
};
using PurchaseShopTabContainer = ListContainerBase<PurchaseShopTabRow>; // not loaded at the start
