/*
 * Moves the models of teammates to new places when the order of action changes, hiding the jump
 * behind a fade. One task runs for each teammate, which starts one more for each card whose place
 * differs from its orderCache. The outer task ends when all of these have ended.
 */
#include "battle/directions/InGamePositions.h"

#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"

namespace InGamePositions {
namespace {

engine::Task<> DoChangePosition(InGameCard& card, bool isFirst) {
  constexpr float duration = 0.75f;
  InGameCardStageObjects& stage = *card.stageObjects;
  // With several characters shown, a card fades out, jumps and fades in, which takes 1.5 seconds.
  // With a single one, the first in order only appears and the others only vanish.
  if (!card.player.isEnabledSingleChara()) {
    co_await stage.DoLerpAlpha(0, duration);
    stage.UpdatePositionByOrder();
    co_await stage.DoLerpAlpha(1, duration);
  } else if (isFirst) {
    stage.SetModelVisible(true);
    stage.UpdatePositionByOrder();
    co_await stage.DoLerpAlpha(1, duration);
  } else {
    const bool isShown = card.hasCharacterObject() && card.characterObject()->Object().IsActive();
    if (isShown) co_await stage.DoLerpAlpha(0, duration);
    stage.UpdatePositionByOrder();
    if (isShown) stage.SetModelVisible(false);
  }
}

engine::Task<> DoUpdateParty(InGamePlayer& player) {
  if (!player.isEnabledActionOrder() || player.isEnabledLeaderOnly()) co_return;
  std::vector<engine::TaskHandle> changes;
  for (InGameCard* card : player.party()) {
    if (!card->isWorking() || !card->hasCharacterObject()) continue;
    const int32_t next = player.GetActionOrder(card);
    // If cached orders 0, 1, 2 become 1, 0, 2, the first two cards move and the third is left
    // alone.
    if (next != card->stageObjects->orderCache) {
      changes.push_back(player.manager.StartTask(DoChangePosition(*card, next == 0)));
    }
  }
  // Waiting starts only after all changes have been started, so they run side by side.
  for (const engine::TaskHandle& change : changes) co_await engine::Ended(change);
}

} // namespace

engine::Task<> DoUpdateCharaPositionByActionOrder(InGameManager& manager) {
  std::vector<engine::TaskHandle> moves;
  for (InGamePlayer* player : manager.entities->players) {
    if (player->isTeammate()) moves.push_back(manager.StartTask(DoUpdateParty(*player)));
  }
  for (const engine::TaskHandle& move : moves) co_await engine::Ended(move);
}

} // namespace InGamePositions
