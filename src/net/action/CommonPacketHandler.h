#pragma once

#include "net/action/messages/CommonMsgPackGen.h"

namespace Pelmo {

// Keeps the connection to the action server alive and notices when the server has fallen silent. Part of
// ActionsvClient.
class CommonPacketHandler : public CommonMsgPackHandlerGen {
 public:
  explicit CommonPacketHandler(PacketHub& hub) : CommonMsgPackHandlerGen(hub, PacketOwnerType::Server, 0) {}

  engine::Callback<void()> onPingContinuousLoss;
  float pingTime = 0;      // seconds since something was sent
  float pingInterval = 15; // after so many a ping goes out; 0 for none

  // How many pings in a row may stay without answer.
  void SetPingContinuousLossMax(int count);
  void SendPing(bool isCounting);

  bool OnRecvPing(CommonMsgPackGen::Ping& data, bool hurry) override;
  bool OnRecvPong(CommonMsgPackGen::Pong& data, bool hurry) override;

 protected:
  void OnPoll() override;

 private:
  int pingContinuousLossNow_ = 0;
  int pingContinuousLossMax_ = 3;
};

} // namespace Pelmo
