/*
 * Gives the player's and client's states, kinds and reasons fixed 32-bit numbers. No enumerator
 * has a written value, so each list counts up from 0 in the order it stands, and an entry put in
 * the middle shifts all those after it. After each enum an ENUM_NAMES line repeats its
 * enumerators; a macro can't look into the enum, so a new entry has to be added in both places.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of the player and the client.

enum class Sex : int32_t {
  // None is 0, which is what `Sex sex{}` gives. Unknown (3) and Other (4) are values of their own,
  // not to be merged with None.
  None,
  Male,
  Female,
  Unknown,
  Other,
};
ENUM_NAMES(Sex, None, Male, Female, Unknown, Other)

enum class FlagType : int32_t {
  None,
  SubTutorial,
  Mission,
  StoryMainSeriesOpen,
  UserExpansion,
};
ENUM_NAMES(FlagType, None, SubTutorial, Mission, StoryMainSeriesOpen, UserExpansion)

// What grows with the player's progress; the bits of the flag `UserExpansion`.
enum class UserExpansionType : int32_t {
  // These are bit positions, not masks: DeckAssistAdd is bit 0 (mask 1) and OfficeWorkAdd bit 1
  // (mask 2), so a flag with both set is 3.
  DeckAssistAdd,
  OfficeWorkAdd,
  SizeofUserExpansionType,
};
ENUM_NAMES(UserExpansionType, DeckAssistAdd, OfficeWorkAdd, SizeofUserExpansionType)

enum class TutorialType : int32_t {
  None,
  Prologue,
  StoryNormal,
  StoryClear,
  StoryGrow,
  StoryHard,
  Arena,
  ArenaTrinity,
  Competition,
  Coop,
  Event,
  Guild,
  OfficeRoom,
  OfficeWork,
  SkillTrigger,
  SkillOffer,
  ItemRune,
  StoryTower,
  // Has to stay last to equal the count before it: 18 here, None included, so a table of this size
  // takes each tutorial as an index.
  SizeofTutorialType,
};
ENUM_NAMES(TutorialType, None, Prologue, StoryNormal, StoryClear, StoryGrow, StoryHard, Arena, ArenaTrinity,
           Competition, Coop, Event, Guild, OfficeRoom, OfficeWork, SkillTrigger, SkillOffer, ItemRune, StoryTower,
           SizeofTutorialType)

enum class UserTitleState : int32_t {
  None,
  Open,
  OpenChecked,
};
ENUM_NAMES(UserTitleState, None, Open, OpenChecked)

enum class RecordCountType : int32_t {
  None,
  DailyLogin,
  DailyLoginHourAfter12,
  DailyLoginHourAfter18,
  CardRankup,
  CardStatusup,
  CardSkillup,
  CardPowerupRankup,
  CardLimitBreak,
  // The three organization counters run Statusup, PowerupRankup, Skillup (9, 10, 11), while the
  // plain ones run Statusup, Skillup, PowerupRankup (5, 6, 7). One can't be reached from the other
  // by adding a fixed offset.
  CardStatusupByCharaOrganization,
  CardPowerupRankupByCharaOrganization,
  CardSkillupByCharaOrganization,
  DeckMaxTotalPower,
  CharaMeet,
  CharaMeetSet,
  StorySkip,
  ArenaPlay,
  ArenaWin,
  ShopBuy,
  GuildBattlePlay,
  EventBossPlay,
  EventGachaBoxExecute,
  EventRaidRescueRequest,
  EventBeat,
  PveWin,
  RuneRefine,
  OfficeWorkFinish,
  CpPresent,
  CoopClearWithUserMatch,
  RuneRankup,
  Stamina,
  OfficeWorkStart,
  SizeofRecordCountType,
};
ENUM_NAMES(RecordCountType, None, DailyLogin, DailyLoginHourAfter12, DailyLoginHourAfter18, CardRankup, CardStatusup,
           CardSkillup, CardPowerupRankup, CardLimitBreak, CardStatusupByCharaOrganization,
           CardPowerupRankupByCharaOrganization, CardSkillupByCharaOrganization, DeckMaxTotalPower, CharaMeet,
           CharaMeetSet, StorySkip, ArenaPlay, ArenaWin, ShopBuy, GuildBattlePlay, EventBossPlay, EventGachaBoxExecute,
           EventRaidRescueRequest, EventBeat, PveWin, RuneRefine, OfficeWorkFinish, CpPresent, CoopClearWithUserMatch,
           RuneRankup, Stamina, OfficeWorkStart, SizeofRecordCountType)

enum class LimitedPointType : int32_t {
  // Some names also occur in RecordCountType with other numbers: ArenaPlay is 7 here and 16 there,
  // Stamina 1 here and 30 there. There is no size entry, so StoryTowerStamina (19) marks the end.
  None,
  Stamina,
  StaminaHeal,
  StoryHardModePlay,
  StoryBookGrowPlay,
  CoopStamina,
  CoopStaminaBuyCount,
  ArenaPlay,
  ArenaTrinityPlay,
  PaypointShopLineupBuyCount,
  LimitedShopUpdate,
  EventBossVeryHardModePlay,
  RaidRescueTicket,
  UserGuildExpNumAddMax,
  GuildBattleTicket,
  OfficeRoomStaminaNormal,
  OfficeRoomStaminaPurchase,
  GuildVisitStamina,
  CoopStaminaPurchase,
  StoryTowerStamina,
};
ENUM_NAMES(LimitedPointType, None, Stamina, StaminaHeal, StoryHardModePlay, StoryBookGrowPlay, CoopStamina,
           CoopStaminaBuyCount, ArenaPlay, ArenaTrinityPlay, PaypointShopLineupBuyCount, LimitedShopUpdate,
           EventBossVeryHardModePlay, RaidRescueTicket, UserGuildExpNumAddMax, GuildBattleTicket,
           OfficeRoomStaminaNormal, OfficeRoomStaminaPurchase, GuildVisitStamina, CoopStaminaPurchase,
           StoryTowerStamina)

enum class HealStaminaPayPointCancelReason : int32_t {
  // Travels in a list in the reply to HealStaminaPayPoint, where an empty list and a list holding
  // None are different things.
  None,
  DateChange,
};
ENUM_NAMES(HealStaminaPayPointCancelReason, None, DateChange)

enum class ClDebugLogCh : int32_t {
  None,
  Log,
  Wrn,
  Err,
};
ENUM_NAMES(ClDebugLogCh, None, Log, Wrn, Err)
