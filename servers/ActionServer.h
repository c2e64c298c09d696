#pragma once

#include <functional>

#include "Common.h"
#include "net/action/MessageFrames.h"
#include "servers/http/Connection.h"

namespace servers {

// The action server, where battles are decided: it keeps connections alive, and brings those who join to their rooms.
class ActionServer {
 public:
  // Asked before each message what goes wrong with it, by a path such as "/action/12130".
  using TakeFault = std::function<Fault(std::string_view path)>;

  ActionServer(Common& common, TakeFault takeFault);

  void Serve(Connection& connection);
  // What happens in the battles by itself.
  void Step() { common_.rooms.Step(); }

 private:
  class Line;

  void Answer(Line& line, const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data);
  void Join(Line& line, const Pelmo::IPacketData& data);

  Common& common_;
  TakeFault takeFault_;
  Pelmo::MessageFrames frames_;
};

} // namespace servers
