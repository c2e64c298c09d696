/*
 * Opens the arena's dialogs and pages: the check before a battle, then the rewards, errors and
 * result after it. The methods for after a battle read endBattleData. Each reward step takes a
 * `closed` callback and also calls it when there is nothing to show, so that a chain of steps goes
 * on.
 */
#include "data/tables/TextTables.h"
#include "game/arena/ArenaManager.h"
#include "game/rewards/RewardManager.h"
#include "records/methods/Arena.h"
#include "ui/navigation/PageManager.h"

namespace {

template <class Reward>
void ShowRewards(const std::vector<Reward>& rewards, int32_t text, const ArenaManager::Done& closed) {
  // With nothing to show, the callback runs at once, before this returns.
  if (rewards.empty()) return closed();
  RewardManager::instance()->AddReward(rewards);
  RewardManager::instance()->ShowReward(Words("arena_result", text), closed);
}

} // namespace

void ArenaManager::OpenBattleCheck() const {
  const bool hasPlays = playCount() >= 1;
  // No dialog opens when a play is left and the wait is over.
  if (hasPlays && coolTime() <= 0) return;
  // Each case has three texts in a row: 10 to 12 while waiting, 0 to 2 without plays.
  const int32_t text = hasPlays ? 10 : 0;
  // hasPlays is copied, so the answer fits the question asked even if the counts change while the
  // dialog is open.
  const auto answer = [hasPlays](bool isYes) {
    PageManager::instance()->mainContext->PostEvent(!isYes     ? "Matching"
                                                    : hasPlays ? "ToCoolTimeHeal"
                                                               : "ToPlayCountHeal");
  };
  PageManager::instance()->OpenSystemYesNo(Words("arena_battle_check", text + 2, playCount(), playCountMax()),
                                           {this, answer}, Words("arena_battle_check", text),
                                           Words("arena_battle_check", text + 1));
}

void ArenaManager::OpenErrorResult(const Done& closed) const {
  const auto titleOf = [](ArenaRankReason reason) {
    switch (reason) {
      case ArenaRankReason::Timeup:
        return 12;
      case ArenaRankReason::Under:
        return 14;
      case ArenaRankReason::LimitedUnder:
        return 16;
      default:
        return 10;
    }
  };
  // A title's message has the next number: Timeup shows 12 and 13. Without battle data it is 10
  // and 11.
  const int32_t title = titleOf(endBattleData ? endBattleData->rank_reason : ArenaRankReason::None);
  PageManager::instance()->OpenSystemMessage(Words("arena_result", title + 1), closed, Words("arena_result", title));
}

void ArenaManager::OpenBestRankReward(const Done& closed) const {
  // endBattleData must be set before this and the two methods below.
  ShowRewards(endBattleData->all_time_best_rank_rewards, 1, closed);
}

void ArenaManager::OpenSeasonBestRankReward(const Done& closed) const {
  ShowRewards(endBattleData->best_rank_rewards, 3, closed);
}

void ArenaManager::OpenPlayReward(const Done& closed) const {
  ShowRewards(endBattleData->arena_point_rewards, 2, closed);
}

void ArenaManager::ShowBattleResult() const {
  if (!isResult || !endBattleData) return;
  PageManager::instance()->mainContext->Change(mode == ArenaType::Trinity ? "ArenaTrinityBattleResult"
                                                                          : "ArenaBattleResult");
}
