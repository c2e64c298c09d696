#include "battle/state/InGamePlayerGame.h"

#include <algorithm>
#include <limits>

#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameGameHandler.h"
#include "battle/net/MatchingManager.h"
#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGameDebugWindow.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCameraManager.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "data/EnumExtensions.h"
#include "data/player/ServerConstants.h"
#include "data/time/UnixTime.h"
#include "engine/device/Clock.h"
#include "game/arena/ArenaManager.h"
#include "game/rewards/RewardManager.h"
#include "net/http/HttpClient.h"
#include "records/player/ServerConst.h"
#include "shared/quests/CoopRoomPage.h"
#include "sound/SoundManagerEx.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"

using engine::NextFrame;
using engine::Until;

namespace {

constexpr int32_t longest = std::numeric_limits<int32_t>::max();

bool IsHttpIdle() {
  return !HttpClient::isValid() || !HttpClient::instance()->isBusy();
}

void PlayCamera(InGameCameraManager::Type type, bool isForced) {
  if (InGameCameraManager::isValid()) InGameCameraManager::instance()->PlayCamera(type, isForced);
}

} // namespace

int32_t InGamePlayerGame::limitTimeRemainSec() const {
  return int32_t(std::clamp<int64_t>(limitTime_ - UnixTime::NowReal(), -longest, longest));
}

int32_t InGamePlayerGame::GetRemainTime(int64_t goal) const {
  if (!gameTime_) return longest;
  const auto elapsed = int64_t(engine::Clock::Current().RealTime() - gameTime_->received);
  return int32_t(std::clamp<int64_t>(goal - gameTime_->now - elapsed, 0, longest));
}

int32_t InGamePlayerGame::GetExtendSkillChargeTurn() const {
  int32_t turns = 0;
  for (const auto& condition : battleRegulationConditions) {
    if (condition.type == BattleRegulationConditionType::AllyChargeTurnUp ||
        condition.type == BattleRegulationConditionType::AllyChargeTurnDown) {
      turns += condition.value;
    }
  }
  return turns;
}

const InGamePlayerGame::SkillCustomFunc* InGamePlayerGame::GetSkillCustomFuncCsv(int32_t func_id) const {
  const auto found = csvSkillCustomFuncSv_.find(func_id);
  return found != csvSkillCustomFuncSv_.end() ? &found->second : nullptr;
}

void InGamePlayerGame::FinishGameState(GameState state) {
  if (handler) handler->SendFinishGameState(state);
}

void InGamePlayerGame::FinishStageState(GameStageState state) {
  if (handler) handler->SendFinishStageState(state);
}

void InGamePlayerGame::GiveUp() {
  isRequestGiveUpOrSkip = true;
  if (handler) handler->SendGiveup();
}

void InGamePlayerGame::Skip() {
  isRequestGiveUpOrSkip = true;
  if (handler) handler->SendSkipGame();
}

void InGamePlayerGame::ChangeAutoMode(const GameGen::ChangeAutoMode& mode) {
  isRequestingChangeAutoMode = true;
  if (handler) handler->SendChangeAutoMode(mode);
}

void InGamePlayerGame::PredictAutoMode(const GameGen::ChangeAutoMode& mode) {
  if (handler) handler->SendPredictAutoMode(mode);
}

void InGamePlayerGame::OnRecvSettingSkillCustomFuncCsv(const std::vector<SkillCustomFunc>& funcs) {
  csvSkillCustomFuncSv_.clear();
  for (const SkillCustomFunc& func : funcs) csvSkillCustomFuncSv_.emplace(func.func_id, func);
}

void InGamePlayerGame::OnRecvBattleContentId(int32_t battle_contentid) {
  const bool isArena = manager.workerType == WorkerType::Arena || manager.workerType == WorkerType::ArenaTrinity;
  if (isArena && ArenaManager::isValid()) ArenaManager::instance()->replayBattleContentId = battle_contentid;
}

