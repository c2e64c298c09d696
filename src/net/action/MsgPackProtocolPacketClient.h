#pragma once

#include "net/action/MsgPackProtocolClient.h"
#include "net/action/PacketHub.h"

namespace Pelmo {

// A connection whose messages go to the handlers of a hub: what one frame reads, the next one hands out.
class MsgPackProtocolPacketClient : public MsgPackProtocolClient, public IPacketClient {
 public:
  MsgPackProtocolPacketClient(const MessageCatalogue& catalogue, RoomSvType sv_type)
      : MsgPackProtocolClient(catalogue), hub_(*this), svType_(sv_type) {}

  RoomSvType SvType() const override { return svType_; }
  PacketHub& Hub() override { return hub_; }
  bool IsConnected() const override { return connected(); }
  // Offline, the record goes nowhere.
  void SendPacket(const PacketHandler& handler, PacketDataPtr data) override;

 protected:
  void OnPoll() override { hub_.Poll(); }
  bool HasUnhandled() const override { return hub_.LastQueued() != nullptr; }
  void OnReceiveMsgPack(const PacketHeader& header, PacketDataPtr data) override;

 private:
  PacketHub hub_;
  RoomSvType svType_;
};

} // namespace Pelmo
