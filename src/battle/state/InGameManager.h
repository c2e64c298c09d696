#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "battle/state/InGame.h"
#include "battle/state/InGameBattleResultData.h"
#include "battle/state/InGamePlayerGame.h"
#include "battle/state/InGameSignals.h"
#include "core/math/Interpolators.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "engine/base/Signal.h"

class InGameActionsvClient;
class InGameAssetLoaders;
class InGameCamera;
class InGameCharacterObjectSharedParam;
class InGameDirector;
class InGameEntities;
class InGameSimulator;
class InGameTop;

// The running battle: it owns all that belongs to it and runs its directions, which end with it. InGameMediator makes
// it when a screen decides to fight, and ends it when the result has been handed over.
//
// It knows the state of the battle. What the other folders have for one, each adds by itself when it is told of it.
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

  // Told of each new battle, and of one that a script is to play, before anything happens in it.
  static inline engine::Signal<void(InGameManager&)> onCreate, onSimulate;

  InGameSignals signals;
  std::shared_ptr<InGameSimulator> simulator; // null unless a script plays the battle
  std::unique_ptr<InGameEntities> entities;
  std::unique_ptr<InGamePlayerGame> playerGame; // null until the connection stands
  std::unique_ptr<InGameDirector> director;
  std::shared_ptr<InGameActionsvClient> actionsvClient;
  std::shared_ptr<InGameCharacterObjectSharedParam> characterObjectSharedParam;
  std::shared_ptr<InGameCamera> camera;
  std::shared_ptr<InGameAssetLoaders> assetLoaders; // null until somebody needs a picture
  engine::Ref<InGameTop> pageTop;                   // null until it opens
  Config config;                                    // by the kind of the battle
  WorkerType workerType{};
  InGame::ReplayType replayType{};
  InGameBattleResultData battleResultData;
  int32_t updateSpeed = 0;                  // the step of speed that the player has chosen
  std::map<int32_t, int32_t> actionCounter; // by card, the hits that others still show; the end of its action waits
  engine::Callback<void()> onRecvPopPlayer; // a player has come or gone
  engine::Signal<void()> onFrame;           // whoever brings the messages takes the next step
  engine::Signal<void()> onEnd;             // no more messages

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

  void OnSetWorkerType(WorkerType type);
  void OnSetReplay(InGame::ReplayType type) { replayType = type; }
  void OnSetSimulator() { onSimulate.Emit(*this); }
  void OnChangeToTopPage(const engine::Ref<InGameTop>& page);
  // Loads the effects that any battle may show, some each frame.
  engine::Task<> PreloadFx();

  // Those who speak to the server get their handlers from InGameActionsvClient.
  InGamePlayerGame& RegisterGameStatusEntity();
  InGamePlayer& RegisterPlayerEntity(int32_t ownerId);
  // Null when no table knows the card, or it is there already.
  std::unique_ptr<InGameCard> RegisterCardEntity(const ActionsvCardMsgPackGen::Card& record, InGamePlayer& player);

  // Messages of the network come and go by the first, what the player opens holds the second.
  void Pause(bool enable);
  [[nodiscard]] engine::Hold HoldPause();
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
  void ApplySpeed();
  void StepBattleEnd();
  void SendEndRequest();

  float speed_ = 1;
  bool isPaused_ = false;
  int32_t pauseHolds_ = 0;
  bool isSpeedSet_ = false;
  engine::Connection networkPause_;
  FloatInterpolator battleEndTimeScale_; // slow motion soon after a side has fallen
  bool isBattleEnding_ = false;
  float fixedStep_ = 0; // as it was before the slow motion
};
