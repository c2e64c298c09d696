/*
 * Numbers the states, reasons, ranks and rankings of raids, guild battles, recapture battles and
 * limited PvP. Each kind of battle has its own enums, and like-named values differ between them,
 * so a number means something only together with its type. Most of the enums keep zero for None,
 * which lets a zeroed field read as not set.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of the battles that events bring, and their rankings.

enum class PlayRaidState : int32_t {
  None,
  BattleBefore,
  // PlayStoryState also has BattleNow at 2, but its 3 waits for a reward, while 3 here is the end
  // of the battle.
  BattleNow,
  BattleEnd,
};
ENUM_NAMES(PlayRaidState, None, BattleBefore, BattleNow, BattleEnd)

enum class RaidBattleState : int32_t {
  None,
  Now,
  // Lose sits below the two reward states, so a test for values from RewardWait (3) up leaves lost
  // battles out.
  Lose,
  RewardWait,
  RewardReceived,
};
ENUM_NAMES(RaidBattleState, None, Now, Lose, RewardWait, RewardReceived)

enum class RaidCancelReason : int32_t {
  None,
  // Win counts as a reason too, so a reason other than None does not by itself mean that the raid
  // failed.
  Win,
  TimeOver,
  EventEnd,
  MemberOver,
};
ENUM_NAMES(RaidCancelReason, None, Win, TimeOver, EventEnd, MemberOver)

enum class RankingType : int32_t {
  None,
  // The numbers run without gaps from 1 to 13, and SizeofRankingType is 14. They don't map onto
  // ZunEventType by one offset: the unique guild raid ranking is 6 here and 204 there, but the
  // league group ranking after it is 7 here and 206 there, because the preliminary takes 205.
  EventRaidRankingHighScore,
  EventRaidRankingTotalDailyHighScore,
  EventGuildBattleRankingGuildGroupDailyScore,
  EventGuildBattleRankingGuildMemberDailyScore,
  EventGuildBattleRaidRankingGuildTotalScore,
  EventGuildBattleRaidUniqueRankingGuildTotalScore,
  EventGuildBattleLeagueUniqueRankingGuildGroupDailyScore,
  EventGuildBattleLeagueUniqueRankingGuildTotalScore,
  EventFloodCoopRankingInfinitySeasonHighScore,
  EventFloodCoopRankingInfinitySeasonGuildHighScore,
  EventFloodCoopRankingInfinitySeasonGuildTotalHighScore,
  // Here the guild total comes before the group's daily score. The league pair above has them the
  // other way round, so an index within one pair can't be reused for the other.
  EventRecaptureBattleRankingGuildTotalScore,
  EventRecaptureBattleRankingGuildGroupDailyScore,
  SizeofRankingType,
};
ENUM_NAMES(RankingType, None, EventRaidRankingHighScore, EventRaidRankingTotalDailyHighScore,
           EventGuildBattleRankingGuildGroupDailyScore, EventGuildBattleRankingGuildMemberDailyScore,
           EventGuildBattleRaidRankingGuildTotalScore, EventGuildBattleRaidUniqueRankingGuildTotalScore,
           EventGuildBattleLeagueUniqueRankingGuildGroupDailyScore, EventGuildBattleLeagueUniqueRankingGuildTotalScore,
           EventFloodCoopRankingInfinitySeasonHighScore, EventFloodCoopRankingInfinitySeasonGuildHighScore,
           EventFloodCoopRankingInfinitySeasonGuildTotalHighScore, EventRecaptureBattleRankingGuildTotalScore,
           EventRecaptureBattleRankingGuildGroupDailyScore, SizeofRankingType)

enum class GuildBattleType : int32_t {
  None,
  EventRaid,
  EventRaidLeague,
  SizeofGuildBattleType,
};
ENUM_NAMES(GuildBattleType, None, EventRaid, EventRaidLeague, SizeofGuildBattleType)

enum class GuildBattleCancelReason : int32_t {
  None,
  ChangeBoss,
  // CancelBattle is 2 here but 3 in RecaptureBattleCancelReason, so a reason must be read with the
  // enum of its own battle.
  CancelBattle,
  ScheduleClose,
  ScheduleEnd,
  ScheduleBattleClose,
  KillBoss,
};
ENUM_NAMES(GuildBattleCancelReason, None, ChangeBoss, CancelBattle, ScheduleClose, ScheduleEnd, ScheduleBattleClose,
           KillBoss)

enum class GuildBattlePreliminaryLeagueType : int32_t {
  None,
  // Grouping comes before either outcome, so code that asks for a winner has to compare with Win
  // and not just with "not Lose".
  Grouping,
  Lose,
  Win,
};
ENUM_NAMES(GuildBattlePreliminaryLeagueType, None, Grouping, Lose, Win)

enum class GuildBattleLeaguePredictionResultType : int32_t {
  None,
  Participation,
  Single,
  Double,
  Perfect,
  SizeofGuildBattleLeaguePredictionResultType,
};
ENUM_NAMES(GuildBattleLeaguePredictionResultType, None, Participation, Single, Double, Perfect,
           SizeofGuildBattleLeaguePredictionResultType)

enum class RecaptureBattleLocationType : int32_t {
  None,
  RaidEnemy,
  RaidBoss,
  RaidLastBoss,
};
ENUM_NAMES(RecaptureBattleLocationType, None, RaidEnemy, RaidBoss, RaidLastBoss)

enum class RecaptureBattleDamageLogType : int32_t {
  None,
  Damage,
  Complete,
  DefeatAgain,
};
ENUM_NAMES(RecaptureBattleDamageLogType, None, Damage, Complete, DefeatAgain)

enum class RecaptureBattleCancelReason : int32_t {
  None,
  Battle,
  EventEnd,
  CancelBattle,
  Complete,
};
ENUM_NAMES(RecaptureBattleCancelReason, None, Battle, EventEnd, CancelBattle, Complete)

enum class EventLimitedPvpScheduleType : int32_t {
  None,
  Matching,
  Battle,
  Summary,
  Result,
};
ENUM_NAMES(EventLimitedPvpScheduleType, None, Matching, Battle, Summary, Result)

enum class EventLimitedPvpRank : int32_t {
  None,
  // Ranks rise with their number, from D (1) to S (5), so a greater value is a better rank.
  // EventGachaZentorRarity runs the other way, with S at 1.
  D,
  C,
  B,
  A,
  S,
  SizeofEventLimitedPvpRank,
};
ENUM_NAMES(EventLimitedPvpRank, None, D, C, B, A, S, SizeofEventLimitedPvpRank)

enum class EventLimitedPvpScoreBaseType : int32_t {
  // No None here: zero is AllyAlive, so a zeroed field already names a real score base.
  AllyAlive,
  AllyHp,
  EnemyAlive,
  EnemyHp,
  ActionNum,
  // Total stands among the parts, at 5, with OfferCompleteNum after it at 6. A loop that stops at
  // Total misses the offers, and one that adds up every entry below the size counts Total as well.
  Total,
  OfferCompleteNum,
  SizeofEventLimitedPvpScoreBaseType,
};
ENUM_NAMES(EventLimitedPvpScoreBaseType, AllyAlive, AllyHp, EnemyAlive, EnemyHp, ActionNum, Total, OfferCompleteNum,
           SizeofEventLimitedPvpScoreBaseType)

enum class EventLimitedPvpBattleReason : int32_t {
  None,
  TimeOver,
  Error,
};
ENUM_NAMES(EventLimitedPvpBattleReason, None, TimeOver, Error)
