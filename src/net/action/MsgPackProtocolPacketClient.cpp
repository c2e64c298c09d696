/*
 * Sends records under their handler's owner type and id, and wraps received ones as packets for
 * the hub, which queues all but Force.
 */
#include "net/action/MsgPackProtocolPacketClient.h"

#include "net/action/PacketHandler.h"

namespace Pelmo {

void MsgPackProtocolPacketClient::SendPacket(const PacketHandler& handler, PacketDataPtr data) {
  if (!offlineMode) Send({.owner_type = handler.OwnerType(), .owner_id = handler.OwnerId()}, *data);
}

void MsgPackProtocolPacketClient::OnReceiveMsgPack(const PacketHeader& header, PacketDataPtr data) {
  hub_.RecvPacket(Packet::Create(header, std::move(data)));
}

} // namespace Pelmo
