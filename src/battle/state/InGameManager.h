#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "battle/result/InGameBattleResultData.h"
#include "battle/stage/InGameCamera.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/state/InGame.h"
#include "battle/state/InGamePlayerGame.h"
#include "core/math/Interpolators.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"

class InGameActionsvClient;
class InGameActiveCharacter;
class InGameAssetLoaders;
class InGameDirector;
class InGameEntities;
class InGameMultiDeck;
class InGameOverlay;
class InGameSimulator;
class InGameTargetSelect;
class InGameTimeline;
class InGameTop;

// The running battle: it owns all that belongs to it and runs its directions, which end with it. InGameMediator makes
// it when a screen decides to fight, and ends it when the result has been handed over.
class InGameManager : public ComponentSingleton<InGameManager> {
 public:
  struct Config {
    InGame::RuleType rule{};
    int32_t timelineWidth = 0;
    InGame::PlayerCharaViewType friendCharaViewType{};
  };

  InGameManager();
  ~InGameManager() override;

  // False when there is one. A battle that was destroyed in this frame still counts.
  static bool Create();
  static void Destroy();

  std::unique_ptr<InGameSimulator> simulator; // null unless a script plays the battle
  std::unique_ptr<InGameEntities> entities;
  std::unique_ptr<InGamePlayerGame> playerGame; // null until the connection stands
  std::unique_ptr<InGameDirector> director;
  std::unique_ptr<InGameActionsvClient> actionsvClient;
  InGameCharacterObjectSharedParam characterObjectSharedParam{*this};
  InGameCamera camera;
  engine::Ref<InGameTop> pageTop; // null until it opens
  Config config;                  // by the kind of the battle
  WorkerType workerType{};
  InGame::ReplayType replayType{};
  InGameBattleResultData battleResultData;
  std::map<int32_t, int32_t> actionCounter; // by card, the hits that others still show; the end of its action waits
  engine::Callback<void()> onRecvPopPlayer; // a player has come or gone

  bool isTurn() const { return config.rule == InGame::RuleType::Turn; }
  bool isRealTime() const { return config.rule == InGame::RuleType::RealTime; }
  bool isMultiPlay() const;
  bool isSinglePlay() const { return !isMultiPlay(); }
  bool isSingleMultiPlay() const; // alone in a battle for several
  bool isBattlePvP() const;
  bool isReplay() const { return replayType != InGame::ReplayType::None; }
  bool isSimulator() const { return simulator != nullptr; }
  bool isRunningGame() const;
  bool hasComeback() const { return playerGame && playerGame->hasComeback; }

  // Parts of the page; null when it lacks them.
  InGameOverlay* overlay() const;
  InGameTimeline* timeline() const;
  InGameActiveCharacter* activeCharacter() const;
  InGameTargetSelect* targetSelect() const;
  InGameMultiDeck* multiDeck() const;
  InGameTemplates* templates() const;
  InGameAssetLoaders& assetLoaders(); // of all pictures that the battle shows
  void UpdateTimelineIcons();

  void OnSetWorkerType(WorkerType type);
  void OnSetReplay(InGame::ReplayType type) { replayType = type; }
  void OnSetSimulator();
  void OnChangeToTopPage(InGameTop& page);
  void InitializeStageObject();
  // Loads the effects that any battle may show, some each frame.
  engine::Task<> PreloadFx();

  // Each with its handler.
  void RegisterGameStatusEntity();
  void RegisterPlayerEntity(int32_t ownerId);
  // Null when no table knows the card.
  std::unique_ptr<InGameCard> RegisterCardEntity(const ActionsvCardMsgPackGen::Card& record, InGamePlayer& player);

  void Pause(bool enable);
  void ChangeSpeed(float scale);
  void ResetSpeed();
  void OnDeadPlayer(const InGamePlayer& player);
  void OnEndGame();
  // An entry of the texts "ingame_system".
  void OnErrorNetwork(int32_t message_id);

  void OnCreated() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(InGameManager, ComponentSingleton<InGameManager>)

 private:
  void OnSetStageVisible(bool is_visible);
  void ApplySpeed();
  float slowMotion() const;
  void StepBattleEnd();
  void SendEndRequest();

  std::unique_ptr<InGameAssetLoaders> assetLoaders_;
  float speed_ = 1;
  bool isPaused_ = false;
  bool isSpeedSet_ = false;
  engine::Connection networkPause_;
  FloatInterpolator battleEndTimeScale_; // slow motion soon after a side has fallen
  bool isBattleEnding_ = false;
  float fixedStep_ = 0; // as it was before the slow motion
  engine::Connection stageVisible_;
};
