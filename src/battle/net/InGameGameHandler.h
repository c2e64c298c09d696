#pragma once

#include <cstdint>

#include "battle/state/InGameServer.h"

class InGameActionsvClient;
class InGamePlayerGame;

// The messages of a battle as a whole. What has something to show is consumed when that is over; what begins something
// is consumed when its end has arrived too, so that everything between them can be looked at beforehand.
class InGameGameHandler : public ActionsvGameMsgPackHandlerGen, public IInGameGameServer {
 public:
  InGameGameHandler(InGameActionsvClient& client, InGamePlayerGame& entity);

  void SendFinishGameState(GameState state) override;
  void SendFinishStageState(GameStageState state) override;
  void SendGiveup() override;
  void SendSkipGame() override;
  void SendChangeAutoMode(const Messages::ChangeAutoMode& mode) override;
  void SendPredictAutoMode(const Messages::ChangeAutoMode& mode) override;

#define HANDLES(Message) bool OnRecv##Message(Messages::Message& data, bool hurry) override;
  HANDLES(UpdateGameTime)
  HANDLES(UpdateLimitTime)
  HANDLES(UpdateLimitActionCount)
  HANDLES(UpdateWaveCountNow)
  HANDLES(UpdateWaveCountMax)
  HANDLES(NextWave)
  HANDLES(UpdateTotalDamage)
  HANDLES(ChangeAutoModeRes)
  HANDLES(UpdateOfferGauge)
  HANDLES(UpdateOfferSkill)
  HANDLES(UpdateBattleOfferMissionSimpleInfo)
  HANDLES(SettingLogicVersion)
  HANDLES(SettingGameSpGauge)
  HANDLES(SettingGameActionSelectTime)
  HANDLES(SettingBattleRegulationCondition)
  HANDLES(SettingBattleContentId)
  HANDLES(SettingGameActionSelectTimeOverCount)
  HANDLES(SettingSkillCustomFuncCsv)
  HANDLES(StartOfferMission)
  HANDLES(EndOfferMission)
  HANDLES(ActionOffer)
  HANDLES(ActionEndOffer)
  HANDLES(StartGameState)
  HANDLES(StartGameStageState)
  HANDLES(StartGamePlayState)
  HANDLES(EndGamePlayState)
  HANDLES(Finish)
  HANDLES(GiveupRes)
  HANDLES(SkipGameRes)
  HANDLES(BeginAction)
  HANDLES(EndAction)
  HANDLES(BeginActionTrigger)
  HANDLES(BeginComeback)
  HANDLES(EndComeback)
  HANDLES(BeginEffectArea)
  HANDLES(EndEffectArea)
  HANDLES(ComebackState)
#undef HANDLES

 private:
  // What ends it has arrived, or is on its way, or got lost with the connection.
  enum class Partner { Here, Awaited, Lost };
  template <class End>
  Partner PartnerOf(const Pelmo::IPacketData& data) const;
  bool SkipsBoth() const;
  void SkipBattleIfGiveup(const Pelmo::IPacketData& data);

  InGameActionsvClient& client;
  InGamePlayerGame& entity;
  bool isSendGiveup_ = false; // and nothing came of it yet
  bool hasFinished_ = false;  // who joins again after the end hears of it once more
};
