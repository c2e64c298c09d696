/*
 * Decides how a battle's outcome is counted and which result sequence follows, from the worker
 * type and the own player's result. The other rules build on IsNotWin, whose answer for results
 * such as Draw or None depends on a feature setting, so a change there reaches the result type,
 * the converted result and the skipping as well.
 */
#include "battle/state/InGameResultRules.h"

#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "game/arena/CompetitionManager.h"
#include "settings/FeatureSettings.h"

bool InGameResultRules::IsNotWin(GameResult result) {
  // With the feature on, Draw and None count as not won; without it, only Lose and Retire do.
  if (FeatureSettings::IsFix(Feature::Type::InGameGameResultNotWin)) return result != GameResult::Win;
  return IsLoseOrRetire(result);
}

GameResult InGameResultRules::ToGameResult(WorkerType workerType, GameResult result) {
  switch (workerType) {
    case WorkerType::Coop:
    case WorkerType::RecaptureBattle:
    case WorkerType::EventFloodCoop:
    case WorkerType::EventLimitedPvp:
      // A battle that was not won counts as a draw here, so Lose becomes Draw while Win stays Win.
      return IsNotWin(result) ? GameResult::Draw : result;
    case WorkerType::Story:
      if (!FeatureSettings::IsFix(Feature::Type::InGameStoryResultWinOrLose)) return result;
      // Two outcomes are left: a Retire, a Draw or even None comes out as Lose.
      return WinOrLose(result);
    default:
      return result;
  }
}

InGameResultType InGameResultRules::GetResultTypeImpl(WorkerType workerType, GameResult selfResult, bool isSimulator) {
  const bool isLost = IsNotWin(selfResult);
  switch (workerType) {
    case WorkerType::Story:
      // The full sequence needs a win with the player's own deck outside the simulator; one
      // failing condition is enough for DirectOnly.
      return isLost || isSimulator || InGameExtension::IsNpcDeck() ? ResultType::DirectOnly : ResultType::Normal;
    case WorkerType::Coop:
    case WorkerType::EventFloodCoop:
      return ResultType::Coop;
    case WorkerType::EventCompetition:
    case WorkerType::TrainingCompetition: {
      const auto competitions = CompetitionManager::instance();
      const bool isEventOver = competitions && competitions->GetCancelReason() ==
                                                   CompetitionCancelReason::EventEnd; // nothing counts any more
      // Asks for Win itself and not for isLost, so a Draw never leads to the competition page,
      // whatever the feature says. Without a CompetitionManager the event counts as still on.
      return selfResult == GameResult::Win && !isEventOver ? ResultType::Competition : ResultType::DirectOnly;
    }
    case WorkerType::EventBoss:
      return isLost ? ResultType::EventBossLose : ResultType::Normal;
    case WorkerType::EventLimitedPvp:
      return ResultType::LimitedPvp;
    default:
      return ResultType::DirectOnly;
  }
}

bool InGameResultRules::CanSkipPlayResultFxBefore(const InGameManager& battle) {
  const InGamePlayer* self = battle.entities->self();
  // Without an own player the result is None, which can be skipped only while the feature in
  // IsNotWin is off.
  const GameResult result = self ? self->result() : GameResult::None;
  return !IsNotWin(result) &&
         GetResultTypeImpl(battle.workerType, result, battle.isSimulator()) == ResultType::DirectOnly;
}
