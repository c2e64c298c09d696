/*
 * Routes packets to handlers by owner type and id. Force packets are handled on arrival; the
 * others wait in the hub's queue until Poll, which moves them to their handlers' queues or, if
 * Instant, offers them directly. Poll then gives each handler its turn and last erases the places
 * given up meanwhile, since erasing one earlier could break the loop over the map.
 */
#include "net/action/PacketHub.h"

#include <utility>

#include "engine/base/Hold.h"
#include "net/action/PacketHandler.h"

namespace Pelmo {

PacketHub::Handlers* PacketHub::HandlersOf(PacketOwnerType ownerType) {
  const auto index = size_t(ownerType); // as the server sent it
  // A negative type turns into a huge unsigned number, so this one comparison rejects both ends:
  // -1 fails just as 5 does.
  return index < ownerTypeOfHandlers_.size() ? &ownerTypeOfHandlers_[index] : nullptr;
}

void PacketHub::AttachHandler(PacketHandler& handler) {
  Handlers* handlers = HandlersOf(handler.OwnerType());
  if (!handlers) return;
  Place& place = (*handlers)[handler.OwnerId()];
  const bool isFree = !place.handler || place.isDetached || place.handler->IsRetired();
  // Writing the whole place also clears isDetached, so a handler that detaches and attaches again
  // during a poll isn't erased at its end.
  if (isFree || place.handler == &handler) place = {&handler};
}

void PacketHub::Remove(PacketHandler& handler, bool isGone) {
  Handlers* handlers = HandlersOf(handler.OwnerType());
  if (!handlers) return;
  auto found = handlers->find(handler.OwnerId());
  if (found == handlers->end() || found->second.handler != &handler) return;
  if (isPoll_) {
    // A handler that is ending leaves null, so the poll can't call it; a merely detached one stays
    // reachable.
    found->second = {isGone ? nullptr : &handler, true};
  } else {
    handlers->erase(found);
  }
}

PacketHandler* PacketHub::FindHandler(Packet& packet) {
  Handlers* handlers = HandlersOf(packet.OwnerType());
  if (!handlers) return nullptr;
  auto find = [&]() -> PacketHandler* {
    auto found = handlers->find(packet.OwnerId());
    if (found == handlers->end()) return nullptr;
    PacketHandler* handler = found->second.handler;
    return handler && !handler->IsRetired() && !handler->IsSusspend() ? handler : nullptr;
  };
  if (PacketHandler* handler = find()) return handler;
  OnUnkownHandlerOwner(packet);
  // Looks again, because the callback may have attached a handler just now.
  return find();
}

void PacketHub::RecvPacket(Packet::Ptr packet) {
  if (!packet->IsForce()) return queue_.Enqueue(std::move(packet));
  engine::RunningGuard running;
  // The answer is ignored: a Force packet is never offered twice.
  if (PacketHandler* handler = FindHandler(*packet)) handler->TryConsumePacket(*packet, true);
}

// Answers whether the packet leaves the hub's queue.
bool PacketHub::Distribute(Packet::Ptr& packet) {
  PacketHandler* handler = FindHandler(*packet);
  // Without a handler the packet counts as consumed and is dropped, so it can't block other
  // owners.
  if (!handler) return true;
  if (packet->IsInstant()) return handler->TryConsumePacket(*packet, true);
  handler->Enqueue(std::move(packet));
  return true;
}

void PacketHub::Poll() {
  if (isPoll_) return;
  engine::RunningGuard running;
  engine::ScopedValue poll(isPoll_, true);
  // A refused Instant packet ends this pass, and what is behind it stays in the hub's queue.
  queue_.TryConsumeAllPacket(true, [this](Packet::Ptr& packet, bool) { return Distribute(packet); });

  // Handlers may attach meanwhile; none is erased before the end.
  for (Handlers& handlers : ownerTypeOfHandlers_) {
    // The map is ordered by id, so if owner 5 attaches owner 7 of the same type, 7 still gets its
    // turn; a new owner 3 waits for the next poll.
    for (auto& [ownerId, place] : handlers) {
      if (place.handler && !place.handler->IsRetired()) place.handler->Poll();
    }
  }
  for (Handlers& handlers : ownerTypeOfHandlers_) {
    std::erase_if(handlers, [](const auto& entry) { return entry.second.isDetached; });
  }
}

} // namespace Pelmo
