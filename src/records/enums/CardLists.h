#pragma once

#include <cstdint>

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