void InGamePlayerGame::OnRecvUpdateWaveCount(int32_t now, int32_t max) {
  waveNow = now;
  waveMax = max;
  if (manager.pageTop && manager.pageTop->cmp_Header) manager.pageTop->cmp_Header->OnUpdateWave(now, max);
}

void InGamePlayerGame::OnRecvUpdateLimitTime(int32_t unix_time) {
  limitTime_ = std::max(unix_time, 0);
}

void InGamePlayerGame::OnRecvUpdateGameTime(int32_t now) {
  gameTime_ = {now, engine::Clock::Current().RealTime()};
}

void InGamePlayerGame::OnRecvUpdateTotalDamage(int64_t total) {
  totalDamage = total;
  const InGameCard* boss = manager.entities->GetBoss();
  if (boss && boss->partyStatus) boss->partyStatus->UpdateTotalDamage(total);
}

void InGamePlayerGame::OnRecvEndEffectArea() {
  if (!fxStatusStack_.empty()) fxStatusStack_.pop_back();
}

void InGamePlayerGame::OnRecvChangeAutoModeRes() {
  isRequestingChangeAutoMode = false;
  auto* panel = manager.activeCharacter();
  if (panel && panel->card) panel->SetDecide(panel->card->predictSkillIconIdCache > 0);
}

void InGamePlayerGame::OnStartSelectCard(InGameCard& card, bool isRequestingUseSkill) {
  card.player.OnChangeSelectCard(&card);
  if (!card.player.isSelf()) return;
  auto* panel = manager.activeCharacter();
  if (panel) panel->SlideIn(card);
  if (manager.isMultiPlay()) PlayCamera(InGameCameraManager::Type::SelectOpponent, false);
  if (!panel) return;
  if (!isRequestingUseSkill) panel->SetDecide(false);
  panel->ClearTpSilent();
  panel->OnUpdateTensionPoint(card.player);
}

void InGamePlayerGame::OnStartNextTurn(InGameCard& card) {
  if (manager.actionsvClient->needsSkipDirection) return;
  actionTime = card.param().next_action_time;
  if (manager.isTurn()) manager.StartTask(DoResetObjectsByNextTurn(&card));
}

engine::Task<> InGamePlayerGame::DoResetObjectsByNextTurn(InGameCard* card) {
  if (manager.pageTop) manager.pageTop->ResetDefaultCharaPosition();
  if (card->player.isSelf() && manager.entities->latestActiveCard == card) co_await NextFrame();
  if (card->player.isSelf()) {
    PlayCamera(InGameCameraManager::Type::SelectOpponent, true);
  } else {
    PlayCamera(InGameCameraManager::Type::Default, false);
  }
}

bool InGamePlayerGame::isPageStartedInGameTop() const {
  return manager.pageTop && manager.pageTop->isPageStarted;
}

engine::Task<> InGamePlayerGame::DoOnRecvStartGameState(GameState state) {
  if (state == GameState::Stage) co_await Until([this] { return isPageStartedInGameTop(); });
  gameState = state;
  if (state == GameState::Stage) {
    InGameDebugWindow::SendAll(InGameSettings::instance()->inGameBattle.debugStageCommands);
  }
  if (state == GameState::Start) {
    if (EnumExtensions::IsCoop(manager.workerType) && !hasComeback) co_await DoStartQuestMultiRoomPage();
    BattleScreens::FadeOut();
    manager.entities->CacheSidePlayers();
    BattleScreens::ChangeToTopPage();
    if (manager.isReplay()) {
      co_await Until([this] { return isPageStartedInGameTop(); });
      co_await Until([this] { return !manager.pageTop || !manager.pageTop->isPlayingMajorDirection(); });
    }
  }
  InGameExtension::HideWaitingCoopIf(manager);
}

