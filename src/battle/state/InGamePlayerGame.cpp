/*
 * Keeps what the server has told of the battle as a whole and passes the player's requests back to
 * it. Where a message raises a signal, the value is stored first, so that listeners read the new
 * one from here. Requests go out through handler and are dropped while it is null. Two clocks are
 * kept apart: the limit is a Unix time, while game time is the server's last word plus what has
 * passed locally since.
 */
#include "battle/state/InGamePlayerGame.h"

#include <algorithm>
#include <limits>

#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "battle/state/InGameServer.h"
#include "data/time/UnixTime.h"
#include "engine/device/Clock.h"
#include "game/arena/ArenaManager.h"
#include "game/arena/CompetitionUtility.h"
#include "settings/FeatureSettings.h"

namespace {

constexpr int32_t longest = std::numeric_limits<int32_t>::max();

} // namespace

int32_t InGamePlayerGame::limitTimeRemainSec() const {
  // Without a limit limitTime_ is 0 and the answer lies far below zero, so ask hasLimitTime first.
  // The clamp keeps the 64-bit difference within what the cast can hold.
  return int32_t(std::clamp<int64_t>(limitTime_ - UnixTime::NowReal(), -longest, longest));
}

int32_t InGamePlayerGame::GetRemainTime(int64_t goal) const {
  // Until OnRecvUpdateGameTime has come once there is nothing to count from: with the feature on
  // the goal counts as far off, without it as already reached.
  if (!gameTime_) return FeatureEx::IsFix(Feature::Type::InGameGameTimeElapsedTimeCheck) ? longest : 0;
  // The fraction is cut off here, so what remains is rounded up: goal 100, told time 40 and 12.7
  // seconds since then leave 48.
  const auto elapsed = int64_t(engine::Clock::Current().RealTime() - gameTime_->received);
  return int32_t(std::clamp<int64_t>(goal - gameTime_->now - elapsed, 0, longest));
}

int32_t InGamePlayerGame::GetExtendSkillChargeTurn() const {
  int32_t turns = 0;
  for (const auto& condition : battleRegulationConditions) {
    if (CompetitionUtility::IsChangeAllyChargeTurn(condition.type)) turns += condition.value;
  }
  return turns;
}

const InGamePlayerGame::SkillCustomFunc* InGamePlayerGame::GetSkillCustomFuncCsv(int32_t func_id) const {
  // The pointer leads into the map and is dead after the next OnRecvSettingSkillCustomFuncCsv,
  // which clears it.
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
  // Of two entries with the same func_id the first one stays, since emplace does not overwrite.
  for (const SkillCustomFunc& func : funcs) csvSkillCustomFuncSv_.emplace(func.func_id, func);
}

void InGamePlayerGame::OnRecvBattleContentId(int32_t battle_contentid) {
  const bool isArena = manager.workerType == WorkerType::Arena || manager.workerType == WorkerType::ArenaTrinity;
  if (isArena && ArenaManager::isValid()) ArenaManager::instance()->replayBattleContentId = battle_contentid;
}

void InGamePlayerGame::OnRecvUpdateWaveCount(int32_t now, int32_t max) {
  waveNow = now;
  waveMax = max;
  manager.signals.onUpdateWave();
}

void InGamePlayerGame::OnRecvUpdateLimitTime(int32_t unix_time) {
  // Negative times become 0, which hasLimitTime takes for no limit.
  limitTime_ = std::max(unix_time, 0);
}

void InGamePlayerGame::OnRecvUpdateLimitActionCount(InGame::LimitActionType type, int32_t count) {
  limitAction = {type, count};
  manager.signals.onUpdateLimitAction();
}

void InGamePlayerGame::OnRecvUpdateGameTime(int32_t now) {
  gameTime_ = {now, engine::Clock::Current().RealTime()};
}

void InGamePlayerGame::OnRecvUpdateTotalDamage(int64_t total) {
  totalDamage = total;
  manager.signals.onUpdateTotalDamage();
}

void InGamePlayerGame::OnRecvEndEffectArea() {
  // Areas nest, so an end closes the innermost one. An end without an open area is passed over, as
  // pop_back on an empty vector is undefined.
  if (!fxStatusStack_.empty()) fxStatusStack_.pop_back();
}

void InGamePlayerGame::OnRecvChangeAutoModeRes() {
  isRequestingChangeAutoMode = false;
  manager.signals.onChangeAutoMode();
}

void InGamePlayerGame::OnRecvComebackState(const GameGen::ComebackState& state) {
  isReconnected = gameState != GameState::Init;
  gameState = state.game_state;
  stageState = state.stage_state;
  if (stageState == GameStageState::Flow || stageState == GameStageState::Step) stageState = GameStageState::Start;
  isRequestingChangeAutoMode = isRequestGiveUpOrSkip = false;
  fxStatusStack_.clear(); // their ends may have been lost
}

void InGamePlayerGame::OnStartSelectCard(InGameCard& card, bool isRequestingUseSkill) {
  card.player.OnChangeSelectCard(&card);
  if (card.player.isSelf()) manager.signals.onStartSelect(card, isRequestingUseSkill);
}

void InGamePlayerGame::OnStartNextTurn(InGameCard& card) {
  // Kept up to date even when isTurn is false and the signal stays out.
  actionTime = card.param().next_action_time;
  if (manager.isTurn()) manager.signals.onStartNextTurn(card);
}
