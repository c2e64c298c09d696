#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "battle/state/InGameCard.h"
#include "game/quests/PlayedBattle.h"
#include "game/story/script/AdvCommand.h"

// Small questions about the running battle.
namespace InGameExtension {

// A replay, or played by a script: no server hears of it.
bool IsOffline(const InGameManager& manager);
inline bool IsOnline(const InGameManager& manager) {
  return !IsOffline(manager);
}
bool IsUltraSpeed(const InGameManager& manager);
// Skills may be chosen ahead of the card's turn, and taken back.
bool IsEnabledSkillCancelMulti(const InGameManager& manager);
bool IsAutoComplain(const InGameManager& manager);
bool IsBossHpInfinity(const InGameManager& manager);
// The battle has ended because its time was over.
bool IsTimeUp(const InGameManager& manager);
bool IsUnlockTension();
bool IsNpcDeck(); // the story lends the deck for its battle
// The next wave begins: a story's script may have a scene for it.
bool TryPlayScriptScene(const InGameManager& manager, int32_t& wave);

// In a battle that a script plays the user is 1. Otherwise 0 when nobody knows the user yet.
int32_t GetUserID(const InGameManager& manager);
inline int32_t GetUserIDForPlayer(const InGameManager& manager) {
  return GetUserID(manager);
}
std::string GetAssistSkillFxName(int32_t index);
void PreloadCondEffects();

constexpr bool IsSingleChara(InGame::PlayerCharaViewType type) {
  return type == InGame::PlayerCharaViewType::Leader || type == InGame::PlayerCharaViewType::Front;
}
constexpr bool IsActionOrder(InGame::PlayerCharaViewType type) {
  return type == InGame::PlayerCharaViewType::Order || type == InGame::PlayerCharaViewType::Front;
}

// For scripts.
template <class Enum>
bool TryParseEnum(std::string_view text, Enum& value) {
  return AdvCommand::TryStringToEnum(text, value);
}
// "A1" to "B4".
bool TryParsePositionToSideAndNumber(std::string_view text, GameSide& side, int32_t& number);
// A command, or "Tension".
bool TryParseSkillToCommandAndTension(std::string_view text, GameCardSelectSkill& command, bool& isTension);

void ChangeBGM(WorkerType workerType, int32_t wave);

} // namespace InGameExtension

namespace BattleWaveContainerEx {

// Null before the battle's first wave.
Found<BattleWave> Get(const BattleWaveContainer* self, const InGameManager& manager);

} // namespace BattleWaveContainerEx
