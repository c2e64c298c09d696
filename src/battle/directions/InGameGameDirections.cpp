/*
 * Leads the battle on screen through its game, stage and play states, its waves, the end of an
 * action and the offers. State handlers store the new state on the game and then show it, waiting
 * for pages, models and counters where the next step depends on them. A comeback awaits some of
 * these directions, too, in an order of its own, which is why hasComeback and waveShown matter
 * here. Parts of the page are looked up where they are needed and may be null, in which case their
 * step is left out.
 */
#include "battle/directions/InGameGameDirections.h"

#include <algorithm>

#include "battle/directions/InGameCardDirections.h"
#include "battle/directions/InGameOfferDirections.h"
#include "battle/directions/InGamePositions.h"
#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGameDebugWindow.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/state/InGameEntities.h"
#include "data/EnumExtensions.h"
#include "data/player/ServerConstants.h"
#include "engine/device/Clock.h"
#include "records/player/ServerConst.h"
#include "shared/quests/CoopRoomPage.h"
#include "sound/SoundManagerEx.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"

using engine::NextFrame;
using engine::Until;

namespace InGameGameDirections {
namespace {

bool IsPageStarted(const InGameManager& battle) {
  return battle.pageTop && battle.pageTop->isPageStarted;
}

// By which a touch finds an enemy.
void CreateTapCollider(const InGameEntities& entities) {
  for (const InGameCard* card : entities.cards) {
    if (card->isWorking() && !card->player.isFriendSide() && card->stageObjects) {
      card->stageObjects->CreateTapCollider();
    }
  }
}

// For whom the player chooses ahead: whoever is paralysed misses the turn.
const InGameCard* NextToChooseFor(const InGamePlayer& player) {
  InGameEntities::Cards able;
  for (InGameCard* card : player.cards) {
    if (!card->FindBattleCondition(BattleConditionType::Paralysis)) able.Add(card);
  }
  return InGameEntities::FirstToAct(able);
}

// Those who wait in the room see when it begins.
engine::Task<> DoStartQuestMultiRoomPage(InGamePlayerGame& game) {
  const auto* constants = ServerConstants();
  // 10 and 3 seconds apply as long as there are no server constants.
  const float force = constants ? float(constants->coop_room_cl_force_start_sec) : 10;
  const float minimum = constants ? float(constants->coop_room_cl_force_start_minimum_sec) : 3;

  const double start = engine::Clock::Current().GameTime();
  // Where another page has opened instead, nobody waits for it.
  co_await Until([] {
    const CoopRoomPage* room = BattleScreens::FindQuestMultiRoom();
    return room ? !room->isLoading : BattleScreens::IsQuiet();
  });
  // Looked up again because the wait also ends when there is no room at all.
  CoopRoomPage* room = BattleScreens::FindQuestMultiRoom();
  if (!room) co_return;
  const auto elapsed = float(int64_t(engine::Clock::Current().GameTime() - start));
  // The time spent on loading is taken off the forced start, in whole seconds. With 10 and 3,
  // after 4.9 seconds 4 are taken off and 6 remain; after 8 seconds the minimum of 3 applies.
  const float wait = game.manager.isSingleMultiPlay() ? minimum : std::max(force - elapsed, minimum);
  room->OnStartGame(wait);
  co_await engine::Seconds(wait);
  // The room may have been closed during the pause, so the earlier pointer isn't used any more.
  if (CoopRoomPage* open = BattleScreens::FindQuestMultiRoom()) open->OnLoadStart();
}

engine::Task<> DoUpdateCharaPosition(InGamePlayerGame& game) {
  InGameTop::UpdateTimelineIcons(game.manager);
  if (game.manager.entities->NeedsUpdateCharaPositionByActionOrder()) {
    co_await InGamePositions::DoUpdateCharaPositionByActionOrder(game.manager);
  }
}

engine::Task<> DoStartGamePlayStateAfter(InGamePlayerGame& game, bool skipDirection, InGameCard* card) {
  auto* panel = PartOf(game.manager, &InGameTop::cmp_ActiveCharacter);
  // Nothing is shown then, but the chosen targets, the player's action card and the decision on
  // the panel must still be cleared, or they would remain for the next turn.
  if (skipDirection) {
    card->ResetSkillTargetSelects();
    card->player.OnChangeActionCard(nullptr);
    if (panel) panel->SetDecide(false);
    co_return;
  }
  card->OnStartGamePlayStateAfter();
  InGameOfferDirections::OnStartGamePlayStateAfter(game.manager);
  if (panel && game.manager.isTurn()) panel->SlideOut();
  if (auto* overlay = PartOf(game.manager, &InGameTop::cmp_Overlay); overlay && card->player.isSelf())
    overlay->PlayTriggerScreenFx(false);
  for (const InGameCard* one : game.manager.entities->cards) {
    if (one->timelineIcon) one->timelineIcon->SetSelected(false);
  }
  // Goes through a list of its own, since the battle may change the original while this loop
  // waits. The loop above doesn't wait and can use the original.
  for (const InGameCard* one : InGameEntities::Cards(game.manager.entities->cards)) {
    co_await Until([one] { return InGameCardDirections::IsEndAction(*one); });
  }
}

} // namespace

// Hides the waiting notice once the battle is past the point where it waits for others. The states
// are compared by the order of their enum values, so a state inserted there can change when the
// notice goes.
void HideWaitingCoopIf(const InGameManager& manager) {
  InGameOverlay* overlay = PartOf(manager, &InGameTop::cmp_Overlay);
  const InGamePlayerGame* game = manager.playerGame.get();
  if (!overlay || !game) return;
  const bool isStage = game->gameState == GameState::Stage;
  if (isStage ? game->stageState > GameStageState::Wave : game->gameState > GameState::Stage) {
    overlay->SetVisibleWaiting(false);
  }
}

engine::Task<> DoOnRecvStartGameState(InGamePlayerGame& game, GameState state) {
  // Comes before the state is stored, so gameState doesn't become Stage until the page can show
  // it.
  if (state == GameState::Stage) co_await Until([&game] { return IsPageStarted(game.manager); });
  game.gameState = state;
  if (state == GameState::Stage) InGameDebugWindow::SendAll(InGameSettings::Current().inGameBattle.debugStageCommands);
  if (state == GameState::Start) {
    // Left out during a comeback, when nobody is to be counted in from the room again.
    if (EnumExtensions::IsCoop(game.manager.workerType) && !game.hasComeback) co_await DoStartQuestMultiRoomPage(game);
    BattleScreens::FadeOut();
    game.manager.entities->CacheSidePlayers();
    BattleScreens::ChangeToTopPage();
    // Only a replay waits for the page here; otherwise the start of Stage does that.
    if (game.manager.isReplay()) {
      co_await Until([&game] { return IsPageStarted(game.manager); });
      // A page that goes away ends the wait as well.
      co_await Until([&game] { return !game.manager.pageTop || !game.manager.pageTop->isPlayingMajorDirection(); });
    }
  }
  HideWaitingCoopIf(game.manager);
}

engine::Task<> DoOnRecvStartGameStageState(InGamePlayerGame& game, GameStageState state, bool skipDirection) {
  game.stageState = state;
  if (state == GameStageState::Setup) {
    if (auto* overlay = PartOf(game.manager, &InGameTop::cmp_Overlay)) overlay->SetVisibleWaiting(false);
    CreateTapCollider(*game.manager.entities);
  }
  // With skipDirection only the showing is left out; the state is stored and the waiting notice
  // handled all the same.
  if (state == GameStageState::Start && !skipDirection) {
    for (const InGameCard* card : game.manager.entities->cards) {
      if (card->partyStatus) card->partyStatus->UpdateStatusIcons();
    }
    if (auto* timeline = PartOf(game.manager, &InGameTop::cmp_Timeline)) timeline->SetVisible(true);
    co_await DoUpdateCharaPosition(game);
  }
  HideWaitingCoopIf(game.manager);
}

engine::Task<> DoOnRecvStartGamePlayState(InGamePlayerGame& game, GamePlayState state, bool skipDirection,
                                          InGameCard* card) {
  // Stored for every state, though only After with a card has something to show.
  game.playState = state;
  if (state == GamePlayState::After && card) co_await DoStartGamePlayStateAfter(game, skipDirection, card);
}

engine::Task<> DoOnRecvEndGamePlayState(InGamePlayerGame& game, GamePlayState state) {
  if (state != GamePlayState::After) co_return;
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->UpdateVoiceCharaRandom();
  co_await DoUpdateCharaPosition(game);
}

engine::Task<> DoOnRecvNextWave(InGamePlayerGame& game) {
  // Noted before the direction plays: after a reconnect, DoComebackStage compares it with waveNow
  // to tell whether this wave has been shown already.
  game.waveShown = game.waveNow;
  game.manager.entities->OnChangedWave();
  game.actionTime = 0;
  if (game.manager.pageTop) co_await game.manager.pageTop->DoPlayNextWaveDirection();
  // Only after the wave's direction, because enemies without stage objects are passed over.
  CreateTapCollider(*game.manager.entities);
  // A comeback also plays this in other states, where there is no Wave state to finish.
  if (game.stageState == GameStageState::Wave) game.FinishStageState(GameStageState::Wave);
}

engine::Task<> DoOnRecvEndAction(InGamePlayerGame& game, InGameCard* card) {
  InGameTop::UpdateTimelineIcons(game.manager);
  const InGamePlayer* self = game.manager.entities->self();
  // The player may have chosen ahead for a card that is no longer next, because the order has
  // changed or it is paralysed. That choice is taken back.
  if (self && self->selectCard && self->selectCard != NextToChooseFor(*self)) {
    self->selectCard->OnCancelSelectTimeBack();
  }
  if (!card) co_return;
  // Hits run as tasks of their own and count themselves under the attacker's id. Without this wait
  // the targets and the background would be reset while they are still shown.
  co_await Until([&game, card] { return game.manager.actionCounter[card->objid()] <= 0; });

  const auto& settings = InGameSettings::Current().inGameBattle;
  InGameCharacterObjectSharedParam& shared = *game.manager.characterObjectSharedParam;
  // The fade back is asked for only while no colour animation runs, and the check is repeated each
  // frame until the special background is off. Without a ground manager there is nothing to wait
  // for.
  while (shared.isSpecialBG() && StageGroundManager::isValid()) {
    if (!StageGroundManager::instance()->isColorAnime()) {
      shared.PlaySpecialBG(false, settings.specialBackGroundFadeTimet, settings.specialBackGroundFadeTimet);
    }
    co_await NextFrame();
  }
  card->actionTargetList.clear();
  // While the player selects an opponent, the models keep the visibility they have; showing all of
  // them would override it.
  if (!InGameCameraManager::isValid() ||
      InGameCameraManager::instance()->currentCameraType != InGameCameraManager::Type::SelectOpponent) {
    shared.SetActionModelVisible(InGameCharacterObjectSharedParam::VisibleType::All, true, nullptr);
  }
  if (StageGroundManager::isValid()) StageGroundManager::instance()->ResetColor(settings.darknessTime);
}

engine::Task<> DoOnRecvStartOfferMission(InGamePlayerGame& game, std::vector<InGamePlayerGame::Mission> missions) {
  // One after another, each awaited before the next. The vector is a parameter by value, so the
  // missions live as long as the task and can be moved out of it.
  for (InGamePlayerGame::Mission& mission : missions) {
    InGameBattleOffer* offer = game.manager.entities->GetBattleOfferBySide(mission.side);
    if (offer) co_await InGameOfferDirections::DoOnRecvStartOfferMission(*offer, std::move(mission));
  }
}

engine::Task<> DoOnRecvEndOfferMission(InGamePlayerGame& game, std::vector<int32_t> gen_ids) {
  // The first id picks the offer for the whole list. An empty list has no first id and shows
  // nothing.
  InGameBattleOffer* offer =
      gen_ids.empty() ? nullptr : game.manager.entities->GetBattleOfferByGenerateId(gen_ids.front());
  if (offer) co_await InGameOfferDirections::DoOnRecvEndOfferMission(*offer, std::move(gen_ids));
}

engine::Task<> DoOnRecvActionOffer(InGamePlayerGame& game, int32_t userid, InGameCard::ActionSkill skill) {
  InGamePlayer* player = game.manager.entities->GetPlayersFromUserid(userid);
  InGameBattleOffer* offer = player ? player->battleOffer() : nullptr;
  if (offer) co_await InGameOfferDirections::DoOnRecvActionOffer(*offer, player, std::move(skill));
}

engine::Task<> DoOnRecvActionEndOffer(InGamePlayerGame& game) {
  for (const InGameCard* card : InGameEntities::Cards(game.manager.entities->cards)) {
    // Checks the cards in turn, so one that has been passed isn't looked at again if it becomes
    // busy later.
    co_await Until([card] { return !InGameCardDirections::isBusyDirection(*card); });
  }
}

} // namespace InGameGameDirections
