#pragma once

#include <cstdint>

#include "records/enums/Battle.h"

class InGameManager;

// Which of the result's sequences is shown.
enum class InGameResultType : int32_t {
  Invalid = -1,
  Normal,     // what it brought, then the experience
  DirectOnly, // only who won
  Competition,
  Coop,
  EventBossLose,
  LimitedPvp,
};

// What kind of result a battle has: the battle's own page and that of results ask for it.
struct InGameResultRules {
  using ResultType = InGameResultType;

  static bool IsNotWin(GameResult result);
  static bool IsLoseOrRetire(GameResult result) { return result == GameResult::Lose || result == GameResult::Retire; }
  static GameResult WinOrLose(GameResult result) { return result == GameResult::Win ? result : GameResult::Lose; }
  static GameResult ToGameResult(WorkerType workerType, GameResult result); // as the page of results counts it
  static ResultType GetResultTypeImpl(WorkerType workerType, GameResult selfResult, bool isSimulator);
  // The battle needs no word of its own before the page of results.
  static bool CanSkipPlayResultFxBefore(const InGameManager& battle);
};
