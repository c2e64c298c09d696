#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "battle/state/InGame.h"
#include "battle/state/InGameCard.h"
#include "engine/tasks/Task.h"
#include "net/action/messages/ActionsvGameMsgPackGen.h"

class IInGameGameServer;

// What the server tells of a battle as a whole: its states, waves, clock, limits and settings, and what the player asks
// for. InGameGameDirections shows the states as they come.
class InGamePlayerGame : public engine::Tracked {
 public:
  using GameGen = ActionsvGameMsgPackGen;
  using SkillCustomFunc = CommonMsgPackGen::SkillCustomFuncCsvInfo;
  using Mission = CommonMsgPackGen::BattleOfferMissionInfo;

  // As the server sets it for this battle.
  struct Config {
    int32_t spGaugeUse = 0; // what one special skill takes
    int32_t actionSelectTimeMsec = 0;
    int32_t selectTimeOverCount = 0; // after so many missed turns the battle plays itself; 0 for never
    int32_t logicVersion = 0;

    bool useSkillCancelMulti() const { return logicVersion > 0; }
  };

  // What has been shown in an area that an effect covers: that shows once in it, not once a card.
  struct PlayedStatus {
    SkillEffectArea target{};
    uint32_t flag = 0; // the kinds of effects that have played, a bit each
  };

  explicit InGamePlayerGame(InGameManager& manager) : manager(manager) {}

  InGameManager& manager;
  engine::Ref<IInGameGameServer> handler;
  Config config;
  GameState gameState{};
  GameStageState stageState{};
  GamePlayState playState{};
  int32_t actionTime = 0; // when the card acts whose turn it is
  int32_t waveNow = 0;    // from 1 on
  int32_t waveMax = 0;
  int32_t waveShown = 0; // whose enemies stand on the stage
  std::pair<InGame::LimitActionType, int32_t> limitAction;
  int64_t totalDamage = 0;
  bool hasComeback = false;   // the battle is being resumed
  bool isReconnected = false; // and it ran in this client before
  bool isRequestingChangeAutoMode = false;
  bool isRequestGiveUpOrSkip = false;
  bool hasActionOffer = false;     // one belongs to this turn
  bool isReceivedIsFinish = false; // the blow has fallen that ends it
  engine::TaskHandle comeback;     // while the battle is being resumed
  std::vector<GameGen::BattleRegulationConditionInfo> battleRegulationConditions;

  bool hasLimitTime() const { return limitTime_ != 0; }
  int32_t limitTimeRemainSec() const; // negative when it is over
  bool hasLimitAction() const { return limitAction.first != InGame::LimitActionType::None; }
  // Seconds until that game time; the most there are while the clock is not known.
  int32_t GetRemainTime(int64_t goal) const;
  int32_t GetExtendSkillChargeTurn() const;
  const SkillCustomFunc* GetSkillCustomFuncCsv(int32_t func_id) const; // null for an unknown one
  const std::map<int32_t, SkillCustomFunc>& csvSkillCustomFuncSv() const { return csvSkillCustomFuncSv_; }
  PlayedStatus* GetEffectAreaStatus() { return fxStatusStack_.empty() ? nullptr : &fxStatusStack_.back(); }

  // What the player asks for.
  void FinishGameState(GameState state);
  void FinishStageState(GameStageState state);
  void GiveUp();
  void Skip();
  void ChangeAutoMode(const GameGen::ChangeAutoMode& mode);
  void PredictAutoMode(const GameGen::ChangeAutoMode& mode);

  void OnRecvSettingSkillCustomFuncCsv(const std::vector<SkillCustomFunc>& funcs);
  void OnRecvBattleContentId(int32_t battle_contentid);
  void OnRecvUpdateWaveCount(int32_t now, int32_t max);
  void OnRecvUpdateLimitTime(int32_t unix_time); // below 1 for no limit
  void OnRecvUpdateLimitActionCount(InGame::LimitActionType type, int32_t count);
  void OnRecvUpdateGameTime(int32_t now);
  void OnRecvUpdateTotalDamage(int64_t total);
  void OnRecvBeginEffectArea(SkillEffectArea area) { fxStatusStack_.push_back({area}); }
  void OnRecvEndEffectArea();
  void OnRecvChangeAutoModeRes();
  void OnRecvComebackState(const GameGen::ComebackState& state);

  void OnStartSelectCard(InGameCard& card, bool isRequestingUseSkill);
  void OnStartNextTurn(InGameCard& card);

 private:
  // The server's clock, and when it was told.
  struct GameTime {
    int32_t now;
    double received;
  };
  std::optional<GameTime> gameTime_;
  int64_t limitTime_ = 0; // Unix time; 0 for no limit
  std::map<int32_t, SkillCustomFunc> csvSkillCustomFuncSv_;
  std::vector<PlayedStatus> fxStatusStack_; // areas lie in each other
};
