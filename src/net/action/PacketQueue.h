#pragma once

#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "net/action/Packet.h"

namespace Pelmo {

// Packets in the order of their arrival, offered again and again until they are consumed.
class PacketQueue {
 public:
  PacketQueue() = default;
  PacketQueue(const PacketQueue&) = delete;
  PacketQueue& operator=(const PacketQueue&) = delete;
  ~PacketQueue() { Clear(); }

  // Takes the packet and clears the caller's variable.
  void Enqueue(Packet*& packet);
  // Returns all packets to their pool; those of a running pass when it ends, since one of them is in use.
  void Clear();

  // Offers each packet that is there now: bool offer(Packet*& packet, bool hurry) tells whether it is consumed.
  // Whoever wants to keep the packet takes it and clears the variable. With `failToFinish` the first packet that is
  // refused ends the pass. What was consumed stays to be found until the pass ends.
  template <class Offer>
  void TryConsumeAllPacket(bool failToFinish, Offer offer);

  // The first packet with that index, and with that owner where one is given: from the packet that carries `begin` on,
  // before the one that carries `end`, leaving out the one that carries `ignore`.
  Packet* Find(uint32_t index, std::optional<PacketOwnerType> ownerType, std::optional<int32_t> ownerId,
               const IPacketData* ignore, const IPacketData* end, const IPacketData* begin) const;

  // The last one; null when none waits.
  const IPacketData* Last() const;
  // Whether `last` waits here, behind `data` or as the same.
  bool IsQueuedFrom(const IPacketData& data, const IPacketData& last) const;

 private:
  struct Place {
    Packet* packet; // null when somebody took it
    bool isDone;
  };
  void Tidy();

  std::vector<Place> packetList_;
  Packet* hurryPacket_ = nullptr; // the latest one that asks for hurry and is not yet consumed
  bool isPassing_ = false;
  std::vector<Place> cleared_; // during a pass
};

template <class Offer>
void PacketQueue::TryConsumeAllPacket(bool failToFinish, Offer offer) {
  if (packetList_.empty() || std::exchange(isPassing_, true)) return;
  // The list may grow or be cleared whenever a packet is offered.
  for (size_t i = 0, count = packetList_.size(); i < count && cleared_.empty(); i++) {
    Packet* const packet = packetList_[i].packet;
    Packet* offered = packet;
    const bool isConsumed = offer(offered, hurryPacket_ != nullptr);
    if (!cleared_.empty()) break;
    if (!offered) packetList_[i].packet = nullptr;
    if (isConsumed || !offered) {
      packetList_[i].isDone = true;
      if (hurryPacket_ == packet) hurryPacket_ = nullptr;
    } else if (failToFinish) {
      break;
    }
  }
  isPassing_ = false;
  Tidy();
}

} // namespace Pelmo
