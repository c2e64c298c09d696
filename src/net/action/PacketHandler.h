#pragma once

#include <array>
#include <cstdint>
#include <unordered_map>
#include <utility>

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"
#include "net/action/PacketQueue.h"

namespace Pelmo {

class PacketHub;

// Whether a message was dealt with. The answer of a callback that failed or whose owner is gone is yes: the message
// must not hold back others for ever.
struct Consumed {
  Consumed(bool is = true) : is(is) {}
  bool is;
};

// Receives the messages of one owner from a hub, where it registers itself. Answering "not consumed", it is offered
// the same message again in the next frame: this is how a battle paces itself against the server's stream. `hurry`
// asks to present what is there quickly. Whoever makes a handler ends it; the hub notices.
class PacketHandler : public engine::Tracked {
 public:
  // A second handler of the same owner is not registered.
  PacketHandler(PacketHub& hub, PacketOwnerType ownerType, int32_t ownerId);
  ~PacketHandler() override;
  PacketHandler(const PacketHandler&) = delete;

  PacketOwnerType OwnerType() const { return ownerType_; }
  int32_t OwnerId() const { return ownerId_; }
  bool IsSusspend() const { return isSusspend_; }

  // Registers it again.
  virtual void Resume();
  // From here on it receives nothing; what waits is dropped.
  virtual void Suspend();

  // Hears the records of type T for an owner: bool consume(T& data, bool hurry). While one does, a second one for the
  // same type is not taken.
  template <class T, class Consume>
  void AddConsume(const engine::Tracked* owner, Consume consume) {
    ConsumeDelegate& delegate = consumeDelegates_[T::INDEX];
    if (delegate) return;
    delegate = {owner, [consume = std::move(consume)](IPacketData& data, bool hurry) -> Consumed {
                  return consume(static_cast<T&>(data), hurry);
                }};
  }
  template <class T>
  void RemoveConsume() {
    consumeDelegates_.erase(T::INDEX);
  }

  // Sends the record in the name of this owner, takes it and clears the caller's variable.
  template <class T>
  void SendPacket(T*& data) {
    SendRecord(PacketDataPtr(std::exchange(data, nullptr)));
  }

  // The first packet with that index that waits in the line and doesn't carry `ignore`.
  Packet* Find(PacketLine line, uint32_t index, const IPacketData* ignore = nullptr) const;

  // For the hub. Whatever fails inside is logged, and the packet counts as consumed.
  bool TryConsumePacket(Packet& packet, bool hurry);
  void Enqueue(Packet::Ptr packet);
  void Poll();

 protected:
  // Once a frame, after the queues.
  virtual void OnPoll() {}
  // Answers whether the packet is consumed; here its callback decides.
  virtual bool OnTryConsumePacket(Packet& packet, bool hurry) { return ExecCosumeDelegate(packet, hurry, true); }
  // The answer of the callback for the packet's record, or the default when there is none.
  bool ExecCosumeDelegate(Packet& packet, bool hurry, bool otherwise);

 private:
  using ConsumeDelegate = engine::Callback<Consumed(IPacketData& data, bool hurry)>;
  static constexpr size_t LineCount = 4;

  void SendRecord(PacketDataPtr data);

  engine::Ref<PacketHub> hub_;
  PacketOwnerType ownerType_;
  int32_t ownerId_;
  bool isSusspend_ = false;
  std::array<PacketQueue, LineCount> queues_;                      // by line
  std::unordered_map<uint32_t, ConsumeDelegate> consumeDelegates_; // by message index
};

} // namespace Pelmo