// Those who wait in the room see when it begins.
engine::Task<> InGamePlayerGame::DoStartQuestMultiRoomPage() {
  const auto* constants = ServerConstants();
  const float force = constants ? float(constants->coop_room_cl_force_start_sec) : 10;
  const float minimum = constants ? float(constants->coop_room_cl_force_start_minimum_sec) : 3;

  const double start = engine::Clock::Current().GameTime();
  // Where another page has opened instead, nobody waits for it.
  co_await Until([] {
    const CoopRoomPage* room = BattleScreens::FindQuestMultiRoom();
    return room ? !room->isLoading : BattleScreens::IsQuiet();
  });
  CoopRoomPage* room = BattleScreens::FindQuestMultiRoom();
  if (!room) co_return;
  const auto elapsed = float(int64_t(engine::Clock::Current().GameTime() - start));
  const float wait = manager.isSingleMultiPlay() ? minimum : std::max(force - elapsed, minimum);
  room->OnStartGame(wait);
  co_await engine::Seconds(wait);
  if (CoopRoomPage* open = BattleScreens::FindQuestMultiRoom()) open->OnLoadStart();
}

engine::Task<> InGamePlayerGame::DoUpdateCharaPosition() {
  manager.UpdateTimelineIcons();
  if (manager.entities->NeedsUpdateCharaPositionByActionOrder()) {
    co_await manager.entities->DoUpdateCharaPositionByActionOrder();
  }
}

engine::Task<> InGamePlayerGame::DoOnRecvStartGameStageState(GameStageState state, bool skipDirection) {
  stageState = state;
  if (state == GameStageState::Setup) {
    if (auto* overlay = manager.overlay()) overlay->SetVisibleWaiting(false);
    manager.entities->CreateTapCollider();
  }
  if (state == GameStageState::Start && !skipDirection) {
    for (const InGameCard* card : manager.entities->cards) {
      if (card->partyStatus) card->partyStatus->UpdateStatusIcons();
    }
    if (auto* timeline = manager.timeline()) timeline->SetVisible(true);
    co_await DoUpdateCharaPosition();
  }
  InGameExtension::HideWaitingCoopIf(manager);
}

engine::Task<> InGamePlayerGame::DoOnRecvStartGamePlayState(GamePlayState state, bool skipDirection, InGameCard* card) {
  playState = state;
  if (state == GamePlayState::After && card) co_await DoStartGamePlayStateAfter(skipDirection, card);
}

engine::Task<> InGamePlayerGame::DoStartGamePlayStateAfter(bool skipDirection, InGameCard* card) {
  auto* panel = manager.activeCharacter();
  if (skipDirection) {
    card->ResetSkillTargetSelects();
    card->player.OnChangeActionCard(nullptr);
    if (panel) panel->SetDecide(false);
    co_return;
  }
  card->OnStartGamePlayStateAfter();
  manager.entities->OnStartGamePlayStateAfter();
  if (panel && manager.isTurn()) panel->SlideOut();
  if (auto* overlay = manager.overlay(); overlay && card->player.isSelf()) overlay->PlayTriggerScreenFx(false);
  for (const InGameCard* one : manager.entities->cards) {
    if (one->timelineIcon) one->timelineIcon->SetSelected(false);
  }
  for (const InGameCard* one : InGameEntities::Cards(manager.entities->cards)) {
    co_await Until([one] { return !one->stageObjects || one->stageObjects->isEndAction(); });
  }
}

engine::Task<> InGamePlayerGame::DoOnRecvEndGamePlayState(GamePlayState state) {
  if (state != GamePlayState::After) co_return;
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->UpdateVoiceCharaRandom();
  co_await DoUpdateCharaPosition();
}

engine::Task<> InGamePlayerGame::DoOnRecvNextWave() {
  manager.entities->OnChangedWave();
  actionTime = 0;
  if (manager.pageTop) co_await manager.pageTop->DoPlayNextWaveDirection();
  manager.entities->CreateTapCollider();
  if (stageState == GameStageState::Wave) FinishStageState(GameStageState::Wave);
}

