#include "battle/directions/InGameGameDirections.h"
#include "battle/directions/InGameOfferDirections.h"
#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameConditionLook.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameServer.h"

// The connection was lost, or the whole client. The server tells the states in which the battle stands; each is shown
// as far as it must be, and then the battle goes on from there.

using engine::Until;

namespace InGameGameDirections {
namespace {

void FinishPlayer(InGamePlayer& player) {
  if (InGameBattleOffer* offer = player.battleOffer()) InGameOfferDirections::ResetOffersUI(*offer);
  for (const InGameCard* card : player.cards) {
    if (card->isArrived() && card->partyStatus) card->partyStatus->UpdateStatusIcons();
    if (card->isWorking() && card->canPlayStatusEffect()) InGameCardEx::ResumeCondEffects(*card);
  }
  if (player.isSelf() && player.handler) player.handler->SendFinishComeback();
}

engine::Task<> DoComebackStage(InGamePlayerGame& game, bool isReconnect) {
  const GameStageState resumed = game.stageState;
  const bool isWaveShown = isReconnect && game.waveShown == game.waveNow; // the others may have gone on
  const bool isNewStart = resumed == GameStageState::Start && !isWaveShown;
  if (resumed == GameStageState::Wave || resumed == GameStageState::Setup || isNewStart)
    co_await DoOnRecvNextWave(game);
  if (isNewStart) co_await DoOnRecvStartGameStageState(game, game.stageState, false);
  if (isReconnect && game.manager.pageTop && game.manager.pageTop->cmp_Offers)
    game.manager.pageTop->cmp_Offers->Clear();
}

void FinishComeback(InGamePlayerGame& game) {
  game.comeback = {};
  game.hasComeback = false;
  for (InGamePlayer* player : game.manager.entities->players) FinishPlayer(*player);
  if (auto* timeline = PartOf(game.manager, &InGameTop::cmp_Timeline)) timeline->SetVisible(true);
  InGameTop::UpdateTimelineIcons(game.manager);
  HideWaitingCoopIf(game.manager);
}

engine::Task<> DoComeback(InGamePlayerGame& game, bool isReconnect) {
  const GameState resumed = game.gameState;
  if (!isReconnect && (resumed == GameState::End || resumed == GameState::Stage)) {
    BattleScreens::ChangeToTopPage();
    co_await Until([&game] { return game.manager.pageTop && game.manager.pageTop->isPageStarted; });
    game.manager.entities->CacheSidePlayers();
    if (game.manager.pageTop) co_await game.manager.pageTop->DoBattleStartDirection();
    if (resumed == GameState::End) co_await DoOnRecvNextWave(game);
  }
  if (resumed == GameState::Stage) co_await DoComebackStage(game, isReconnect);
  if (resumed == GameState::Start) {
    if (isReconnect) {
      game.FinishGameState(GameState::Start);
    } else {
      co_await DoOnRecvStartGameState(game, GameState::Start);
      game.manager.entities->CacheSidePlayers();
    }
  }
  FinishComeback(game);
}

} // namespace

void Comeback(InGamePlayerGame& game) {
  game.comeback.Stop();
  for (InGamePlayer* player : game.manager.entities->players) player->OnChangeActionCard(nullptr); // whose end got lost
  // The order of the player may be lost, too: auto play gives none to a card that has one.
  if (auto* panel = PartOf(game.manager, &InGameTop::cmp_ActiveCharacter)) panel->SetDecide(false);
  game.hasComeback = true;
  game.comeback = game.manager.StartTask(DoComeback(game, game.isReconnected));
}

} // namespace InGameGameDirections
