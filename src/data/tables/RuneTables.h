#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/CardTables.h"
#include "data/tables/RowTables.h"

namespace proto {
struct UserRuneInfo;
}

// The runes that battle cards wear in their slots: a main effect that grows with the rune's rank, sub effects that are
// drawn, and effects of several runes of one set.

enum class ItemRuneEffectType : int32_t { None, ParamValue, ParamRate, PassiveSkill };
ENUM_NAMES(ItemRuneEffectType, None, ParamValue, ParamRate, PassiveSkill)

struct ItemRuneRow {
  int32_t key = 0;
  std::string name;
  int32_t image = 0;
  int32_t color = 0;
  std::string description;
  Rarity rarity{};
  ItemRuneShapeType runeShape{}; // the slots that it fits
  ItemRuneEffectType effectType{};
  StatusType paramType{};
  int32_t effectValueMin = 0; // at rank 1
  int32_t effectGrow = 0;     // for each rank more
  std::string lotName;        // the lottery of its sub effects; empty when it has none
  int32_t subId1 = 0;         // sub effects that it always has
  int32_t subId2 = 0;
  int32_t subId3 = 0;
  std::string setName;
  std::string costName; // what its ranks cost
  int32_t isCommodity = 0;
  int32_t price = 0;
  int32_t not_sell = 0;
  int32_t hp_rank1 = 0;
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;
  int32_t agi = 0;
  int32_t criticalHitRate = 0;
  int32_t criticalCutRate = 0;
  int32_t timebackAtk = 0;
  int32_t timebackDef = 0;
  int32_t effect_id = 0;

  DESCRIBE(ItemRuneRow, key, name, image, color, description, rarity, runeShape, effectType, paramType, effectValueMin,
           effectGrow, lotName, subId1, subId2, subId3, setName, costName, isCommodity, price, not_sell, hp_rank1, atk,
           support, def, agi, criticalHitRate, criticalCutRate, timebackAtk, timebackDef, effect_id)
};
using ItemRuneContainer = IntKeyContainerBase<ItemRuneRow>;

struct ItemRuneRankCost {
  int32_t key = 0; // the rank before the step
  int32_t itemId0 = 0;
  int32_t itemNum0 = 0;
  int32_t itemId1 = 0;
  int32_t itemNum1 = 0;
  int32_t itemId2 = 0;
  int32_t itemNum2 = 0;

  DESCRIBE(ItemRuneRankCost, key, itemId0, itemNum0, itemId1, itemNum1, itemId2, itemNum2)
};
using ItemRuneRankCostContainer = NotValueKeyContainerBase<GroupRow<std::string, ItemRuneRankCost>>;

struct ItemRuneSet {
  int32_t key = 0; // from so many runes of the set on; what fewer give stays
  std::string description;
  ItemRuneEffectType effectType{};
  StatusType paramType{};
  int32_t effectValue = 0;
  int32_t effectParam = 0;
  int32_t autoBuild = 0; // the order of the sets where decks are filled by themselves

  DESCRIBE(ItemRuneSet, key, description, effectType, paramType, effectValue, effectParam, autoBuild)
};
using ItemRuneSetContainer = NotValueKeyContainerBase<GroupRow<std::string, ItemRuneSet>>;

struct ItemRuneSubEffectRow {
  int32_t key = 0;
  std::string description;
  Rarity rarity{};
  ItemRuneEffectType effectType{};
  StatusType paramType{};
  int32_t effectValue = 0;

  DESCRIBE(ItemRuneSubEffectRow, key, description, rarity, effectType, paramType, effectValue)
};
using ItemRuneSubEffectContainer = IntKeyContainerBase<ItemRuneSubEffectRow>;

struct ItemRuneSubLottery {
  int32_t key = 0;  // the sub effect
  int32_t rate = 0; // its share in the draw, which the server does

  DESCRIBE(ItemRuneSubLottery, key, rate)
};
using ItemRuneSubLotteryContainer = NotValueKeyContainerBase<GroupRow<std::string, ItemRuneSubLottery>>;

// What runes that are worn together add to a status. The local servers ask this of their own tables.
struct RuneEffects {
  const ItemRuneContainer* runes;
  const ItemRuneSubEffectContainer* subEffects;
  const ItemRuneSetContainer* sets;

  // An effect of a set that enough of the worn runes belong to.
  struct ActiveSet {
    std::string setName;
    const ItemRuneSet* effect = nullptr;
  };

  // By themselves and by their sub effects.
  int32_t OfRune(const proto::UserRuneInfo& rune, StatusType type, ItemRuneEffectType effect_type) const;
  int32_t OfRunes(const std::vector<proto::UserRuneInfo>& worn, StatusType type, ItemRuneEffectType effect_type) const;
  // By being of one set.
  int32_t OfSets(const std::vector<proto::UserRuneInfo>& worn, StatusType type, ItemRuneEffectType effect_type) const;
  std::vector<ActiveSet> ActiveSets(const std::vector<proto::UserRuneInfo>& worn) const; // in the order of their names

  // What a value and a rate, per mille, add to a status.
  static int32_t Gain(double status, int32_t value, int32_t rate);
};
