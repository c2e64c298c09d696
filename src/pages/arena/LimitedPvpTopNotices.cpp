/*
 * Decides what the player must be shown on arrival and leads them through it, one notice after
 * another. GetResultType picks the kind of direction, and GoOn plays it, then the tutorial, the
 * reward and the news of a lost class. Where a step opens a page of its own GoOn ends, and the
 * flags isDirectionSeen_ and isOpenedGetReward_ let a later run pass over what was done. The
 * player is free to leave once the last notice is closed.
 */
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/arena/LimitedPvpMovie.h"
#include "pages/arena/LimitedPvpTop.h"
#include "records/data/PvpAndRaids.h"
#include "records/player/Events.h"
#include "shared/menus/Header.h"
#include "ui/images/RawImageEx.h"
#include "ui/navigation/PageManager.h"

// What is shown in full: the last round's result, and until the player has seen it once, that the cup has begun.
LimitedPvpResultType LimitedPvpTop::GetResultType() const {
  using enum EventLimitedPvpScheduleType;
  const LimitedPvpManager& cup = LimitedPvp();
  const auto result = cup.beforeResult();
  // A result waits through Matching and Summary; having no period counts as a time to tell it.
  const bool isToldNow = !period_ || period_->sched_type == Battle || period_->sched_type == Result;
  const bool hasResult = result && !result->before.empty() && isToldNow;
  const bool isBeginning = !cup.isPlayEventStartEffect() && period_ && period_->sched_type == Battle;
  if (!hasResult && !isBeginning) return ResultType::None;
  const bool isLast = hasResult && cup.IsFinalPhase(result->battle_idx) && cup.IsFinalRound(result->day);
  // Comes before the other cases, so the cup's last result wins even over a beginning not yet
  // seen.
  if (isLast) return ResultType::FinalResult;
  if (cup.IsFinalPhase(cup.eventLimitedPvpInfo->battle_idx)) {
    return isBeginning ? ResultType::FirstAndFinalStart : ResultType::FinalStart;
  }
  // Here the phase isn't the final one, and without a beginning there must be a result, or the
  // function would have returned None above.
  return isBeginning ? ResultType::FirstStart : ResultType::PhaseResult;
}

bool LimitedPvpTop::IsToExplain() const {
  return !isEndFinalBattle_ && !TutorialManager::IsPlayedEventTopIDSubTutorial(event_->event_topid);
}

engine::Task<> LimitedPvpTop::GoOn() {
  LimitedPvpManager& cup = LimitedPvp();
  if (!event_ || !cup.eventLimitedPvpInfo) co_return;
  // The exchange marks the direction as seen before the page opens, so the next run goes on below
  // instead of posting it again.
  if (resultType_ != ResultType::None && !std::exchange(isDirectionSeen_, true)) {
    co_return PostEvent("ToStartEvent");
  }
  if (IsToExplain()) {
    if (!isDirectionSeen_) {
      // The film takes over the cover. It is skipped when a direction was shown, as then the
      // player has already had an opening.
      co_await LimitedPvpMovie::Play(img_Movie, movieName, std::move(cover_));
      if (Header* header = Header::Instance()) header->ShowHeader(true, true);
    }
    const engine::Answer<bool> explained;
    TutorialManager::instance()->PlayEventTopTutorial(*event_, false, {}, {this, explained.Taker()},
                                                      ShowRefusalWithMaintenanceToHome());
    co_await explained;
  }
  if (resultType_ == ResultType::FirstStart || resultType_ == ResultType::FirstAndFinalStart) {
    // Once this is noted GetResultType no longer finds a beginning, and clearing resultType_ keeps
    // this block from running twice.
    if (!cup.isPlayEventStartEffect()) cup.UpdatePlayEventStartEffectFlag();
    cup.ResetSelectDeckID();
    resultType_ = ResultType::None;
  }
  // The flag is set only if there is a result, and the reward page is then opened once.
  if (cup.beforeResult() && !std::exchange(isOpenedGetReward_, true)) co_return PostEvent("ToGetRankingReward");
  const auto& fell = cup.eventLimitedPvpInfo->is_rank_down;
  if (!fell.empty() && fell.front() != 0) {
    const engine::Answer<bool> closed;
    PageManager::instance()->OpenSystemMessage(Words("limited_pvp_rank_down", 1), {this, closed.Closer()});
    co_await closed;
  }
  // Reached only when nothing above has ended the run early; until then the hold stays.
  home_.GiveBack();
  if (LimitedPvpManager::IsAwaitingEnd()) co_await AwaitBattle();
}
