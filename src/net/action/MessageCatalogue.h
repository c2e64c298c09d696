#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <vector>

#include "net/action/MessageGroup.h"

namespace Pelmo {

// The messages that a connection understands: MessageCatalogue({CommonMessages, ActionsvGameMessages, ...}).
// Client and server share one.
class MessageCatalogue {
 public:
  // Throws std::logic_error when two messages have one index.
  MessageCatalogue(std::initializer_list<std::span<const MessageType>> groups);

  // A record from its pool; null for an unknown index.
  PacketDataPtr CreateData(uint32_t index) const;

 private:
  std::vector<MessageType> types_; // sorted by index
};

} // namespace Pelmo
