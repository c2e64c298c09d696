#pragma once

#include <string>
#include <vector>

#include "net/action/MessageFrames.h"
#include "net/action/TcpSocket.h"

// An action server on this machine for one client at a time. It takes its turn in the test's own thread, since pooled
// records belong to one thread.
class ActionServer {
 public:
  explicit ActionServer(const Pelmo::MessageCatalogue& catalogue);
  ~ActionServer();

  int Port() const { return port_; }
  // Accepts, reads and answers what is there.
  void Step();
  void Send(const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) { Send(frames.Pack(header, data)); }
  void Send(std::string_view bytes);
  void Cut() { connection_ = {}; }
  bool HasClient() const { return bool(connection_); }

  Pelmo::MessageFrames frames;
  bool isSilent = false;          // accepts and reads nothing
  std::vector<uint32_t> received; // message indices
  size_t receivedBytes = 0;

 private:
  void Accept();
  void Read();

  int listener_;
  int port_;
  Pelmo::TcpSocket connection_;
  std::string bytes_;
};
