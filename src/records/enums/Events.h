/*
 * Numbers the parts an event can be made of, along with the states, bosses, bonuses and looks that
 * go with them. The central enum, ZunEventType, is split into blocks that start at multiples of
 * 20, so related parts sit together and a block can grow without moving the next. The smaller
 * enums count up without gaps. Some have no None, and there zero is a real choice.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of event tops and what they hold.

enum class EventTopState : int32_t {
  None,
  // Open is 1 here, but 2 in ShopState, StoryState and DungeonState, so these states can't share a
  // comparison by number.
  Open,
  NotOpen,
  SizeofEventTopState,
};
ENUM_NAMES(EventTopState, None, Open, NotOpen, SizeofEventTopState)

enum class ZunEventType : int32_t {
  None,
  // The first block runs from 1 to 9, with 10 to 19 free. A new part belongs at the end of its
  // block: put in the middle, it would raise each number after it up to the next value set by
  // hand.
  Story,
  StoryBattle,
  StoryDaily,
  CommonStory,
  Boss,
  Trailer,
  Ceremony,
  DropStoryEventPoint,
  MainStoryBossTicketFlag,
  Mission = 20,
  MissionDaily,
  SpecialMission,
  SpecialMissionRaidBeat,
  SpecialMissionRaidRescue,
  PanelMission,
  // Boosts of battles and co-op share the block from 40 to 48. BattleBoostEventPoint comes after
  // the co-op boosts, so the battle boosts are 40 to 44 and 48, not one unbroken range.
  BattleBoostExpUser = 40,
  BattleBoostMoney,
  BattleBoostItem,
  BattleBoostFirstClearStaminaZero,
  BattleBoostItemRate,
  CoopBoostMoney,
  CoopBoostDrop,
  CoopBoostRuneRate,
  BattleBoostEventPoint,
  CutStamina = 60,
  ExchangePowerupRateUp,
  AddMaxLimitedPointStoryBookGrowPlay = 80,
  AddFirstLimitedPointCoopStamina,
  // Block 100 to 106. UiMissionTotal is 106, well apart from UiMission at 100, with backgrounds,
  // effects and links between them.
  UiMission = 100,
  PageBackground,
  SubTutorial,
  HomeEffect,
  RelationEventTop,
  StoryButtonCardidButtonWithBoss,
  UiMissionTotal,
  GachaBox = 120,
  PointReward,
  CardLimitBreak,
  CardBonus,
  RentalDeck,
  UserComebackLogin = 140,
  UserShortComebackLogin,
  GachaZentor,
  LoginBonusShop,
  EventPointShop,
  EventOfficeWork,
  EventCarnivalShop,
  EventCarnivalGacha,
  // The raid itself opens its block at 160, and its two rankings and its boost follow at 161 to
  // 163. Guild battles, recapture battles and flood co-op are laid out alike, with the battle
  // first and its rankings behind it.
  RaidBattle = 160,
  RaidRankingHighScore,
  RaidRankingTotalDailyHighScore,
  RaidBoostProbability,
  TotalBeatBoss = 180,
  TotalBeatWorldPoint,
  WorldStepupCount,
  // The fullest block, 200 to 210, which leaves 211 to 219 before GuildEncourageJoin at 220. A
  // tenth addition would collide with that number.
  GuildBattle = 200,
  GuildBattleRankingGuildGroupDailyScore,
  GuildBattleRankingGuildMemberDailyScore,
  GuildBattleRaidRankingGuildTotalScore,
  GuildBattleRaidUniqueRankingGuildTotalScore,
  // The preliminary (205) splits the rankings: 201 to 204 lie before it, 206 and 207 after it. A
  // range test from 201 to 207 would take it for a ranking.
  GuildBattleLeaguePreliminary,
  GuildBattleLeagueUniqueRankingGuildGroupDailyScore,
  GuildBattleLeagueUniqueRankingGuildTotalScore,
  GuildBattleLeaguePrediction,
  GuildBattleLeaguePredictionPickupGroupNotice,
  GuildBattleLeaguePredictionRank1CountResult,
  GuildEncourageJoin = 220,
  GuildEncourageIncreaseMember,
  GuildEncourageIncreaseMemberReward,
  GuildLogin,
  InstantGuildEnable,
  CompetitionBattle = 240,
  RecaptureBattle = 260,
  RecaptureBattleRankingGuildTotalScore,
  RecaptureBattleRankingGuildGroupDailyScore,
  FloodCoop = 280,
  FloodCoopRankingInfinitySeasonHighScore,
  FloodCoopRankingInfinitySeasonGuildHighScore,
  FloodCoopRankingInfinitySeasonGuildTotalHighScore,
  LimitedPvp = 300,
  CommonSubTutorial = 320,
  // The highest value, 340. With the gaps between blocks, it says nothing about how many types
  // there are, so a table indexed by type would be mostly holes.
  StoryRepublish = 340,
};
ENUM_NAMES(ZunEventType, None, Story, StoryBattle, StoryDaily, CommonStory, Boss, Trailer, Ceremony,
           DropStoryEventPoint, MainStoryBossTicketFlag, Mission, MissionDaily, SpecialMission, SpecialMissionRaidBeat,
           SpecialMissionRaidRescue, PanelMission, BattleBoostExpUser, BattleBoostMoney, BattleBoostItem,
           BattleBoostFirstClearStaminaZero, BattleBoostItemRate, CoopBoostMoney, CoopBoostDrop, CoopBoostRuneRate,
           BattleBoostEventPoint, CutStamina, ExchangePowerupRateUp, AddMaxLimitedPointStoryBookGrowPlay,
           AddFirstLimitedPointCoopStamina, UiMission, PageBackground, SubTutorial, HomeEffect, RelationEventTop,
           StoryButtonCardidButtonWithBoss, UiMissionTotal, GachaBox, PointReward, CardLimitBreak, CardBonus,
           RentalDeck, UserComebackLogin, UserShortComebackLogin, GachaZentor, LoginBonusShop, EventPointShop,
           EventOfficeWork, EventCarnivalShop, EventCarnivalGacha, RaidBattle, RaidRankingHighScore,
           RaidRankingTotalDailyHighScore, RaidBoostProbability, TotalBeatBoss, TotalBeatWorldPoint, WorldStepupCount,
           GuildBattle, GuildBattleRankingGuildGroupDailyScore, GuildBattleRankingGuildMemberDailyScore,
           GuildBattleRaidRankingGuildTotalScore, GuildBattleRaidUniqueRankingGuildTotalScore,
           GuildBattleLeaguePreliminary, GuildBattleLeagueUniqueRankingGuildGroupDailyScore,
           GuildBattleLeagueUniqueRankingGuildTotalScore, GuildBattleLeaguePrediction,
           GuildBattleLeaguePredictionPickupGroupNotice, GuildBattleLeaguePredictionRank1CountResult,
           GuildEncourageJoin, GuildEncourageIncreaseMember, GuildEncourageIncreaseMemberReward, GuildLogin,
           InstantGuildEnable, CompetitionBattle, RecaptureBattle, RecaptureBattleRankingGuildTotalScore,
           RecaptureBattleRankingGuildGroupDailyScore, FloodCoop, FloodCoopRankingInfinitySeasonHighScore,
           FloodCoopRankingInfinitySeasonGuildHighScore, FloodCoopRankingInfinitySeasonGuildTotalHighScore, LimitedPvp,
           CommonSubTutorial, StoryRepublish)

enum class EventRewardBonusType : int32_t {
  None,
  MoneyRaidBeatAdd,
  MoneyRaidRescueAdd,
  RaidScorePointPer,
  GuildBattleScorePointPer,
  RecaptureBattleBonus,
  EventBossEventPointPer,
  // The order is Hp, Atk, Def, Support, while StatusType has Support before Def. Adding 6 to a
  // status works for Hp (1 to 7) and Atk (2 to 8), but would turn Support (3) into AddSoloDefPer
  // (9), so map these by name.
  AddSoloHpPer,
  AddSoloAtkPer,
  AddSoloDefPer,
  AddSoloSupportPer,
  AddSoloSp,
  AddTp,
  SoloDeckCostDown,
  AddDamageUp,
};
ENUM_NAMES(EventRewardBonusType, None, MoneyRaidBeatAdd, MoneyRaidRescueAdd, RaidScorePointPer,
           GuildBattleScorePointPer, RecaptureBattleBonus, EventBossEventPointPer, AddSoloHpPer, AddSoloAtkPer,
           AddSoloDefPer, AddSoloSupportPer, AddSoloSp, AddTp, SoloDeckCostDown, AddDamageUp)

enum class ScheduleBossType : int32_t {
  None,
  One,
  Rotation,
  Choice,
  Multi,
};
ENUM_NAMES(ScheduleBossType, None, One, Rotation, Choice, Multi)

enum class BossType : int32_t {
  None,
  Normal,
  Hard,
  VeryHard,
  VeryHardNoLimit,
};
ENUM_NAMES(BossType, None, Normal, Hard, VeryHard, VeryHardNoLimit)

enum class EventTotalBeatUnit : int32_t {
  None,
  Defeat,
  Suika,
  Point,
};
ENUM_NAMES(EventTotalBeatUnit, None, Defeat, Suika, Point)

enum class EventPageBackgroundType : int32_t {
  // Without a None, a zeroed field selects the Event background.
  Event,
  Common,
  GachaZentor,
};
ENUM_NAMES(EventPageBackgroundType, Event, Common, GachaZentor)

enum class HomeEffectType : int32_t {
  None,
  Confetti1,
};
ENUM_NAMES(HomeEffectType, None, Confetti1)

enum class EventGachaZentorRarity : int32_t {
  None,
  S,
  A,
  B,
  C,
  D,
  E,
  F,
  G,
  H,
  I,
};
ENUM_NAMES(EventGachaZentorRarity, None, S, A, B, C, D, E, F, G, H, I)
