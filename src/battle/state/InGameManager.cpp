/*
 * Makes and ends the one running battle, and holds its speed, pauses and players. OnCreated builds
 * the entities and the director, OnSetWorkerType then sets the rules by kind of battle, and the
 * Register methods add the game status, players and cards as they become known. Pauses, the chosen
 * speed and the slow motion after the last fall all meet in ApplySpeed, which alone sets the time
 * scale. OnTeardown undoes what the battle changed outside itself.
 */
#include "battle/state/InGameManager.h"

#include "battle/state/InGameDirector.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameLogic.h"
#include "core/collections/KavikListEx.h"
#include "core/math/Curves.h"
#include "core/objects/TimeScale.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "game/arena/CompetitionManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/MainObject.h"
#include "net/NetworkScreens.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Competitions.h"
#include "records/methods/FloodCoop.h"
#include "records/player/Battles.h"
#include "settings/GlobalSettings.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManager.h"
#include "stage/settings/InGameSettings.h"

namespace {

constexpr int timeScaleId = 1;
constexpr int32_t usualTimelineWidth = 5000;

bool HasBegun(BattleType type) {
  // A battle type without an entry counts as not begun, like one whose state is None.
  const auto battle = DiffResultDataManagerGen::Current().user_play_battle_content().Find(type);
  return battle && battle->state != PlayBattleContentState::None;
}

void SetSleepTimeout(bool isSet) {
  if (GlobalSettings::isValid()) GlobalSettings::instance()->SetSleepTimeout(isSet, SleepMask::inGame);
}

} // namespace

InGameManager::InGameManager() = default;
InGameManager::~InGameManager() = default;

bool InGameManager::Create() {
  if (isValid()) return false;
  engine::SceneObject* parent = MainObject::isValid() ? &MainObject::instance()->Object() : nullptr;
  engine::SceneObject::Create("InGameManager", parent).Add<InGameManager>();
  return true;
}

void InGameManager::Destroy() {
  if (!isValid()) return;
  // OnTeardown emits onEnd as well, so its listeners must bear being told twice.
  instance()->onEnd.Emit();
  engine::Destroy(&instance()->Object());
}

void InGameManager::OnCreated() {
  ComponentSingleton::OnCreated();
  if (!InGameSettings::isValid()) Object().Add<InGameSettings>();
  entities = std::make_unique<InGameEntities>(*this);
  director = std::make_unique<InGameDirector>(*this);
  // Comes after the entities and the director are made, because listeners get the whole manager
  // and may use both at once.
  onCreate.Emit(*this);
  networkPause_ = NetworkScreens::onPauseBattle.Connect({this, &InGameManager::Pause});
  SetSleepTimeout(true);
}

void InGameManager::OnTeardown() {
  onEnd.Emit();
  EndTasks(); // their locals give back what they took from here
  SetSleepTimeout(false);
  // Must follow EndTasks: a pause hold released there calls ApplySpeed, which would set the time
  // scale again after it had been restored.
  ResetSpeed();
  ComponentSingleton::OnTeardown();
}

void InGameManager::OnSetWorkerType(WorkerType type) {
  const auto& settings = InGameSettings::Current();
  const int32_t width = settings.inGameBattle.timelineWidth;
  const bool isSlowDevice = GlobalSettings::Current().option.ingameQuality < 1;
  workerType = type;
  const bool isTimed = InGameLogic::IsWorkerTypeRealTimeBattle(type);
  config.rule = isTimed ? InGame::RuleType::RealTime : InGame::RuleType::Turn;
  // A width of 0 in the settings stands for the usual 5000.
  config.timelineWidth = width == 0 ? usualTimelineWidth : width;
  config.friendCharaViewType = isSlowDevice ? settings.config.multiFriendLow : settings.config.multiFriendNormal;
}

bool InGameManager::isMultiPlay() const {
  return InGameLogic::IsWorkerTypeMultiPlay(workerType);
}

bool InGameManager::isBattlePvP() const {
  return InGameLogic::IsWorkerTypeBattlePvP(workerType);
}

