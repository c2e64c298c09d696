/*
 * Turns a list of message names into a handler class and a table of message types. Each name
 * passes through three helper macros, which make an operation to override, a switch case that
 * picks it by the packet's index, and a table entry that can create the record. When a packet is
 * offered, its case casts the record and calls the operation, then the callback for that record is
 * called. The record structs must be complete where the macro stands, since the case labels read
 * their INDEX.
 */
#pragma once

#include <cstdint>
#include <span>

#include "engine/describe/ForEach.h"
#include "net/action/PacketHandler.h"

// Messages belong to groups, each with a class that holds their records, XMsgPackGen, and one that handles them,
// XMsgPackHandlerGen. MESSAGE_GROUP(X, Join, Leave) makes the latter, with an operation a message that handlers
// override: bool OnRecvJoin(XMsgPackGen::Join& data, bool hurry). It also makes XMessages, the group's part of a
// MessageCatalogue, which costs compile time only where it is used.
namespace Pelmo {

struct MessageType {
  uint32_t index;
  // Answers the interface, so code that knows only the index can get a record without its class.
  IPacketData* (*create)(); // takes one from its pool
};

// The lambda captures nothing, so it converts to a plain function pointer and the entry can be a
// constant.
template <class T>
constexpr MessageType messageTypeOf = {T::INDEX, []() -> IPacketData* { return T::Get(); }};

// An index outside the group counts as consumed at once, and no callback hears of it. For a listed
// one the operation's answer alone decides; the callback's is ignored. The types struct reaches
// its records through a template parameter, so they are looked up only where the conversion to a
// span is used. Its array is static, which keeps the span valid after the return.
#define MESSAGE_GROUP(Group, ...)                                                                       \
  class Group##MsgPackHandlerGen : public Pelmo::PacketHandler {                                        \
   public:                                                                                              \
    using Messages = Group##MsgPackGen;                                                                 \
    using PacketHandler::PacketHandler;                                                                 \
    ENGINE_FOR_EACH(MESSAGE_GROUP_RECEIVE, __VA_ARGS__)                                                 \
                                                                                                        \
   protected:                                                                                           \
    bool OnTryConsumePacket(Pelmo::Packet& packet, bool hurry) override {                               \
      bool isConsumed = true;                                                                           \
      switch (packet.Header().index) {                                                                  \
        ENGINE_FOR_EACH(MESSAGE_GROUP_CASE, __VA_ARGS__)                                                \
        default:                                                                                        \
          return true;                                                                                  \
      }                                                                                                 \
      ExecCosumeDelegate(packet, hurry, true);                                                          \
      return isConsumed;                                                                                \
    }                                                                                                   \
  };                                                                                                    \
  struct Group##MessageTypes {                                                                          \
    template <class Messages = Group##MsgPackGen>                                                       \
    operator std::span<const Pelmo::MessageType>() const {                                              \
      static constexpr Pelmo::MessageType types[] = {ENGINE_FOR_EACH(MESSAGE_GROUP_TYPE, __VA_ARGS__)}; \
      return types;                                                                                     \
    }                                                                                                   \
  };                                                                                                    \
  inline constexpr Group##MessageTypes Group##Messages;

// Without an override the message counts as consumed, so it can't hold back those behind it.
#define MESSAGE_GROUP_RECEIVE(Message)                     \
  virtual bool OnRecv##Message(Messages::Message&, bool) { \
    return true;                                           \
  }
// The cast is unchecked: the header's index must be that of the record in the packet. Two messages
// of a group with the same INDEX don't compile, as their case labels clash.
#define MESSAGE_GROUP_CASE(Message)                                                      \
  case Messages::Message::INDEX:                                                         \
    isConsumed = OnRecv##Message(static_cast<Messages::Message&>(packet.Data()), hurry); \
    break;
#define MESSAGE_GROUP_TYPE(Message) Pelmo::messageTypeOf<typename Messages::Message>,

} // namespace Pelmo
