/*
 * Connects to the action server and reports success only after the connection has survived a few
 * pings. Connection serials tell the current attempt from earlier and later ones.
 */
#include "net/action/ActionsvClient.h"

#include "net/action/messages/ActionsvMessages.h"

namespace Pelmo {

ActionsvClient::ActionsvClient()
    : MsgPackProtocolPacketClient(AllActionsvMessages(), RoomSvType::Action),
      Handler(Hub(), PacketOwnerType::Server, int32_t(RoomSvType::Action)),
      CommonHandler(Hub()) {
  // Whatever is sent restarts the ping timer, so timed pings fill only silence.
  onSend = {this, [this] { CommonHandler.pingTime = 0; }};
}

void ActionsvClient::SendPacket(const PacketHandler& handler, PacketDataPtr data) {
  if (!connected() && opening_ == ConnectionSerial()) return; // it would end the attempt, and nobody hears it yet
  MsgPackProtocolPacketClient::SendPacket(handler, std::move(data));
}

engine::Task<> ActionsvClient::TryConnectEx(std::string host, int port, ConnectedCallback cb, int send_timeout_msec) {
  // With serial 4 this attempt is 5. If another one begins while this waits, the serial moves on
  // and stands() turns false, so the newer connection isn't reported as this one.
  const uint32_t connection = ConnectionSerial() + 1; // connecting ends the one before
  opening_ = connection;
  auto stands = [&] { return connected() && connection == ConnectionSerial(); };
  co_await TryConnect(std::move(host), port, {}, send_timeout_msec);
  co_await engine::NextFrame();
  constexpr int checks = 5;
  // These pings are not counted as losses; the loop ends early once the connection is gone.
  for (int i = 0; i < checks && stands(); i++) {
    CommonHandler.SendPing(false);
    co_await engine::NextFrame();
  }
  cb(stands());
}

} // namespace Pelmo
