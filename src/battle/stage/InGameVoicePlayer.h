#pragma once

#include <cstdint>

#include "records/enums/BattleStates.h"

class InGameCard;
class InGameManager;
class InGamePlayer;
struct EnemySkillCutinRow;

// What the characters say in a battle.
namespace InGameVoicePlayer {

inline void OnEndGame(InGameManager& /*manager*/) {}
inline void PlayCompleteOrderMission(InGameManager& /*manager*/, GameSide /*side*/) {}
inline bool TryPlayEnemySkill(InGameCard& /*card*/, const EnemySkillCutinRow* /*row*/) {
  return false;
}
inline void PlayAssistSkill(InGameCard& /*card*/, int32_t /*skill_idx*/) {}
inline void PlayTurn(InGameCard& /*card*/) {}
inline void PlayNextWave(InGamePlayer& /*player*/) {}
inline void PlayTensionReady(InGameCard& /*card*/) {}
inline void PlaySpecialSkill(InGameCard& /*card*/) {}
// Whether the voices of a card's variation were recorded for that category; the given answer where nobody knows.
inline bool ExistsVariationVoice(int64_t /*dir_id*/, int32_t /*voice_category_id*/, bool error = true) {
  return error;
}

} // namespace InGameVoicePlayer
