#pragma once

#include "net/action/messages/ActionsvGameMsgPackGen.h"

class InGameSkillOrder;

// What the player's side tells the server of a battle. The handlers of its messages, in net/, send it.

class IInGameCardServer {
 public:
  virtual void SendUseSkill(const InGameSkillOrder& order) = 0;
  virtual void SendUseReserveSkill(const InGameSkillOrder& order) = 0;

 protected:
  ~IInGameCardServer() = default;
};

class IInGamePlayerServer {
 public:
  virtual void SendFinishComeback() = 0;

 protected:
  ~IInGamePlayerServer() = default;
};

class IInGameGameServer {
 public:
  using ChangeAutoMode = ActionsvGameMsgPackGen::ChangeAutoMode;

  virtual void SendFinishGameState(GameState state) = 0;
  virtual void SendFinishStageState(GameStageState state) = 0;
  virtual void SendGiveup() = 0;
  virtual void SendSkipGame() = 0;
  virtual void SendChangeAutoMode(const ChangeAutoMode& mode) = 0;
  virtual void SendPredictAutoMode(const ChangeAutoMode& mode) = 0;

 protected:
  ~IInGameGameServer() = default;
};
