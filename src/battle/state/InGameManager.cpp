#include "battle/state/InGameManager.h"

#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameCardHandler.h"
#include "battle/net/InGameGameHandler.h"
#include "battle/net/InGamePlayerHandler.h"
#include "battle/net/MatchingManager.h"
#include "battle/screen/BattleScreens.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/screen/InGameDirector.h"
#include "battle/screen/InGameTop.h"
#include "battle/simulator/InGameSimulator.h"
#include "battle/stage/InGameVoicePlayer.h"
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
#include "stage/objects/StageObjectManager.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/settings/InGameSettings.h"

namespace {

constexpr int timeScaleId = 1;
constexpr int32_t usualTimelineWidth = 5000;

bool HasBegun(BattleType type) {
  const auto* player = DiffResultDataManagerGen::Current();
  const auto battle = player ? player->user_play_battle_content().Find(type) : nullptr;
  return battle && battle->state != PlayBattleContentState::None;
}

void SetSleepTimeout(bool isSet) {
  if (GlobalSettings::isValid()) GlobalSettings::instance()->SetSleepTimeout(isSet, SleepMask::inGame);
}

template <class Part>
Part* PartOf(const engine::Ref<InGameTop>& page, engine::Ref<Part> InGameTop::*part) {
  return page ? (page.Get()->*part).Get() : nullptr;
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
  instance()->actionsvClient->Disconnect();
  engine::Destroy(&instance()->Object());
}

void InGameManager::OnCreated() {
  ComponentSingleton::OnCreated();
  if (!InGameSettings::isValid()) Object().Add<InGameSettings>();
  entities = std::make_unique<InGameEntities>(*this);
  director = std::make_unique<InGameDirector>(*this);
  actionsvClient = std::make_unique<InGameActionsvClient>(*this);
  characterObjectSharedParam.Initialize();
  networkPause_ = NetworkScreens::onPauseBattle.Connect({this, &InGameManager::Pause});
  stageVisible_ = StageGroundManager::onSetVisible.Connect({this, &InGameManager::OnSetStageVisible});
  if (SoundManagerEx::isValid()) {
    SoundManagerEx::instance()->isMissingVariationVoice = {this, [](int64_t dir_id, int32_t voice_category_id) {
                                                             return !InGameVoicePlayer::ExistsVariationVoice(
                                                                 dir_id, voice_category_id);
                                                           }};
  }
  SetSleepTimeout(true);
}

void InGameManager::OnTeardown() {
  actionsvClient->Disconnect();
  EndTasks(); // their locals give back what they took from here
  SetSleepTimeout(false);
  ResetSpeed();
  ComponentSingleton::OnTeardown();
}

// Where the stage is hidden, its glow is not wanted either.
void InGameManager::OnSetStageVisible(bool is_visible) {
  if (is_visible) return characterObjectSharedParam.ResetBloomParam(0);
  if (!RenderManager::isValid()) return;
  const ScreenPostProcessDefaultParams::Bloom& usual = RenderManager::instance()->defaultParams.bloom;
  characterObjectSharedParam.SetBloomParam(0, usual.threshold, usual.intensity, usual.fxDynamicRangeScale);
}

void InGameManager::OnSetWorkerType(WorkerType type) {
  const auto& settings = *InGameSettings::instance();
  const int32_t width = settings.inGameBattle.timelineWidth;
  const bool isSlowDevice = GlobalSettings::isValid() && GlobalSettings::instance()->option.ingameQuality < 1;
  workerType = type;
  config.rule = InGameLogic::IsWorkerTypeRealTimeBattle(type) ? InGame::RuleType::RealTime : InGame::RuleType::Turn;
  config.timelineWidth = width == 0 ? usualTimelineWidth : width;
  config.friendCharaViewType = isSlowDevice ? settings.config.multiFriendLow : settings.config.multiFriendNormal;
}

void InGameManager::OnSetSimulator() {
  simulator = std::make_unique<InGameSimulator>();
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
  return KavikListEx::All(entities->players, [](const InGamePlayer* player) { return player->isPopped(); }) &&
         entities->self() && entities->opponent();
}

InGameOverlay* InGameManager::overlay() const {
  return PartOf(pageTop, &InGameTop::cmp_Overlay);
}

InGameTimeline* InGameManager::timeline() const {
  return PartOf(pageTop, &InGameTop::cmp_Timeline);
}

InGameActiveCharacter* InGameManager::activeCharacter() const {
  return PartOf(pageTop, &InGameTop::cmp_ActiveCharacter);
}

InGameTargetSelect* InGameManager::targetSelect() const {
  return PartOf(pageTop, &InGameTop::cmp_TargetSelect);
}

InGameMultiDeck* InGameManager::multiDeck() const {
  return PartOf(pageTop, &InGameTop::cmp_MultiDeck);
}

InGameTemplates* InGameManager::templates() const {
  return pageTop ? pageTop->templates.get() : nullptr;
}

InGameAssetLoaders& InGameManager::assetLoaders() {
  if (!assetLoaders_) assetLoaders_ = std::make_unique<InGameAssetLoaders>(Object());
  return *assetLoaders_;
}

void InGameManager::UpdateTimelineIcons() {
  if (InGameTimeline* shown = timeline()) shown->UpdateIcons(false);
}

void InGameManager::OnChangeToTopPage(InGameTop& page) {
  pageTop = &page;
}

void InGameManager::InitializeStageObject() {
  StageObjectManager::Create(&Object());
  entities->InitializeStageObject();
  characterObjectSharedParam.Preload();
  InGameVoicePlayer::CheckVariationVoice(*entities);
}

engine::Task<> InGameManager::PreloadFx() {
  const auto lists = InGameSettings::instance()->effect.preloadFx();
  for (const auto& names : lists) {
    for (const std::string& name : names) {
      if (!EffectManager::isValid()) co_return;
      EffectManager::instance()->LoadAhead(name);
      if (!EffectManager::instance()->IsLoaded(name)) co_await engine::NextFrame();
    }
  }
  InGameExtension::PreloadCondEffects();
}

void InGameManager::RegisterGameStatusEntity() {
  playerGame = std::make_unique<InGamePlayerGame>(*this);
  actionsvClient->ownGameHandler = std::make_unique<InGameGameHandler>(*actionsvClient, *playerGame);
  playerGame->handler = actionsvClient->ownGameHandler.get();
}

void InGameManager::RegisterPlayerEntity(int32_t ownerId) {
  auto player = std::make_unique<InGamePlayer>(*this, ownerId);
  auto handler = std::make_unique<InGamePlayerHandler>(*actionsvClient, *player, ownerId);
  player->handler = handler.get();
  actionsvClient->playerHandlers.insert_or_assign(ownerId, std::move(handler));
  entities->Add(std::move(player));
}

std::unique_ptr<InGameCard> InGameManager::RegisterCardEntity(const ActionsvCardMsgPackGen::Card& record,
                                                              InGamePlayer& player) {
  const auto row = BattleCardContainer::Find(record.cardid);
  if (!row || actionsvClient->cardHandlers.contains(record.objid)) return nullptr;
  auto card = std::make_unique<InGameCard>(record, *row, player, *this);
  auto handler = std::make_unique<InGameCardHandler>(*actionsvClient, *card, record.objid);
  card->handler = handler.get();
  actionsvClient->cardHandlers.emplace(record.objid, std::move(handler));
  return card;
}

void InGameManager::Pause(bool enable) {
  isPaused_ = enable;
  ApplySpeed();
}

void InGameManager::ChangeSpeed(float scale) {
  speed_ = scale;
  ApplySpeed();
}

// What was chosen, slowed down at the end, and nothing moves in a pause.
void InGameManager::ApplySpeed() {
  isSpeedSet_ = true;
  TimeScale::Change(timeScaleId, isPaused_ ? 0 : speed_ * slowMotion());
}

float InGameManager::slowMotion() const {
  const bool hasBegun = battleEndTimeScale_.t.normalizedTime >= 0;
  return isBattleEnding_ && hasBegun ? battleEndTimeScale_.value() : 1;
}

void InGameManager::ResetSpeed() {
  if (std::exchange(isBattleEnding_, false)) engine::Clock::Current().SetFixedStep(fixedStep_);
  if (std::exchange(isSpeedSet_, false)) TimeScale::Restore(timeScaleId);
  isPaused_ = false;
}

void InGameManager::OnDeadPlayer(const InGamePlayer& dead) {
  const bool isSideAlive = KavikListEx::Any(
      entities->players, [&](InGamePlayer* player) { return player->side() == dead.side() && !player->isDead(); });
  if (isSideAlive || (!dead.isFriendSide() && playerGame->waveNow < playerGame->waveMax)) return;

  if (!isBattleEnding_) fixedStep_ = engine::Clock::Current().FixedStep();
  isBattleEnding_ = true;
  battleEndTimeScale_.Initialize(0.1f, 1, 2, &Curves::easeIn(), InterpolatorTime::LoopType::Once, 0.5f);
  ApplySpeed();
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(-1, 1, 1);
  if (pageTop) pageTop->OnFinishDefence();
}

void InGameManager::StepBattleEnd() {
  if (!isBattleEnding_) return;
  engine::Clock& clock = engine::Clock::Current();
  battleEndTimeScale_.Update(clock.UnscaledFrameTime());
  isBattleEnding_ = battleEndTimeScale_.isInterpolating();
  ApplySpeed();
  clock.SetFixedStep(fixedStep_ * slowMotion());
}

void InGameManager::OnFrame() {
  if (actionsvClient->canReconnect() && InGameExtension::IsOnline(*this)) actionsvClient->Reconnect();
  StepBattleEnd();
  if (simulator) simulator->Update();
}

void InGameManager::OnEndGame() {
  SetSleepTimeout(false);
  InGameVoicePlayer::OnEndGame(*this);
  SendEndRequest();
  if (!pageTop) return;
  pageTop->OnEndGame();
  const engine::Callback<void()> toResult([] { BattleScreens::ChangeToResult(); });
  if (InGameOverlay* shown = overlay()) {
    shown->PlayResult(toResult);
  } else {
    toResult();
  }
  ResetSpeed();
}

void InGameManager::SendEndRequest() {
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
                                                             Pause(false);
                                                             NetworkScreens::Current().OpenSystemReset();
                                                           }});
}
