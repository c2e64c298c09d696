#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>

#include "engine/base/Callback.h"
#include "engine/base/Tracked.h"
#include "net/action/PacketQueue.h"

namespace Pelmo {

class PacketHandler;
class PacketHub;

// Where a hub's handlers send to: the action server, or what plays it inside the client.
class IPacketClient {
 public:
  virtual RoomSvType SvType() const = 0;
  virtual PacketHub& Hub() = 0;
  virtual bool IsConnected() const = 0;
  virtual void SendPacket(const PacketHandler& handler, PacketDataPtr data) = 0;

 protected:
  ~IPacketClient() = default;
};

// Brings each message to the handler of its owner and offers it every frame until it is consumed. A packet client owns
// the hub, feeds it with RecvPacket and polls it once a frame.
class PacketHub : public engine::Tracked {
 public:
  explicit PacketHub(IPacketClient& client) : cl(client) {}
  PacketHub(const PacketHub&) = delete;

  // Told of a packet whose owner has no handler. When it makes one, that handler gets the packet.
  engine::Callback<void(Packet& packet)> OnUnkownHandlerOwner;
  IPacketClient& cl;

  // One with the attribute Force is handled at once.
  void RecvPacket(Packet::Ptr packet);
  void SendPacket(const PacketHandler& handler, PacketDataPtr data) { cl.SendPacket(handler, std::move(data)); }
  void Poll();

  // Looks ahead in what has not reached its handler yet: the packet that is being handled because it is Instant, and
  // all behind it. See PacketQueue::Find.
  Packet* Find(uint32_t index, std::optional<PacketOwnerType> ownerType = std::nullopt,
               std::optional<int32_t> ownerId = std::nullopt, const IPacketData* ignore = nullptr,
               const IPacketData* end = nullptr, const IPacketData* begin = nullptr) const {
    return queue_.Find(index, ownerType, ownerId, ignore, end, begin);
  }

  // See PacketQueue.
  const IPacketData* LastQueued() const { return queue_.Last(); }
  bool IsQueuedFrom(const IPacketData& data, const IPacketData& last) const { return queue_.IsQueuedFrom(data, last); }
  void Clear() { queue_.Clear(); }

  void AttachHandler(PacketHandler& handler);
  // During a poll it keeps its turn in that poll.
  void DetachHandler(PacketHandler& handler) { Remove(handler, false); }
  // For a handler that ends.
  void Forget(PacketHandler& handler) { Remove(handler, true); }

 private:
  struct Place {
    PacketHandler* handler = nullptr;
    bool isDetached = false; // it goes when the poll ends
  };
  using Handlers = std::map<int32_t, Place>; // by owner id

  Handlers* HandlersOf(PacketOwnerType ownerType);
  void Remove(PacketHandler& handler, bool isGone);
  PacketHandler* FindHandler(Packet& packet);
  bool Distribute(Packet::Ptr& packet);

  std::array<Handlers, size_t(PacketOwnerType::SizeofPacketOwnerType) + 1> ownerTypeOfHandlers_;
  PacketQueue queue_;
  bool isPoll_ = false;
};

} // namespace Pelmo
