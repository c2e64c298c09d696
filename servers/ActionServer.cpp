#include "ActionServer.h"

#include "engine/base/Log.h"
#include "net/action/messages/CommonMsgPackGen.h"

namespace servers {

using Step = Pelmo::MessageFrames::Step;

ActionServer::ActionServer(const Common& common) : common_(common), catalogue_({CommonMessages}), frames_(catalogue_) {}

void ActionServer::Serve(Connection& connection) {
  frames_.crypt = std::make_shared<MsgPackAESCrypt>(common_.cipher ? common_.state.CipherKey() : "");
  while (true) {
    Step step = frames_.Unpack(connection.received, true);
    if (step.outcome == Step::Incomplete) return;
    connection.received.erase(0, step.length);
    if (step.outcome == Step::Message) {
      Pelmo::IPacketData::Release(step.data);
      Answer(connection, step.header);
    } else {
      engine::LogWarning("action server", "a frame holds no message of this protocol, or one under another key");
      if (step.outcome == Step::Failed) return connection.Close();
    }
  }
}

void ActionServer::Answer(Connection& connection, const Pelmo::PacketHeader& header) {
  if (header.index == CommonMsgPackGen::Ping::INDEX) connection.Send(frames_.Pack(header, CommonMsgPackGen::Pong()));
}

} // namespace servers
