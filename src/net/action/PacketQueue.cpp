#include "net/action/PacketQueue.h"

namespace Pelmo {

void PacketQueue::Enqueue(Packet*& packet) {
  if (packet->IsHurry()) hurryPacket_ = packet;
  packetList_.push_back({std::exchange(packet, nullptr), false});
}

void PacketQueue::Clear() {
  hurryPacket_ = nullptr;
  cleared_.insert(cleared_.end(), packetList_.begin(), packetList_.end());
  packetList_.clear();
  if (!isPassing_) Tidy();
}

void PacketQueue::Tidy() {
  for (Place& place : cleared_) Packet::Release(place.packet);
  cleared_.clear();
  std::erase_if(packetList_, [](Place& place) {
    if (place.isDone) Packet::Release(place.packet);
    return place.isDone;
  });
}

Packet* PacketQueue::Find(uint32_t index, std::optional<PacketOwnerType> ownerType, std::optional<int32_t> ownerId,
                          const IPacketData* ignore, const IPacketData* end, const IPacketData* begin) const {
  for (const Place& place : packetList_) {
    if (!place.packet) continue;
    const IPacketData* data = &place.packet->Data();
    if (begin && data != begin) continue;
    begin = nullptr;
    if (data == end) return nullptr;
    const PacketHeader& header = place.packet->Header();
    if (header.index == index && data != ignore && header.owner_type == ownerType.value_or(header.owner_type) &&
        header.owner_id == ownerId.value_or(header.owner_id)) {
      return place.packet;
    }
  }
  return nullptr;
}

const IPacketData* PacketQueue::Last() const {
  for (size_t i = packetList_.size(); i-- > 0;) {
    if (packetList_[i].packet && !packetList_[i].isDone) return &packetList_[i].packet->Data();
  }
  return nullptr;
}

bool PacketQueue::IsQueuedFrom(const IPacketData& data, const IPacketData& last) const {
  bool isBehind = false;
  for (const Place& place : packetList_) {
    if (!place.packet) continue;
    isBehind |= &place.packet->Data() == &data;
    if (&place.packet->Data() == &last) return isBehind;
  }
  return false;
}

} // namespace Pelmo
