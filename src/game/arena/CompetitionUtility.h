#pragma once

#include <cstdint>
#include <vector>

#include "records/enums/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/Home.h"

namespace proto {
struct CompetitionScoreRankInfo;
}

namespace CompetitionUtility {

// The competitions that there are to see: that of an event, and the training, which is always open.
std::vector<ContentType> GetOpenCompetition();

// Whether the condition strengthens the enemies. All others are told as conditions of the player's side.
bool IsEnemyCondType(BattleRegulationConditionType condType);
// Whether it changes how long the player's skills charge.
constexpr bool IsChangeAllyChargeTurn(BattleRegulationConditionType condType) {
  return condType == BattleRegulationConditionType::AllyChargeTurnUp ||
         condType == BattleRegulationConditionType::AllyChargeTurnDown;
}

// The highest rank that the score reaches; None below all of them.
CompetitionScoreRank GetScoreRank(int32_t score, const std::vector<proto::CompetitionScoreRankInfo>& scoreRanks);

// By how many turns the competition that is being played makes skills charge longer; false when it doesn't. The battle
// tells it.
inline int32_t (*skillChargeTurns)() = nullptr;
inline bool TryGetCurrentCompetitionSkillChargeTrun(int32_t& turns) {
  turns = skillChargeTurns ? skillChargeTurns() : 0;
  return turns != 0;
}

} // namespace CompetitionUtility
