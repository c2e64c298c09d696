#pragma once

#include <cstdint>
#include <unordered_map>
#include <utility>

#include "engine/base/Signal.h"
#include "net/action/MessageFrames.h"
#include "net/action/TcpByteStreamClient.h"

namespace Pelmo {

// Speaks in messages over a TCP connection.
class MsgPackProtocolClient : public TcpByteStreamClient {
 public:
  // The catalogue outlives the client.
  explicit MsgPackProtocolClient(const MessageCatalogue& catalogue) : frames_(catalogue) {}

  // Enciphers both ways from now on; null for plain messages.
  void SetCrypt(std::shared_ptr<MsgPackAESCrypt> crypt) { frames_.crypt = std::move(crypt); }

  void Send(const PacketHeader& header, const IPacketData& data);
  // Handles every whole message in the bytes and answers how many bytes these took. Recorded messages have no length
  // in front of them.
  size_t UnpackStream(std::string_view bytes, bool check_length);

  // Hears every record of type T, as long as the connection is held: void receive(const PacketHeader&, T& data).
  template <class T, class Receive>
  [[nodiscard]] engine::Connection AddReceiver(const engine::Tracked* owner, Receive receive) {
    return receivers_[T::INDEX].Connect(
        {owner, [receive = std::move(receive)](const PacketHeader& header, IPacketData& data) {
           receive(header, static_cast<T&>(data));
         }});
  }

 protected:
  size_t OnReceiveStream(std::string_view bytes) override { return UnpackStream(bytes, true); }
  virtual void OnReceiveMsgPack(const PacketHeader& header, PacketDataPtr data);

 private:
  using TcpByteStreamClient::Send;

  MessageFrames frames_;
  std::unordered_map<uint32_t, engine::Signal<void(const PacketHeader&, IPacketData&)>> receivers_; // by message index
};

} // namespace Pelmo
