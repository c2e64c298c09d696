#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "net/action/MessageCatalogue.h"
#include "net/crypt/MsgPackAESCrypt.h"

namespace Pelmo {

// The frames in which messages travel, for the client and for servers: 4 bytes with the length of the body, lowest
// first, then the body, a MessagePack list of header and record. With a cipher the body is one string of bytes, which
// holds that list enciphered.
class MessageFrames {
 public:
  static constexpr size_t LengthSize = 4;
  // A peer that announces more is out of step or hostile.
  static constexpr size_t MaxLength = size_t(16) << 20;

  explicit MessageFrames(const MessageCatalogue& catalogue) : catalogue_(catalogue) {}

  std::shared_ptr<MsgPackAESCrypt> crypt; // off while it has no key

  // The frame of a message, good until the next one; empty when it can't be enciphered. Sets the header's index.
  std::string_view Pack(PacketHeader header, const IPacketData& data);

  struct Step {
    enum Outcome {
      Message,
      Incomplete, // more bytes must come; nothing is used up
      Dropped,    // it was deciphered, but holds no known message
      Failed,     // the peer doesn't speak this protocol
    } outcome;
    size_t length = 0; // of the bytes that are used up
    PacketHeader header = {};
    PacketDataPtr data = nullptr; // of a message
  };
  // Reads the message at the start of the bytes. Recorded ones have no length in front of their bodies.
  Step Unpack(std::string_view bytes, bool check_length);

 private:
  bool IsEnciphered() const { return crypt && crypt->enabled(); }
  Step UnpackBody(std::string_view bytes);
  Step UnpackEnciphered(std::string_view bytes);
  Step UnpackMessage(std::string_view bytes);

  const MessageCatalogue& catalogue_;
  std::string frame_;
  std::string plain_;
  std::string enciphered_;
};

} // namespace Pelmo
