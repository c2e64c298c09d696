/*
 * Fills a pooled packet with header and record; OnPool drops both, giving the record's reference
 * back.
 */
#include "net/action/Packet.h"

#include <utility>

namespace Pelmo {

Packet::Ptr Packet::Create(const PacketHeader& header, PacketDataPtr data) {
  Ptr packet(Get());
  packet->header_ = header;
  packet->data_ = std::move(data);
  return packet;
}

void Packet::OnPool() {
  header_ = {};
  data_.reset();
}

} // namespace Pelmo
