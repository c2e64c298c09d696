/*
 * Keeps one owner's waiting packets in a queue per line and offers them once a frame. The hub
 * enqueues packets here and then calls Poll, which goes through the lines in the order of their
 * enum and ends with OnPoll. Exceptions stop here, so one failing handler doesn't end the hub's
 * poll.
 */
#include "net/action/PacketHandler.h"

#include "net/action/PacketHub.h"

namespace Pelmo {

PacketHandler::PacketHandler(PacketHub& hub, PacketOwnerType ownerType, int32_t ownerId)
    : hub_(&hub), ownerType_(ownerType), ownerId_(ownerId) {
  hub.AttachHandler(*this);
}

PacketHandler::~PacketHandler() {
  // The hub may have ended first; then the reference is null and there is nothing to leave.
  if (PacketHub* hub = hub_.Get()) hub->Forget(*this);
}

void PacketHandler::Resume() {
  isSusspend_ = false;
  hub_->AttachHandler(*this);
}

void PacketHandler::Suspend() {
  if (std::exchange(isSusspend_, true)) return;
  if (PacketHub* hub = hub_.Get()) hub->DetachHandler(*this);
  for (PacketQueue& queue : queues_) queue.Clear();
}

void PacketHandler::SendRecord(PacketDataPtr data) {
  if (PacketHub* hub = hub_.Get()) hub->SendPacket(*this, std::move(data));
}

Packet* PacketHandler::Find(PacketLine line, uint32_t index, const IPacketData* ignore) const {
  return queues_[size_t(line)].Find(index, std::nullopt, std::nullopt, ignore, nullptr, nullptr);
}

bool PacketHandler::TryConsumePacket(Packet& packet, bool hurry) {
  try {
    return OnTryConsumePacket(packet, hurry);
  } catch (...) {
    engine::ReportFailure("packet handler");
    // A refusal would bring the same packet, and perhaps the same failure, back every frame.
    return true;
  }
}

void PacketHandler::Enqueue(Packet::Ptr packet) {
  PacketQueue& queue = queues_[size_t(packet->Line())];
  queue.Enqueue(std::move(packet));
}

void PacketHandler::Poll() {
  for (PacketQueue& queue : queues_) {
    // If Immediate holds A and B and A is refused, B is still offered; in another line B waits for
    // A. A refusal never holds back a different line.
    const bool failToFinish = &queue != &queues_[size_t(PacketLine::Immediate)];
    queue.TryConsumeAllPacket(failToFinish, [this](Packet::Ptr& packet, bool hurry) {
      // If a callback ends the handler midway, the remaining packets pass as consumed without
      // being handled.
      return IsRetired() || TryConsumePacket(*packet, hurry);
    });
  }
  if (IsRetired()) return;
  try {
    OnPoll();
  } catch (...) {
    engine::ReportFailure("packet handler");
  }
}

bool PacketHandler::ExecCosumeDelegate(Packet& packet, bool hurry, bool otherwise) {
  auto found = consumeDelegates_.find(packet.Data().Index());
  return found != consumeDelegates_.end() && found->second ? found->second(packet.Data(), hurry).is : otherwise;
}

} // namespace Pelmo
