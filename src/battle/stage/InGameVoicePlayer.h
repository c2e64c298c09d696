#pragma once

#include <cstdint>

#include "records/enums/BattleStates.h"

class InGameCard;
class InGameEntities;
class InGameManager;
class InGamePlayer;
struct EnemySkillCutinRow;

// Who speaks at which moment of a battle. Cards without a model say nothing.
namespace InGameVoicePlayer {

void PlayTurn(const InGameCard& card);
void PlayNextWave(InGamePlayer& player); // one of the party
void PlayTensionReady(const InGameCard& card);
void PlaySpecialSkill(const InGameCard& card);
void PlayAssistSkill(const InGameCard& card, int32_t skill_idx);
// False without a row: then the enemy has no line of its own.
bool TryPlayEnemySkill(const InGameCard& card, const EnemySkillCutinRow* row);
void PlayCompleteOrderMission(const InGameManager& manager, GameSide side);
void OnEndGame(const InGameManager& manager);

// Looks up which voices of variations were recorded for those who fight, once they are there.
void CheckVariationVoice(InGameEntities& entities);
// The given answer where nobody has looked that up.
bool ExistsVariationVoice(int64_t dir_id, int32_t voice_category_id, bool error = true);

} // namespace InGameVoicePlayer
