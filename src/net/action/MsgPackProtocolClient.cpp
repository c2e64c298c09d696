/*
 * Packs outgoing messages into frames and cuts incoming bytes into messages, each handed to the
 * receivers registered for its record's index.
 */
#include "net/action/MsgPackProtocolClient.h"

#include <stdexcept>

#include "engine/base/Log.h"

namespace Pelmo {

void MsgPackProtocolClient::Send(const PacketHeader& header, const IPacketData& data) {
  const std::string_view frame = frames_.Pack(header, data);
  if (frame.empty()) return engine::LogError("action server", "a message can't be enciphered and is not sent");
  Send(frame);
}

size_t MsgPackProtocolClient::UnpackStream(std::string_view bytes, bool check_length) {
  using Step = MessageFrames::Step;
  const uint32_t connection = ConnectionSerial();
  size_t consumed = 0;
  while (consumed < bytes.size()) {
    // Whoever heard the last message may have closed the connection. Recorded ones need none.
    if (check_length && connection != ConnectionSerial()) break;
    Step step = frames_.Unpack(bytes.substr(consumed), check_length);
    if (step.outcome == Step::Incomplete) break;
    // Counted before anyone hears the message, so its bytes are used up even if a receiver closes
    // the connection. A dropped message is skipped the same way.
    consumed += step.length;
    if (step.outcome == Step::Failed) CatchException(std::runtime_error("MsgPack parse failed."));
    if (step.outcome == Step::Message) OnReceiveMsgPack(step.header, std::move(step.data));
  }
  return consumed;
}

void MsgPackProtocolClient::OnReceiveMsgPack(const PacketHeader& header, PacketDataPtr data) {
  // The record's reference is given back on return, with or without a receiver; whoever keeps the
  // record needs a reference of its own.
  auto found = receivers_.find(data->Index());
  if (found != receivers_.end()) found->second.Emit(header, *data);
}

} // namespace Pelmo
