/*
 * Numbers for the states, reasons and ranks of arenas, competitions and co-op, each enum paired
 * with its list of names.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of the arena, competitions and co-op.

enum class ArenaType : int32_t {
  // Value 0, so a zeroed ArenaType means Normal, not an unset type.
  Normal,
  Trinity,
  SizeofArenaType,
};
ENUM_NAMES(ArenaType, Normal, Trinity, SizeofArenaType)

enum class PlayArenaState : int32_t {
  None,
  RequestStart,
  Play,
  BattleEnd,
};
ENUM_NAMES(PlayArenaState, None, RequestStart, Play, BattleEnd)

enum class ArenaSeasonState : int32_t {
  None,
  // The states are numbered with gaps, so a table cannot be indexed by them without empty places.
  Open = 11,
  Summary = 21,
  OpenWaiting = 31,
  Close = 41,
  Maintenance = 51,
  // Follows Maintenance and is therefore 52, one past the highest value and not the number of
  // states.
  SizeofArenaSeasonState,
};
ENUM_NAMES(ArenaSeasonState, None, Open, Summary, OpenWaiting, Close, Maintenance, SizeofArenaSeasonState)

enum class ArenaRankReason : int32_t {
  None,
  Win,
  Lose,
  Timeup,
  Under,
  LimitedUnder,
};
ENUM_NAMES(ArenaRankReason, None, Win, Lose, Timeup, Under, LimitedUnder)

enum class HealArenaPlayCountCancelReason : int32_t {
  None,
  DateChange,
};
ENUM_NAMES(HealArenaPlayCountCancelReason, None, DateChange)

enum class CompetitionScoreRank : int32_t {
  None,
  D,
  C,
  B,
  A,
  // Value 5, not 1: the ranks run on from D = 1 to S9 = 13.
  S1,
  S2,
  S3,
  S4,
  S5,
  S6,
  S7,
  S8,
  S9,
  SizeofCompetitionScoreRank,
};
ENUM_NAMES(CompetitionScoreRank, None, D, C, B, A, S1, S2, S3, S4, S5, S6, S7, S8, S9, SizeofCompetitionScoreRank)

enum class CompetitionCancelReason : int32_t {
  None,
  EventHoldingEnd,
  EventEnd,
  SizeofCompetitionCancelReason,
};
ENUM_NAMES(CompetitionCancelReason, None, EventHoldingEnd, EventEnd, SizeofCompetitionCancelReason)

enum class HealCoopStaminaPayPointCancelReason : int32_t {
  None,
  DateChange,
};
ENUM_NAMES(HealCoopStaminaPayPointCancelReason, None, DateChange)
