#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ObjectPool.h"
#include "net/action/PacketData.h"

namespace Pelmo {

// What stands before each message: its index, and for whom it is.
struct PacketHeader {
  uint32_t index = 0;
  PacketOwnerType owner_type = PacketOwnerType::Server;
  int32_t owner_id = 0;
  DESCRIBE(PacketHeader, index, owner_type, owner_id)
};

// A received message on its way to its handler. It always has one owner: the hub's queue, the queue of a handler, or
// whoever took it when it was offered.
class Packet : public PoolableObject<Packet> {
 public:
  struct Releases {
    void operator()(Packet* packet) const { Release(packet); }
  };
  using Ptr = std::unique_ptr<Packet, Releases>;

  static Ptr Create(const PacketHeader& header, PacketDataPtr data);
  void OnPool() override;

  const PacketHeader& Header() const { return header_; }
  IPacketData& Data() const { return *data_; }
  int32_t OwnerId() const { return header_.owner_id; }
  PacketOwnerType OwnerType() const { return header_.owner_type; }
  PacketLine Line() const { return data_->packetLine(); }

  bool IsHurry() const { return data_->packetAttr() == PacketAttr::Hurry; }
  bool IsInstant() const { return data_->packetAttr() == PacketAttr::Instant; }
  bool IsForce() const { return data_->packetAttr() == PacketAttr::Force; }

 private:
  PacketHeader header_;
  PacketDataPtr data_;
};

} // namespace Pelmo
