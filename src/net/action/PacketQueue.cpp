/*
 * Holds packets in order of arrival, with a count per index that lets a vain search end early.
 * While a pass runs, consumed places stay in the list and cleared ones move aside, because the
 * packet on offer is still in use; Tidy removes both afterwards. The counts include places already
 * taken or done until then, so they can be too high but not too low.
 */
#include "net/action/PacketQueue.h"

#include <ranges>

namespace Pelmo {

void PacketQueue::Enqueue(Packet::Ptr packet) {
  if (packet->IsHurry()) hurryPacket_ = packet.get();
  counts_[packetList_.emplace_back(std::move(packet)).index]++;
}

void PacketQueue::Clear() {
  hurryPacket_ = nullptr;
  counts_.clear();
  // Splicing moves the nodes without destroying them, so the pass keeps a valid iterator and stops
  // when it sees that this list isn't empty.
  cleared_.splice(cleared_.end(), packetList_);
  if (!isPassing_) Tidy();
}

void PacketQueue::Tidy() {
  cleared_.clear();
  std::erase_if(packetList_, [this](const Place& place) {
    if (place.isDone) counts_[place.index]--;
    return place.isDone;
  });
}

Packet* PacketQueue::Find(uint32_t index, std::optional<PacketOwnerType> ownerType, std::optional<int32_t> ownerId,
                          const IPacketData* ignore, const IPacketData* end, const IPacketData* begin) const {
  const auto count = counts_.find(index);
  if (count == counts_.end() || count->second == 0) return nullptr;
  for (const Place& place : packetList_) {
    if (!place.packet) continue;
    const IPacketData* data = &place.packet->Data();
    // Skips up to the packet with `begin`, then drops the condition. In X, A, B, C with begin A
    // and end C, only A and B are searched; an absent `begin` finds nothing.
    if (begin && data != begin) continue;
    begin = nullptr;
    if (data == end) return nullptr;
    const PacketHeader& header = place.packet->Header();
    // An owner that isn't given is replaced by the packet's own, so that comparison holds.
    if (header.index == index && data != ignore && header.owner_type == ownerType.value_or(header.owner_type) &&
        header.owner_id == ownerId.value_or(header.owner_id)) {
      return place.packet.get();
    }
  }
  return nullptr;
}

const IPacketData* PacketQueue::Last() const {
  for (const Place& place : std::views::reverse(packetList_)) {
    if (place.packet && !place.isDone) return &place.packet->Data();
  }
  return nullptr;
}

bool PacketQueue::IsQueuedFrom(const IPacketData& data, const IPacketData& last) const {
  bool isBehind = false;
  for (const Place& place : packetList_) {
    if (!place.packet) continue;
    // Set before the test for `last`, so the same record for both answers true. In A, B, C, asking
    // for A and C gives true, for C and A false.
    isBehind |= &place.packet->Data() == &data;
    if (&place.packet->Data() == &last) return isBehind;
  }
  return false;
}

} // namespace Pelmo
