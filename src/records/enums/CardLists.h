#pragma once

#include <cstdint>

#include "core/utility/Flags.h"
#include "engine/describe/Description.h"

// How lists of cards are sorted and filtered.

enum class CardSortType : int32_t {
  Level,
  PowerLv,
  LimitBreak,
  Rarity,
  Element,
  ABC,
  EntryNumber,
  InDeck,
  TotalPower,
  Hp,
  Atk,
  Support,
  Def,
  Agi,
  Bonus,
  CP,
  Cost,
  Sizeof,
};
ENUM_NAMES(CardSortType, Level, PowerLv, LimitBreak, Rarity, Element, ABC, EntryNumber, InDeck, TotalPower, Hp, Atk,
           Support, Def, Agi, Bonus, CP, Cost, Sizeof)

// Four groups that follow one another; their sizes stand at the end.
enum class CardFilterType : int32_t {
  Element_Red,
  Element_Green,
  Element_Blue,
  Element_White,
  Element_Gray,
  Element_Black,
  SkillType_Attack,
  SkillType_Support,
  SkillType_Jammer,
  SkillType_Heal,
  SkillTag_Word,
  SkillTag_Buff,
  SkillTag_AreaBuff,
  SkillTag_BattleStartHeal,
  SkillTag_BattleStartBuff,
  SkillTag_BattleStartDebuff,
  SkillTag_CondHeal,
  SkillTag_CondBuff,
  SkillTag_CondDebuff,
  SkillTag_OfficeWork,
  SkillTag_None,
  Sizeof,
  ElementCount = 6,
  SkillTypeCount = 4,
  SkillTagWordCount = 1,
  SkillTagCount = 11,
};
ENUM_NAMES(CardFilterType, Element_Red, Element_Green, Element_Blue, Element_White, Element_Gray, Element_Black,
           SkillType_Attack, SkillType_Support, SkillType_Jammer, SkillType_Heal, SkillTag_Word, SkillTag_Buff,
           SkillTag_AreaBuff, SkillTag_BattleStartHeal, SkillTag_BattleStartBuff, SkillTag_BattleStartDebuff,
           SkillTag_CondHeal, SkillTag_CondBuff, SkillTag_CondDebuff, SkillTag_OfficeWork, SkillTag_None, Sizeof)

// One bit for each filter, and some groups of them.
enum class CardFilterTypeFlags : int32_t {
  None = 0,
  Element_Red = 1 << 0,
  Element_Green = 1 << 1,
  Element_Blue = 1 << 2,
  Element_White = 1 << 3,
  Element_Gray = 1 << 4,
  Element_Black = 1 << 5,
  SkillType_Attack = 1 << 6,
  SkillType_Support = 1 << 7,
  SkillType_Jammer = 1 << 8,
  SkillType_Heal = 1 << 9,
  SkillTag_Word = 1 << 10,
  SkillTag_Buff = 1 << 11,
  SkillTag_AreaBuff = 1 << 12,
  SkillTag_BattleStartHeal = 1 << 13,
  SkillTag_BattleStartBuff = 1 << 14,
  SkillTag_BattleStartDebuff = 1 << 15,
  SkillTag_CondHeal = 1 << 16,
  SkillTag_CondBuff = 1 << 17,
  SkillTag_CondDebuff = 1 << 18,
  SkillTag_OfficeWork = 1 << 19,
  SkillTag_None = 1 << 20,
  Element = 63,
  SkillType = 960,
  SkillTag_BattleStartPassive = 57344,
  SkillTag_CondPassive = 458752,
  SkillTag = 2095104,
  All = 2096127, // all but SkillTag_Word
};
template <>
inline constexpr bool IsFlags<CardFilterTypeFlags> = true;

// What stands first in a list whatever it is sorted by.
enum class SpCardSortTypeFlags : int32_t {
  None = 0,
  Available = 1,    // cards that can be had for the pieces that the player holds
  OpenRuneSlot = 2, // cards whose next rune slot can be opened
};
template <>
inline constexpr bool IsFlags<SpCardSortTypeFlags> = true;