bool InGameManager::isSingleMultiPlay() const {
  return isMultiPlay() &&
         !KavikListEx::Any(entities->players, [](const InGamePlayer* player) { return player->isTeammate(); });
}

bool InGameManager::isRunningGame() const {
  if (!playerGame || (playerGame->gameState != GameState::Start && playerGame->gameState != GameState::Stage)) {
    return false;
  }
  // It is not enough that all known players have popped: the user and an opponent must both be
  // found, so a battle with only one side present is not running yet.
  return KavikListEx::All(entities->players, [](const InGamePlayer* player) { return player->isPopped(); }) &&
         entities->self() && entities->opponent();
}

void InGameManager::OnChangeToTopPage(const engine::Ref<InGameTop>& page) {
  pageTop = page;
}

engine::Task<> InGameManager::PreloadFx() {
  const auto lists = InGameSettings::Current().effect.preloadFx();
  for (const auto& names : lists) {
    for (const std::string& name : names) {
      // Asked again for each name, since the manager may disappear while this waits for a frame.
      // Leaving here also skips the condition effects below.
      if (!EffectManager::isValid()) co_return;
      EffectManager::instance()->LoadAhead(name);
      // Only an effect that is not loaded yet costs a frame; those already there are passed in the
      // same one.
      if (!EffectManager::instance()->IsLoaded(name)) co_await engine::NextFrame();
    }
  }
  InGameExtension::PreloadCondEffects();
}

InGamePlayerGame& InGameManager::RegisterGameStatusEntity() {
  // Replaces an earlier status, so references to the old one end here.
  playerGame = std::make_unique<InGamePlayerGame>(*this);
  return *playerGame;
}

InGamePlayer& InGameManager::RegisterPlayerEntity(int32_t ownerId) {
  entities->Add(std::make_unique<InGamePlayer>(*this, ownerId));
  // Relies on Add putting the new player last. The entities own it; the caller only gets a
  // reference.
  return *entities->players.datas.back();
}

std::unique_ptr<InGameCard> InGameManager::RegisterCardEntity(const ActionsvCardMsgPackGen::Card& record,
                                                              InGamePlayer& player) {
  const auto row = BattleCardContainer::Find(record.cardid);
  // Searches the cards of all players, not just this one, because an objid must be unique in the
  // whole battle.
  const bool isThere = KavikListEx::Any(entities->players, [&](const InGamePlayer* one) {
    return KavikListEx::Any(one->cards, [&](const InGameCard* card) { return card->objid() == record.objid; });
  });
  return row && !isThere ? std::make_unique<InGameCard>(record, *row, player, *this) : nullptr;
}

void InGameManager::Pause(bool enable) {
  // A flag, not a count: one Pause(false) undoes any number of Pause(true), but does not release
  // what HoldPause holds.
  isPaused_ = enable;
  ApplySpeed();
}

engine::Hold InGameManager::HoldPause() {
  pauseHolds_++;
  ApplySpeed();
  // Each hold takes back exactly its own count. With two open, releasing one leaves 1 and the
  // battle still stands; releasing the second lets it move, unless Pause stopped it too.
  return engine::Hold(engine::Callback<void()>(this, [this] {
    pauseHolds_--;
    ApplySpeed();
  }));
}

void InGameManager::ChangeSpeed(float scale) {
  speed_ = scale;
  ApplySpeed();
}

// Nothing moves in a pause.
void InGameManager::ApplySpeed() {
  isSpeedSet_ = true;
  // speed_ outlives the pause: a speed of 2 chosen while paused gives 0 now and 2 once the last
  // pause is gone.
  TimeScale::Change(timeScaleId, isPaused_ || pauseHolds_ > 0 ? 0 : speed_);
}

void InGameManager::ResetSpeed() {
  // Only a slow motion cut short needs the fixed step put back. Both exchanges make a second call
  // harmless, and pauseHolds_ stays, since open holds will still count themselves down.
  if (std::exchange(isBattleEnding_, false)) engine::Clock::Current().SetFixedStep(fixedStep_);
  if (std::exchange(isSpeedSet_, false)) TimeScale::Restore(timeScaleId);
  isPaused_ = false;
  speed_ = 1;
}

