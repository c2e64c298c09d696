/*
 * Passes calls from the rest of the game on to the running battle, if there is one, and tells the
 * skill details how many extra charge turns it grants.
 */
#include "battle/state/InGameMediator.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/base/Hold.h"
#include "game/arena/CompetitionUtility.h"

namespace InGameMediator {
namespace {

// For the details of skills, which know no battles.
const engine::ScopedValue toldTurns(
    CompetitionUtility::skillChargeTurns, +[] {
      int32_t turns = 0;
      TryGetExtendSkillChargeTurn(turns);
      return turns;
    });

} // namespace

void Create(bool isSimulator, InGame::ReplayType replayType) {
  InGameManager::Create();
  // None leaves the replay type of a battle that already exists as it was.
  if (replayType != InGame::ReplayType::None) manager()->OnSetReplay(replayType);
  if (isSimulator) manager()->OnSetSimulator();
}

void Destroy() {
  InGameManager::Destroy();
}

void OnSetWorkerType(WorkerType workerType) {
  if (isValid()) manager()->OnSetWorkerType(workerType);
}

void OnStartNewBattle() {
  PlayerPrefsWrapper::SetInt("ComebackInGameCount", 0);
}

void OnEndGame() {
  if (isValid()) manager()->OnEndGame();
}

void Pause(bool enable) {
  if (isValid()) manager()->Pause(enable);
}

bool TryGetExtendSkillChargeTurn(int32_t& turns) {
  const bool isPlaying = isValid() && manager()->playerGame;
  // turns is written either way; the result tells a real 0 from one given because no status exists
  // yet.
  turns = isPlaying ? manager()->playerGame->GetExtendSkillChargeTurn() : 0;
  return isPlaying;
}

} // namespace InGameMediator
