#include "net/action/MsgPackProtocolPacketClient.h"

#include "net/action/PacketHandler.h"

namespace Pelmo {

void MsgPackProtocolPacketClient::SendPacket(const PacketHandler& handler, IPacketData*& data) {
  if (!offlineMode) Send({.owner_type = handler.OwnerType(), .owner_id = handler.OwnerId()}, *data);
  IPacketData::Release(data);
}

void MsgPackProtocolPacketClient::OnReceiveMsgPack(const PacketHeader& header, IPacketData*& data) {
  Packet* packet = Packet::Create(header, data);
  hub_.RecvPacket(packet);
}

} // namespace Pelmo
