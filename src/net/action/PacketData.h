#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ObjectPool.h"
#include "engine/describe/MessagePack.h"
#include "net/action/PacketKinds.h"

// A message of the action server is a pooled record:
//
//   struct Scream : Pelmo::PoolableMsgPackData<Scream> {
//     std::string msg;
//     MESSAGE(Scream, 2, BroadcastCl, Immediate, Normal, msg)
//   };
//
// that is: its index, unique among all messages, its type, line and attribute, and its fields in the order in which
// they travel. MESSAGE_GROUP makes it known to the client and to its handler.
namespace Pelmo {

class IPacketData {
 public:
  virtual uint32_t Index() const = 0;
  virtual PacketType packetType() const = 0;
  virtual PacketLine packetLine() const = 0;
  virtual PacketAttr packetAttr() const = 0;

  virtual void PackToMessage(engine::MessagePackWriter& writer) const = 0;
  virtual bool UnpackFromMessage(engine::MessagePackReader& reader) = 0;

  // Gives one reference back, the last one with the record to its pool.
  virtual void ReleaseReference() = 0;

 protected:
  ~IPacketData() = default;
};

// Owns one reference to a record.
struct ReleasesPacketData {
  void operator()(IPacketData* data) const { data->ReleaseReference(); }
};
using PacketDataPtr = std::unique_ptr<IPacketData, ReleasesPacketData>;

// Who keeps a received record beyond its handler's call takes a reference: PoolableMsgPackData<T>::Var.
template <class T>
class PoolableMsgPackData : public RefCountPoolableObject<T>, public IPacketData {
 public:
  uint32_t Index() const final { return T::INDEX; }
  PacketType packetType() const final { return T::PACKET_TYPE; }
  PacketLine packetLine() const final { return T::PACKET_LINE; }
  PacketAttr packetAttr() const final { return T::PACKET_ATTR; }

  void PackToMessage(engine::MessagePackWriter& writer) const final { writer.Write(Own()); }
  bool UnpackFromMessage(engine::MessagePackReader& reader) final { return reader.Read(Own()); }

  // Sets all fields back to what a new record holds.
  void Clear() {
    static const T fresh{};
    engine::typeOf<T>.Copy(&Own(), &fresh);
  }
  void OnPool() override {
    RefCountPoolableObject<T>::OnPool();
    Clear();
  }

 private:
  T& Own() { return static_cast<T&>(*this); }
  const T& Own() const { return static_cast<const T&>(*this); }
  void ReleaseReference() final {
    T* own = &Own();
    RefCountPoolableObject<T>::Release(own);
  }
};

#define MESSAGE(Class, index, type, line, attribute, ...)          \
  static constexpr uint32_t INDEX = index;                         \
  static constexpr PacketType PACKET_TYPE = PacketType::type;      \
  static constexpr PacketLine PACKET_LINE = PacketLine::line;      \
  static constexpr PacketAttr PACKET_ATTR = PacketAttr::attribute; \
  DESCRIBE(Class, __VA_ARGS__)

} // namespace Pelmo
