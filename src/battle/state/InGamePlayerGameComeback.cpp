/*
 * Stores the states of a comeback message and starts a task that shows what is needed to reach
 * them. DoComeback handles the game state, hands a running stage to DoComebackStage and ends in
 * FinishComeback, which tells the players. How much is shown depends on isReconnect: a client that
 * already ran the battle skips the opening page and start directions, a fresh one goes through
 * them.
 */
#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameUserHandler.h"
#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "data/EnumExtensions.h"

// Takes up a battle that went on without the player: the connection was lost, or the whole client. The server tells the
// states that it stands in; each is shown as far as it must be, and then the battle goes on from there.

using engine::Until;

void InGamePlayerGame::OnRecvComebackState(const GameGen::ComebackState& state) {
  // Must be read before gameState is overwritten: any state but Init means that this client
  // already ran the battle.
  isReconnected = gameState != GameState::Init;
  gameState = state.game_state;
  stageState = state.stage_state;
  if (stageState == GameStageState::Flow || stageState == GameStageState::Step) stageState = GameStageState::Start;
  stepState = state.step_state;
  actionState = state.action_state;
  isRequestingChangeAutoMode = isRequestGiveUpOrSkip = false;

  if (gameState == GameState::Match) { // it never began
    InGameUserHandler* user = manager.actionsvClient->ownUserHandler.get();
    if (user && EnumExtensions::IsCoop(manager.workerType)) user->SendLeave({});
    InGameManager::Destroy();
    return BattleScreens::ChangeToHome();
  }
  // An earlier comeback may still be running; left alone, it would go on beside the new one and
  // reach FinishComeback too early.
  comeback_.Stop();
  hasComeback = true;
  comeback_ = manager.StartTask(DoComeback(isReconnected));
}

engine::Task<> InGamePlayerGame::DoComeback(bool isReconnect) {
  // A copy, since new messages can change gameState while the task waits, and the later branches
  // must follow the same state.
  const GameState resumed = gameState;
  if (!isReconnect && (resumed == GameState::End || resumed == GameState::Stage)) {
    BattleScreens::ChangeToTopPage();
    co_await Until([this] { return isPageStartedInGameTop(); });
    manager.entities->CacheSidePlayers();
    if (manager.pageTop) co_await manager.pageTop->DoBattleStartDirection();
    // Only for End: with Stage, DoComebackStage decides itself whether the wave has to be shown.
    if (resumed == GameState::End) co_await DoOnRecvNextWave();
  }
  if (resumed == GameState::Stage) co_await DoComebackStage(isReconnect);
  if (resumed == GameState::Start) {
    if (isReconnect) {
      // This client has the start behind it, so it just reports it as finished instead of showing
      // it again.
      FinishGameState(GameState::Start);
    } else {
      co_await DoOnRecvStartGameState(GameState::Start);
      manager.entities->CacheSidePlayers();
    }
  }
  FinishComeback(isReconnect);
}

engine::Task<> InGamePlayerGame::DoComebackStage(bool isReconnect) {
  const GameStageState resumed = stageState;
  const bool isNewStart = resumed == GameStageState::Start && !isReconnect;
  // Wave and Setup bring the wave in for both kinds of client, Start only for a fresh one: after a
  // reconnect at Start nothing is shown again.
  if (resumed == GameStageState::Wave || resumed == GameStageState::Setup || isNewStart) co_await DoOnRecvNextWave();
  if (isNewStart) co_await DoOnRecvStartGameStageState(stageState, false);
  if (isReconnect && manager.pageTop && manager.pageTop->cmp_Offers) manager.pageTop->cmp_Offers->Clear();
}

void InGamePlayerGame::FinishComeback(bool isReconnect) {
  comeback_ = {};
  hasComeback = false;
  for (InGamePlayer* player : manager.entities->players) player->OnFinishComeback(isReconnect);
  if (auto* timeline = manager.timeline()) timeline->SetVisible(true);
  manager.UpdateTimelineIcons();
  InGameExtension::HideWaitingCoopIf(manager);
}
