/*
 * Gives numbers to the kinds, states, results, parameters and conditions of battles. No enumerator
 * sets its value, so each enum counts up from 0, and one put in the middle shifts all that follow;
 * numbers stored earlier would then mean something else. None comes first in each enum and is what
 * a field initialised with empty braces holds. ENUM_NAMES repeats each list, so both have to
 * change together.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of battles of every sort.

enum class WorkerType : int32_t {
  // Close to BattleType but numbered differently: ArenaTrinity is 5 here and 8 there. Convert by
  // name, since a cast compiles and gives another kind.
  None,
  Story,
  Coop,
  EventCompetition,
  Arena,
  ArenaTrinity,
  EventBoss,
  EventRaid,
  EventGuildBattleRaid,
  RecaptureBattle,
  TrainingCompetition,
  EventFloodCoop,
  EventLimitedPvp,
  // Value 13, the number of enumerators before it with None included, so an array of this size has
  // a place for each kind from 0 to 12. New kinds go before it.
  SizeofWorkerType,
};
ENUM_NAMES(WorkerType, None, Story, Coop, EventCompetition, Arena, ArenaTrinity, EventBoss, EventRaid,
           EventGuildBattleRaid, RecaptureBattle, TrainingCompetition, EventFloodCoop, EventLimitedPvp,
           SizeofWorkerType)

enum class BattleJoinType : int32_t {
  None,
  Create,
  Reserve,
  Matching,
};
ENUM_NAMES(BattleJoinType, None, Create, Reserve, Matching)

enum class BattleState : int32_t {
  None,
  Play,
  WaitBattleEnd,
};
ENUM_NAMES(BattleState, None, Play, WaitBattleEnd)

enum class BattleType : int32_t {
  None,
  Story,
  Coop,
  // One value here, where WorkerType has both EventCompetition and TrainingCompetition, so a kind
  // of worker cannot be recovered from a BattleType alone.
  Competition,
  Arena,
  Raid,
  GuildBattle,
  RecaptureBattle,
  ArenaTrinity,
  EventFloodCoop,
  LimitedPvp,
  SizeofBattleType,
};
ENUM_NAMES(BattleType, None, Story, Coop, Competition, Arena, Raid, GuildBattle, RecaptureBattle, ArenaTrinity,
           EventFloodCoop, LimitedPvp, SizeofBattleType)

enum class PlayBattleContentState : int32_t {
  None,
  Start,
  BattleStart,
  BattleEnd,
  BattleCancel,
};
ENUM_NAMES(PlayBattleContentState, None, Start, BattleStart, BattleEnd, BattleCancel)

enum class GameResult : int32_t {
  None,
  Win,
  Lose,
  Draw,
  // Retire and Cancel are results apart from Lose, so a test for Lose alone does not catch a
  // battle that ended early.
  Retire,
  Cancel,
};
ENUM_NAMES(GameResult, None, Win, Lose, Draw, Retire, Cancel)

enum class BattleParamType : int32_t {
  None,
  // Hp, the break gauge and the tp gauge each have a Now and a Max, and these are separate
  // parameters: changing one does not change the other.
  HpNow,
  HpMax,
  Atk,
  Support,
  Def,
  Agi,
  CriticalHitRate,
  CriticalCutRate,
  CriticalDamage,
  TimebackAtk,
  TimebackDef,
  ParamPer,
  SpGauge,
  SpGaugePoint,
  SpGaugePointAddPer,
  SpValuePoint,
  Heal,
  DamageRate,
  ElementStrongRate,
  // The six element rates, 20 to 25, and the six cuts after them, 26 to 31, keep the same order,
  // so a cut is its rate plus 6: red is 20 and 26. The order is red, blue, green, whereas
  // CardFilterType has red, green, blue, so an offset from one enum does not fit the other.
  ElementRedDamageRate,
  ElementBlueDamageRate,
  ElementGreenDamageRate,
  ElementWhiteDamageRate,
  ElementGrayDamageRate,
  ElementBlackDamageRate,
  DamageCutElementRed,
  DamageCutElementBlue,
  DamageCutElementGreen,
  DamageCutElementWhite,
  DamageCutElementGray,
  DamageCutElementBlack,
  DamageCut,
  DamageCutSupport,
  DamageRecvRate,
  CoolTime,
  BreakGaugeNow,
  BreakGaugeMax,
  TpGaugeNow,
  TpGaugeMax,
  OfferDamage,
  OfferTimeback,
  DamageRateByHpRateMany,
  DamageRateByHpRateFew,
  BuffSelfHaveDamageRate,
  DebuffRivalHaveDamageRate,
  // Value 46, which serves as a bound for tables indexed by parameter and is not a parameter
  // itself.
  SizeofBattleParamType,
};
ENUM_NAMES(BattleParamType, None, HpNow, HpMax, Atk, Support, Def, Agi, CriticalHitRate, CriticalCutRate,
           CriticalDamage, TimebackAtk, TimebackDef, ParamPer, SpGauge, SpGaugePoint, SpGaugePointAddPer, SpValuePoint,
           Heal, DamageRate, ElementStrongRate, ElementRedDamageRate, ElementBlueDamageRate, ElementGreenDamageRate,
           ElementWhiteDamageRate, ElementGrayDamageRate, ElementBlackDamageRate, DamageCutElementRed,
           DamageCutElementBlue, DamageCutElementGreen, DamageCutElementWhite, DamageCutElementGray,
           DamageCutElementBlack, DamageCut, DamageCutSupport, DamageRecvRate, CoolTime, BreakGaugeNow, BreakGaugeMax,
           TpGaugeNow, TpGaugeMax, OfferDamage, OfferTimeback, DamageRateByHpRateMany, DamageRateByHpRateFew,
           BuffSelfHaveDamageRate, DebuffRivalHaveDamageRate, SizeofBattleParamType)

enum class BattleScoreType : int32_t {
  None,
  EventBoost,
  GuildBattle,
  CardElement,
  CardAlive,
  BossLevel,
  KillCount,
  // The last score type; this enum ends without a count, so a loop over it has to name its own
  // bound.
  Control,
};
ENUM_NAMES(BattleScoreType, None, EventBoost, GuildBattle, CardElement, CardAlive, BossLevel, KillCount, Control)

enum class BattleRegulationConditionType : int32_t {
  None,
  EnemyHpUp,
  EnemyAtkUp,
  EnemyDefUp,
  // From here to AllyAgiUp the lowering condition comes before the raising one.
  AllyHealDown,
  AllyHealUp,
  AllyHpDown,
  AllyHpUp,
  AllyAtkDown,
  AllyAtkUp,
  AllyDefDown,
  AllyDefUp,
  AllySupportDown,
  AllySupportUp,
  AllyAgiDown,
  AllyAgiUp,
  // Here the order turns round: Up is 16 and Down is 17, while AllyHealDown is 4 and AllyHealUp is
  // 5. Whether a value is odd or even therefore does not tell its direction.
  AllyCoolTimeUp,
  AllyCoolTimeDown,
  AllyChargeTurnUp,
  AllyChargeTurnDown,
  AllyCriticalRateDown,
  AllyCriticalRateUp,
  AllyCriticalDamageDown,
  AllyCriticalDamageUp,
  EnemyBreakGaugeUp,
  EnemyBreakGaugeDown,
  EnemyBreakGaugeHealUp,
  EnemyBreakGaugeHealDown,
  DisableEnemyBreakDownDamageUp,
  AllyCeoDamageUp,
  AllyCeoDamageDown,
  DisableTpPointIncreaseInWaveStart,
  TimebackUpReduce,
  TimebackUpIncrease,
  EnemyDamageUp,
  EnemyDamageCut,
  AllyDamageUp,
  AllyDamageCut,
  AllySpGaugePointAddPerUp,
  AllySpGaugePointAddPerDown,
  DeckCostLimit,
  // These two stand at the end, 41 and 42, far from EnemyHpUp to EnemyDefUp at 1 to 3, so the
  // enemy's conditions cannot be tested as one range.
  EnemyAgiUp,
  EnemySupportUp,
  SizeofBattleRegulationConditionType,
};
ENUM_NAMES(BattleRegulationConditionType, None, EnemyHpUp, EnemyAtkUp, EnemyDefUp, AllyHealDown, AllyHealUp, AllyHpDown,
           AllyHpUp, AllyAtkDown, AllyAtkUp, AllyDefDown, AllyDefUp, AllySupportDown, AllySupportUp, AllyAgiDown,
           AllyAgiUp, AllyCoolTimeUp, AllyCoolTimeDown, AllyChargeTurnUp, AllyChargeTurnDown, AllyCriticalRateDown,
           AllyCriticalRateUp, AllyCriticalDamageDown, AllyCriticalDamageUp, EnemyBreakGaugeUp, EnemyBreakGaugeDown,
           EnemyBreakGaugeHealUp, EnemyBreakGaugeHealDown, DisableEnemyBreakDownDamageUp, AllyCeoDamageUp,
           AllyCeoDamageDown, DisableTpPointIncreaseInWaveStart, TimebackUpReduce, TimebackUpIncrease, EnemyDamageUp,
           EnemyDamageCut, AllyDamageUp, AllyDamageCut, AllySpGaugePointAddPerUp, AllySpGaugePointAddPerDown,
           DeckCostLimit, EnemyAgiUp, EnemySupportUp, SizeofBattleRegulationConditionType)

enum class DeckTrinityCantUseReason : int32_t {
  // None means that no reason bars the deck; test for it before showing a reason.
  None,
  TurnOver,
  AllDestroyed,
  TimeOver,
  Retire,
};
ENUM_NAMES(DeckTrinityCantUseReason, None, TurnOver, AllDestroyed, TimeOver, Retire)
