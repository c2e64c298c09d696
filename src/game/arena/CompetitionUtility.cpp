/*
 * Decides which competitions are open, which conditions count as the enemies', and which rank a
 * score earns, each from its arguments or the current schedule and with nothing kept between
 * calls.
 */
#include "game/arena/CompetitionUtility.h"

#include <algorithm>

#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"
#include "records/data/Arena.h"

std::vector<ContentType> CompetitionUtility::GetOpenCompetition() {
  std::vector<ContentType> open;
  if (QuestUtility::CheckCompetitionSessionStatus().schedule) open.push_back(ContentType::EventCompetition);
  if (!GameManager::isCBT()) open.push_back(ContentType::TrainingCompetition);
  return open;
}

bool CompetitionUtility::IsEnemyCondType(BattleRegulationConditionType condType) {
  using enum BattleRegulationConditionType;
  constexpr BattleRegulationConditionType ofEnemies[] = {
      EnemyHpUp, EnemyAtkUp, EnemyDefUp, EnemyBreakGaugeUp, EnemyBreakGaugeHealUp, DisableEnemyBreakDownDamageUp};
  return std::ranges::count(ofEnemies, condType) > 0;
}

CompetitionScoreRank CompetitionUtility::GetScoreRank(int32_t score,
                                                      const std::vector<proto::CompetitionScoreRankInfo>& scoreRanks) {
  // The thresholds may come in any order, because a rank replaces the one found so far only if its
  // own score is no lower. With thresholds 100, 300 and 200, a score of 250 takes 100, passes over
  // 300 and ends on 200.
  proto::CompetitionScoreRankInfo reached;
  for (const proto::CompetitionScoreRankInfo& rank : scoreRanks) {
    if (score >= rank.score && rank.score >= reached.score) reached = rank;
  }
  return reached.rank;
}
