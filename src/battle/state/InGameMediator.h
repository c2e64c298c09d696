#pragma once

#include <cstdint>

#include "battle/state/InGameManager.h"

// The way of all other parts of the game to the battle. Without one, each of these does nothing. What leads to its
// server stands in net/InGameActionsvClient.h, what its models share in stage/InGameCharacterObjectSharedParam.h.
namespace InGameMediator {

inline bool isValid() {
  return InGameManager::isValid();
}
inline InGameManager* manager() {
  return InGameManager::instance().Get();
}

// A battle that there is stays; only the replay and the simulator are set anew.
void Create(bool isSimulator, InGame::ReplayType replayType);
inline void CreateReplay(InGame::ReplayType replayType) {
  Create(false, replayType);
}
inline void CreateSimulator() {
  Create(true, InGame::ReplayType::None);
}
void Destroy();

void OnSetWorkerType(WorkerType workerType);
// Forgets how often the last battle was resumed.
void OnStartNewBattle();
void OnEndGame();
void Pause(bool enable);
bool TryGetExtendSkillChargeTurn(int32_t& turns);

} // namespace InGameMediator
