#pragma once

#include <cstdint>
#include <list>
#include <optional>
#include <unordered_map>
#include <utility>

#include "net/action/Packet.h"

namespace Pelmo {

// Packets in the order of their arrival, offered again and again until they are consumed.
class PacketQueue {
 public:
  PacketQueue() = default;
  PacketQueue(const PacketQueue&) = delete;
  PacketQueue& operator=(const PacketQueue&) = delete;
  ~PacketQueue() { Clear(); }

  void Enqueue(Packet::Ptr packet);
  // Returns all packets to their pool; those of a running pass when it ends, since one of them is in use.
  void Clear();

  // Offers each packet that is there now: bool offer(Packet::Ptr& packet, bool hurry) tells whether it is consumed.
  // Whoever wants to keep the packet moves it out. With `failToFinish` the first packet that is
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
    explicit Place(Packet::Ptr arrived) : packet(std::move(arrived)), index(packet->Header().index) {}
    Packet::Ptr packet; // null when somebody took it
    uint32_t index;
    bool isDone = false;
  };
  void Tidy();

  std::list<Place> packetList_;                 // who is offered one may add others
  std::unordered_map<uint32_t, size_t> counts_; // of the places by their index: most are looked for in vain
  const Packet* hurryPacket_ = nullptr;         // the latest one that asks for hurry and is not yet consumed
  bool isPassing_ = false;
  std::list<Place> cleared_; // during a pass
};

template <class Offer>
void PacketQueue::TryConsumeAllPacket(bool failToFinish, Offer offer) {
  if (packetList_.empty() || std::exchange(isPassing_, true)) return;
  // The list may grow or be cleared whenever a packet is offered.
  auto place = packetList_.begin();
  for (size_t left = packetList_.size(); left > 0; left--, place++) {
    const Packet* const packet = place->packet.get();
    const bool isConsumed = offer(place->packet, hurryPacket_ != nullptr);
    if (!cleared_.empty()) break;
    if (isConsumed || !place->packet) {
      place->isDone = true;
      if (hurryPacket_ == packet) hurryPacket_ = nullptr;
    } else if (failToFinish) {
      break;
    }
  }
  isPassing_ = false;
  Tidy();
}

} // namespace Pelmo
