/*
 * Links the network messages of one player to its InGamePlayer, in both directions: the OnRecv
 * methods change the entity, and the battle code sends through the IInGamePlayerServer side
 * without knowing the client.
 */
#pragma once

#include <cstdint>

#include "battle/state/InGameServer.h"
#include "net/action/messages/ActionsvPlayerMsgPackGen.h"

class InGameActionsvClient;
class InGamePlayer;

// The messages of one player of a battle. All are consumed at once.
class InGamePlayerHandler : public ActionsvPlayerMsgPackHandlerGen, public IInGamePlayerServer {
 public:
  InGamePlayerHandler(InGameActionsvClient& client, InGamePlayer& entity, int32_t ownerId);

  void SendFinishComeback() override;

  bool OnRecvPop(Messages::Pop& data, bool hurry) override;
  bool OnRecvRepop(Messages::Repop& data, bool hurry) override;
  bool OnRecvOut(Messages::Out& data, bool hurry) override;
  bool OnRecvUpdateResult(Messages::UpdateResult& data, bool hurry) override;
  bool OnRecvUpdateResult2(Messages::UpdateResult2& data, bool hurry) override;
  bool OnRecvUpdateResult3(Messages::UpdateResult3& data, bool hurry) override;
  bool OnRecvUpdateTp(Messages::UpdateTp& data, bool hurry) override;

 private:
  InGameActionsvClient& client;
  // Held by reference like the client, so both must outlive this handler.
  InGamePlayer& entity;
};
