#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <string_view>

#include "net/action/TcpSocket.h"

namespace servers {

// One client of a server here. Made and ended by the SocketLoop.
class Connection {
 public:
  using Clock = std::chrono::steady_clock;

  explicit Connection(int file) : file_(file), socket_(file) {}

  std::string received;         // what nobody has taken yet
  std::shared_ptr<void> client; // what the server knows of whom it talks to; ends with the connection

  void Send(std::string_view bytes) { unsent_ += bytes; }
  // What isn't sent yet leaves so much later.
  void HoldBack(double seconds);
  void HoldBackForGood() { sendAt_ = Clock::time_point::max(); }
  // Ends it when everything is sent.
  void Close() { isClosing_ = true; }
  bool IsClosing() const { return isClosing_; }

 private:
  friend class SocketLoop;

  bool IsSending() const { return sent_ < unsent_.size(); }
  // Both answer false when the line is dead.
  bool Receive();
  bool Flush();

  int file_; // the socket's
  Pelmo::TcpSocket socket_;
  std::string unsent_;
  size_t sent_ = 0; // of these bytes
  Clock::time_point sendAt_{};
  bool isClosing_ = false;
  Clock::time_point heardAt_ = Clock::now(); // when the client last sent something
};

} // namespace servers
