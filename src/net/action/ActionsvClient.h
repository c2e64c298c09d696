#pragma once

#include <string>

#include "net/action/CommonPacketHandler.h"
#include "net/action/MsgPackProtocolPacketClient.h"

namespace Pelmo {

// The connection to the action server, where battles are decided. The network facade makes it at the first battle and
// keeps it; each battle connects it anew.
class ActionsvClient : public MsgPackProtocolPacketClient {
 public:
  ActionsvClient();

  // Connects and tries for some frames whether the connection stands.
  engine::Task<> TryConnectEx(std::string host, int port, ConnectedCallback cb, int send_timeout_msec);

  void SendPacket(const PacketHandler& handler, PacketDataPtr data) override;

  PacketHandler Handler; // hears what concerns the room as a whole
  CommonPacketHandler CommonHandler;

 private:
  uint32_t opening_ = 0; // the connection that the latest attempt is to bring
};

} // namespace Pelmo
