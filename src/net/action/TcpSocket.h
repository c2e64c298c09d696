#pragma once

#include <span>
#include <string_view>
#include <utility>

#include "net/action/HostLookup.h"

namespace Pelmo {

// One end of a TCP connection that never waits and sends small writes at once; closed when it ends.
// Failures of the line throw std::system_error.
class TcpSocket {
 public:
  TcpSocket() = default;
  // Begins to connect.
  explicit TcpSocket(const HostAddress& address);
  // For one that was accepted.
  explicit TcpSocket(int file);
  TcpSocket(TcpSocket&& other) noexcept : file_(std::exchange(other.file_, -1)) {}
  TcpSocket& operator=(TcpSocket&& other) noexcept {
    std::swap(file_, other.file_);
    return *this;
  }
  ~TcpSocket();

  explicit operator bool() const { return file_ >= 0; }
  // Whether the connection that the constructor began stands.
  bool IsConnected() const;

  // Both answer how many bytes went; 0 when none can go now, and when the peer sends no more.
  size_t Send(std::string_view bytes) const;
  size_t Receive(std::span<char> bytes) const;
  // The peer has closed the connection, and all that it sent before is received.
  bool HasEnded() const;

  // The state that the operating system tells, as in its TCP_ESTABLISHED; 0 when there is none.
  int State() const;

 private:
  int file_ = -1;
};

} // namespace Pelmo