engine::Task<> InGamePlayerGame::DoOnRecvEndAction(InGameCard* card) {
  manager.UpdateTimelineIcons();
  const InGamePlayer* self = manager.entities->self();
  if (self && self->selectCard && self->selectCard != self->GetNextActionCard()) {
    self->selectCard->OnCancelSelectTimeBack();
  }
  if (!card) co_return;
  co_await Until([this, card] { return manager.actionCounter[card->objid()] <= 0; });
  // A direction is over with the last blow; until its action is, the camera may be where the others would be in its
  // way.
  const InGameCard* actor = card->actorCard();
  co_await Until([actor] { return !actor || !actor->stageObjects || actor->stageObjects->isEndAction(); });

  const auto& settings = InGameSettings::instance()->inGameBattle;
  InGameCharacterObjectSharedParam& shared = manager.characterObjectSharedParam;
  while (shared.isSpecialBG()) {
    if (!StageGroundManager::isValid() || !StageGroundManager::instance()->isColorAnime()) {
      shared.PlaySpecialBG(false, settings.specialBackGroundFadeTimet, settings.specialBackGroundFadeTimet);
    }
    co_await NextFrame();
  }
  card->actionTargetList.clear();
  if (!InGameCameraManager::isValid() ||
      InGameCameraManager::instance()->currentCameraType != InGameCameraManager::Type::SelectOpponent) {
    shared.SetActionModelVisible(InGameCharacterObjectSharedParam::VisibleType::All, true, nullptr);
  }
  if (StageGroundManager::isValid()) StageGroundManager::instance()->ResetColor(settings.darknessTime);
}

engine::Task<> InGamePlayerGame::DoOnRecvFinish(int32_t code) {
  if (BattleScreens::CloseAutoPause()) co_await NextFrame();
  co_await Until(&IsHttpIdle);
  if (!MatchingManager::isValid()) co_return;
  MatchingManager& matching = *MatchingManager::instance();
  if (code < 0) {
    const auto resume = [&matching](MatchingManager::Failed reply) {
      matching.ComebackFromFailure(reply->comeback_res.front());
    };
    matching.RoomFailed({&matching, resume}, {});
    co_return;
  }
  const auto finish = [this](MatchingManager::Finished reply) {
    manager.battleResultData.subgoalSamples = reply->subgoal_samples;
    if (!RewardManager::isValid()) return;
    RewardManager::instance()->Clear();
    RewardManager::instance()->AddRoomFinishReward(*reply);
  };
  matching.RoomFinish({this, finish});
}

engine::Task<> InGamePlayerGame::DoOnRecvStartOfferMission(std::vector<Mission> missions) {
  for (Mission& mission : missions) {
    InGameBattleOffer* offer = manager.entities->GetBattleOfferBySide(mission.side);
    if (offer) co_await offer->DoOnRecvStartOfferMission(std::move(mission));
  }
}

engine::Task<> InGamePlayerGame::DoOnRecvEndOfferMission(std::vector<int32_t> gen_ids) {
  InGameBattleOffer* offer = gen_ids.empty() ? nullptr : manager.entities->GetBattleOfferByGenerateId(gen_ids.front());
  if (offer) co_await offer->DoOnRecvEndOfferMission(std::move(gen_ids));
}

engine::Task<> InGamePlayerGame::DoOnRecvActionOffer(int32_t userid, InGameCard::ActionSkill skill) {
  InGamePlayer* player = manager.entities->GetPlayersFromUserid(userid);
  InGameBattleOffer* offer = player ? player->battleOffer() : nullptr;
  if (offer) co_await offer->DoOnRecvActionOffer(player, std::move(skill));
}

engine::Task<> InGamePlayerGame::DoOnRecvActionEndOffer() {
  co_await manager.entities->DoWaitCharactersDirection();
}