void InGameManager::OnDeadPlayer(const InGamePlayer& dead) {
  const bool isSideAlive = KavikListEx::Any(
      entities->players, [&](InGamePlayer* player) { return player->side() == dead.side() && !player->isDead(); });
  // An enemy side falling in wave 1 of 3 ends nothing, as the next wave follows; in wave 3 of 3 it
  // does. The user's side ends the battle in any wave.
  if (isSideAlive || (!dead.isFriendSide() && playerGame->waveNow < playerGame->waveMax)) return;

  // A second fall during the slow motion must not save the step that is already shortened, or the
  // clock would keep it afterwards.
  if (!isBattleEnding_) fixedStep_ = engine::Clock::Current().FixedStep();
  isBattleEnding_ = true;
  battleEndTimeScale_.Initialize(0.1f, 1, 2, &Curves::easeIn(), InterpolatorTime::LoopType::Once, 0.5f);
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(-1, 1, 1);
  signals.onLastFall();
}

// Whatever speed was chosen, the slow motion ends in the normal one.
void InGameManager::StepBattleEnd() {
  if (!isBattleEnding_) return;
  engine::Clock& clock = engine::Clock::Current();
  // Unscaled time, because the scale set below would otherwise slow its own progress.
  battleEndTimeScale_.Update(clock.UnscaledFrameTime());
  if (battleEndTimeScale_.t.normalizedTime < 0) return; // the last blow is seen as it falls
  // Cleared on the last step, yet the lines below still run, so the final value is applied too.
  isBattleEnding_ = battleEndTimeScale_.isInterpolating();
  speed_ = battleEndTimeScale_.value();
  ApplySpeed();
  // Taken from the saved step and not from the clock's present one, or the factors would multiply
  // frame by frame. With 0.02 saved, a speed of 0.5 gives 0.01.
  clock.SetFixedStep(fixedStep_ * speed_);
}

void InGameManager::OnFrame() {
  // Goes first, so that the listeners of onFrame already work at this frame's speed.
  StepBattleEnd();
  onFrame.Emit();
}

void InGameManager::OnEndGame() {
  SetSleepTimeout(false);
  SendEndRequest();
  signals.onEndGame();
}

void InGameManager::SendEndRequest() {
  // Each kind that needs it has its own closing request; the others send nothing. The two coop
  // kinds ask the player's data first and stay silent if the battle never began there.
  switch (workerType) {
    case WorkerType::Coop:
      if (HasBegun(BattleType::Coop)) SocialsvProtoGen::Send(proto::EndCoopSendData());
      break;
    case WorkerType::EventFloodCoop:
      if (HasBegun(BattleType::EventFloodCoop)) SocialsvProtoGen::Send(proto::EndEventFloodCoopSendData());
      break;
    case WorkerType::EventCompetition:
      if (const auto competitions = CompetitionManager::instance()) {
        competitions->SendEndBattleEventCompeition(
            [](CompetitionManager::EventEnd reply) {
              // The reply comes later, when the reward manager may be gone; the reward is then not
              // added.
              if (RewardManager::isValid()) RewardManager::instance()->AddCompetitionFinishReward(*reply);
            },
            {});
      }
      break;
    case WorkerType::TrainingCompetition:
      if (const auto competitions = CompetitionManager::instance()) {
        competitions->SendEndBattleTrainingCompeition({}, {});
      }
      break;
    case WorkerType::EventLimitedPvp:
      if (const auto fights = LimitedPvpManager::instance()) fights->EndEventLimitedPvpBattle({}, {});
      break;
    default:
      break;
  }
}

void InGameManager::OnErrorNetwork(int32_t message_id) {
  Pause(true);
  const std::string text = Words("ingame_system", message_id);
  NetworkScreens::Current().OpenSystemSimpleMessage(text, {this, [this] {
                                                             // The battle stands still until the player closes
                                                             // the message; the pause is lifted before the reset
                                                             // opens.
                                                             Pause(false);
                                                             NetworkScreens::Current().OpenSystemReset();
                                                           }});
}
