/*
 * Packs messages into frames and reads them back. A frame is a length, lowest byte first, and a
 * body: a MessagePack list of header and data, or, with a cipher, a byte string that holds this
 * list enciphered. Each Step tells the outcome and how many bytes the caller may drop. The buffers
 * are members and are reused, so a packed frame is valid only until the next Pack.
 */
#include "net/action/MessageFrames.h"

#include "engine/base/Log.h"
#include "engine/describe/MessagePack.h"

namespace Pelmo {
namespace {

using engine::MessagePackReader;

// A message of the battle holds some hundred records, a few levels deep.
constexpr engine::MessagePackLimits limits = {.depth = 32, .memory = size_t(64) << 20};

uint32_t ReadLength(std::string_view bytes) {
  uint32_t length = 0;
  // The bytes 2C 01, followed by zeros, give 0x2C + 0x01 * 256 = 300. The cast to uint8_t keeps a
  // byte from 0x80 up from being sign-extended into the higher ones.
  for (size_t i = 0; i < MessageFrames::LengthSize; i++) length |= uint32_t(uint8_t(bytes[i])) << 8 * i;
  return length;
}

void WriteLength(std::string& frame) {
  // The length leaves out its own bytes, which the frame must already contain.
  const size_t length = frame.size() - MessageFrames::LengthSize;
  for (size_t i = 0; i < MessageFrames::LengthSize; i++) frame[i] = char(length >> 8 * i);
}

} // namespace

std::string_view MessageFrames::Pack(PacketHeader header, const IPacketData& data) {
  // The index comes from the data, whatever the caller's header held; the header is a copy.
  header.index = data.Index();
  // Reserves the place of the length, which is known only when the body is complete.
  frame_.assign(LengthSize, '\0');
  // Without a cipher the body is written directly behind the length, which saves a copy.
  std::string& body = IsEnciphered() ? plain_ : frame_;
  if (IsEnciphered()) plain_.clear();
  engine::MessagePackWriter writer(body);
  writer.WriteListHead(2);
  writer.Write(header);
  data.PackToMessage(writer);
  if (IsEnciphered()) {
    // An empty view tells the caller that there is no frame to send.
    if (!crypt->EncryptBytes(plain_, enciphered_)) return {};
    engine::MessagePackWriter(frame_).WriteBytes(enciphered_);
  }
  WriteLength(frame_);
  return frame_;
}

MessageFrames::Step MessageFrames::Unpack(std::string_view bytes, bool check_length) {
  if (!check_length) return UnpackBody(bytes);
  if (bytes.size() < LengthSize) return {Step::Incomplete};
  const size_t length = ReadLength(bytes);
  bytes.remove_prefix(LengthSize);
  // With such a length the start of the next frame can't be found, so everything received so far
  // is given up.
  if (length > MaxLength) return {Step::Failed, LengthSize + bytes.size()};
  if (bytes.size() < length) return {Step::Incomplete};

  // Whatever the body holds, the next frame begins behind it.
  Step step = UnpackBody(bytes.substr(0, length));
  // The whole body is here, so more bytes can't complete it. It must also fill the frame exactly:
  // a message of 20 bytes in a body of 24 fails.
  if (step.outcome == Step::Incomplete || step.length != length) {
    step.data.reset();
    step.outcome = Step::Failed;
  }
  step.length = LengthSize + length;
  return step;
}

MessageFrames::Step MessageFrames::UnpackBody(std::string_view bytes) {
  return IsEnciphered() ? UnpackEnciphered(bytes) : UnpackMessage(bytes);
}

MessageFrames::Step MessageFrames::UnpackEnciphered(std::string_view bytes) {
  MessagePackReader reader(bytes);
  std::string_view enciphered;
  if (!reader.ReadBytes(enciphered)) {
    // Only a byte string cut short is worth waiting for; anything else gives up all the bytes.
    if (reader.WhatFailed() == MessagePackReader::Problem::Incomplete) return {Step::Incomplete};
    return {Step::Failed, bytes.size()};
  }
  if (!crypt->DecryptBytes(enciphered, plain_)) return {Step::Failed, reader.Position()};
  Step step = UnpackMessage(plain_);
  // The deciphered text is complete, so Incomplete must not reach the caller, who would wait for
  // bytes that don't help.
  if (step.outcome != Step::Message) step.outcome = Step::Dropped;
  // The caller counts enciphered bytes, so the length within plain_ is replaced.
  step.length = reader.Position();
  return step;
}

MessageFrames::Step MessageFrames::UnpackMessage(std::string_view bytes) {
  MessagePackReader reader(bytes, limits);
  Step step = {Step::Message};
  uint32_t count = 0;
  bool isRead = reader.ReadListHead(count) && reader.Read(step.header);
  if (isRead) {
    step.data = catalogue_.CreateData(step.header.index);
    // An unknown index gives null data without an error in the reader; the warning below tells the
    // two cases apart by that.
    isRead = step.data && step.data->UnpackFromMessage(reader);
  }
  if (isRead) {
    step.length = reader.Position();
    return step;
  }

  if (reader.WhatFailed() == MessagePackReader::Problem::Incomplete) return {Step::Incomplete};
  const bool isUnknown = reader.WhatFailed() == MessagePackReader::Problem::None;
  engine::LogWarning("action server", "message " + std::to_string(step.header.index) + ": " +
                                          (isUnknown ? "there is none with this index" : reader.Error()));
  // A value that is no message of this protocol is stepped over; in what is no MessagePack nothing can be found again.
  MessagePackReader whole(bytes, limits);
  // A fresh reader starts again at the first byte, as the other one stopped midway. If an unknown
  // message takes 30 of 50 bytes, 30 are dropped and the next begins at the 31st.
  return {Step::Failed, whole.Skip() ? whole.Position() : bytes.size()};
}

} // namespace Pelmo
