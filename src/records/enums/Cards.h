/*
 * Gives fixed 32-bit numbers to the kinds of cards, elements, skills, statuses, decks and home
 * tabs. The enums hold no logic. Each one is listed again for ENUM_NAMES, so an added or renamed
 * value has to be changed in both places. Where a Sizeof entry closes an enum, it is one past the
 * last real value and must stay last.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of cards, their skills and decks.

enum class CardType : int32_t {
  None,
  BattleChara,
  AssistChara,
  BattleFestivalChara,
  AssistFestivalChara,
  // Enemies start at 10, which leaves 5 to 9 free for further character kinds without moving any
  // enemy number.
  BattleEnemy = 10,
  BattleEnemyMainQuest,
  BattleEnemyGrow,
  BattleEnemyCoop,
  BattleEnemyCompetition,
  BattleEnemyEvent,
  // Set by hand, so 16 to 18 stay free after BattleEnemyEvent (15). AssistEnemy follows as 20.
  BattleEnemyOther = 19,
  AssistEnemy,
};
ENUM_NAMES(CardType, None, BattleChara, AssistChara, BattleFestivalChara, AssistFestivalChara, BattleEnemy,
           BattleEnemyMainQuest, BattleEnemyGrow, BattleEnemyCoop, BattleEnemyCompetition, BattleEnemyEvent,
           BattleEnemyOther, AssistEnemy)

enum class ElementType : int32_t {
  None,
  Red,
  Blue,
  Green,
  White,
  Gray,
  Black,
  Colorless,
  SizeofElementType,
};
ENUM_NAMES(ElementType, None, Red, Blue, Green, White, Gray, Black, Colorless, SizeofElementType)

enum class Faction : int32_t {
  None,
  Other,
  SizeofFaction,
};
ENUM_NAMES(Faction, None, Other, SizeofFaction)

enum class CardObtainType : int32_t {
  None,
  Normal,
  Event,
  Season,
  Festival,
  Memorial,
  ShopLimited,
  StoryMain,
  Collaboration,
};
ENUM_NAMES(CardObtainType, None, Normal, Event, Season, Festival, Memorial, ShopLimited, StoryMain, Collaboration)

enum class SkillType : int32_t {
  None,
  Normal,
  Special,
  Passive,
  Offer,
};
ENUM_NAMES(SkillType, None, Normal, Special, Passive, Offer)

// What a skill does, and the bit by which lists of cards find it.
enum class SkillCategoryType : int32_t {
  // These are bit positions, not masks: Heal is 3, so its mask is 1 << 3 = 8. Used directly as a
  // mask, 3 would mix Support and Jammer.
  Attack,
  Support,
  Jammer,
  Heal,
};
ENUM_NAMES(SkillCategoryType, Attack, Support, Jammer, Heal)

enum class CharacterType : int32_t {
  // Zero is a real kind here, so a zeroed field reads as Battle. CardType has BattleChara at 1, so
  // the two enums can't be cast into each other.
  Battle,
  Assist,
};
ENUM_NAMES(CharacterType, Battle, Assist)

enum class StatusType : int32_t {
  None,
  Hp,
  Atk,
  Support,
  Def,
  Agi,
  CriticalHitRate,
  CriticalDamage,
  TimebackAtk,
  TimebackDef,
  CoolTime,
  // Both element runs follow the order of ElementType from Red to Black. Green is 3 there, 13 here
  // (3 + 10) and 19 among the cuts (3 + 16). Colorless (7) has no entry, and 7 + 10 would land on
  // DamageCutElementRed.
  DamageUpElementRed,
  DamageUpElementBlue,
  DamageUpElementGreen,
  DamageUpElementWhite,
  DamageUpElementGray,
  DamageUpElementBlack,
  DamageCutElementRed,
  DamageCutElementBlue,
  DamageCutElementGreen,
  DamageCutElementWhite,
  DamageCutElementGray,
  DamageCutElementBlack,
  SizeofStatusType,
};
ENUM_NAMES(StatusType, None, Hp, Atk, Support, Def, Agi, CriticalHitRate, CriticalDamage, TimebackAtk, TimebackDef,
           CoolTime, DamageUpElementRed, DamageUpElementBlue, DamageUpElementGreen, DamageUpElementWhite,
           DamageUpElementGray, DamageUpElementBlack, DamageCutElementRed, DamageCutElementBlue, DamageCutElementGreen,
           DamageCutElementWhite, DamageCutElementGray, DamageCutElementBlack, SizeofStatusType)

enum class DeckType : int32_t {
  None,
  Common,
  ArenaDefence,
  EventRaid,
  EventRaidRescue,
  EventGuildBattleRaid,
  RecaptureBattle,
  ArenaTrinityDefence,
  ArenaTrinityAttack,
  EventLimitedPvpDefence,
};
ENUM_NAMES(DeckType, None, Common, ArenaDefence, EventRaid, EventRaidRescue, EventGuildBattleRaid, RecaptureBattle,
           ArenaTrinityDefence, ArenaTrinityAttack, EventLimitedPvpDefence)

enum class HomeUitabType : int32_t {
  None,
  Home,
  Quest,
  Chara,
  Story,
  OfficeWork,
};
ENUM_NAMES(HomeUitabType, None, Home, Quest, Chara, Story, OfficeWork)
