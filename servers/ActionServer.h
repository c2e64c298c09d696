#pragma once

#include "Common.h"
#include "net/action/MessageCatalogue.h"
#include "net/action/MessageFrames.h"
#include "servers/http/Connection.h"

namespace servers {

// The action server, where battles are decided. So far it keeps connections alive.
class ActionServer {
 public:
  explicit ActionServer(const Common& common);

  void Serve(Connection& connection);

 private:
  void Answer(Connection& connection, const Pelmo::PacketHeader& header);

  const Common& common_;
  const Pelmo::MessageCatalogue catalogue_;
  Pelmo::MessageFrames frames_;
};

} // namespace servers
