#include "net/action/Packet.h"

#include <utility>

namespace Pelmo {

Packet* Packet::Create(const PacketHeader& header, IPacketData*& data) {
  Packet* packet = Get();
  packet->header_ = header;
  packet->data_ = std::exchange(data, nullptr);
  return packet;
}

void Packet::OnPool() {
  header_ = {};
  IPacketData::Release(data_);
}

} // namespace Pelmo
