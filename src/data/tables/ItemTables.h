#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Cards.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"
#include "records/enums/Shops.h"

namespace proto {
struct UserItemInfo;
}

// What players hold in numbers, and where they get it.

enum class ItemType : int32_t {
  None,
  Normal,
  Pay,
  Stamina,
  StorySkip,
  GachaTicket,
  EventPoint,
  ItemBox,
  CardAddExp,
  CardLimitBreak,
  CardStatusup,
  CardSkillRankup,
  CharaStatusHp,
  CharaStatusAtk,
  CharaStatusSupport,
  CharaStatusDef,
  CharaStatusAgi,
  RuneRankup,
  RuneRefine,
  CharaPresent,
  GachaSubTicket,
  CardOpenRuneSlot,
};
ENUM_NAMES(ItemType, None, Normal, Pay, Stamina, StorySkip, GachaTicket, EventPoint, ItemBox, CardAddExp,
           CardLimitBreak, CardStatusup, CardSkillRankup, CharaStatusHp, CharaStatusAtk, CharaStatusSupport,
           CharaStatusDef, CharaStatusAgi, RuneRankup, RuneRefine, CharaPresent, GachaSubTicket, CardOpenRuneSlot)

enum class StatusupParam : int32_t { None, Hp, Atk, Support, Def, Agi, SizeofStatusupParam };
ENUM_NAMES(StatusupParam, None, Hp, Atk, Support, Def, Agi, SizeofStatusupParam)

struct ItemRow {
  int32_t key = 0;
  std::string name;
  int32_t image = 0;
  std::string description;
  ItemType type{};
  int32_t value1 = 0; // what it gives: experience, status ...
  int32_t value2 = 0;
  int32_t value3 = 0;
  Rarity rarity{};
  int32_t price = 0; // when it is sold
  int32_t not_sell = 0;
  ItemEffectType effect_type{};
  int32_t effect_value = 0;
  int32_t effect_time = 0;
  StatusupParam statusup_param{};
  Faction faction{};
  int32_t material_lv = 0;
  ElementType element{};
  std::string limitTm; // not empty when it expires

  DESCRIBE(ItemRow, key, name, image, description, type, value1, value2, value3, rarity, price, not_sell, effect_type,
           effect_value, effect_time, statusup_param, faction, material_lv, element, limitTm)
};
using ItemContainer = IntKeyContainerBase<ItemRow>;

// A place where the item can be had.
struct ItemLookup {
  int32_t param1 = 0;
  ContentType contentType{};
  int32_t contentid = 0;
  int64_t content_param1 = 0;

  DESCRIBE(ItemLookup, param1, contentType, contentid, content_param1)
};
using ItemLookupContainer = IntKeyContainerBase<GroupRow<int32_t, ItemLookup>>; // by item

// Without an item all questions are answered with no.
namespace ItemContainerEx {

// In another order than ElementType.
enum class GradeStatusUpItemElementType : int32_t { Red = 1, Green, Blue, White, Black, Gray, Colorless };

// These items belong to one card each, whose id is the param.
bool IsCardLimitBreak(const ItemRow* item);
bool IsAssistCardLimitBreak(const ItemRow* item, int32_t param);
bool IsBattleCardLimitBreak(const ItemRow* item, int32_t param);
// How many the player has for a card, with their record.
int32_t GetLimitBreakItemNum(int32_t cardId, std::shared_ptr<proto::UserItemInfo>& itemInfo);
int32_t GetLimitBreakItemNum(int32_t cardId);

// Raises a status of a character.
bool IsCharaStatusUp(const ItemRow* self);
// By how much it raises this one.
int32_t GetStatus(const ItemRow& self, StatusType type);

GradeStatusUpItemElementType GetGradeStatusUpItemElementType(const ItemRow& item);
bool IsGachaTicketOrSubTicket(const ItemRow* self);

} // namespace ItemContainerEx
