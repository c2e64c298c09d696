#include "battle/screen/InGameTop.h"

#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "engine/base/Hold.h"

void InGameTop::OnCreated() {
  InGameManager::Create();
  manager = InGameManager::instance();
  manager->OnChangeToTopPage(*this);
}

void InGameTop::OnFrame() {
  if (isPageStarted || !manager->playerGame) return;
  for (InGamePlayer* player : manager->entities->players) player->OnReady();
  manager->InitializeStageObject();
  manager->StartTask(manager->PreloadFx());
  isPageStarted = true;
  if (manager->playerGame->gameState == GameState::Start) manager->playerGame->FinishGameState(GameState::Start);
}

engine::Task<> InGameTop::DoPlayNextWaveDirection() {
  engine::ScopedValue playing(playingMajorDirectionNum_, playingMajorDirectionNum_ + 1);
  manager->entities->InitializeStageObject();
  co_await engine::Until([this] { return manager->entities->IsInitializedStageObject(); });
}

void InGameTop::OnEndGame() {
  for (InGameCard* card : manager->entities->cards) card->OnEndGame();
}
