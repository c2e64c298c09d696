#pragma once

#include <chrono>
#include <cstdint>
#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/tasks/Task.h"
#include "net/action/TcpSocket.h"

namespace Pelmo {

using ConnectedCallback = engine::Callback<void(bool is_success)>;

// One TCP connection, stepped from the frame loop: nothing here waits. It may be opened again and again. Derived
// classes make messages of the bytes. Every failure is told to `onCatchException` and then closes the connection.
class TcpByteStreamClient : public engine::Tracked {
 public:
  TcpByteStreamClient() : recvStream_(1024) {}
  TcpByteStreamClient(const TcpByteStreamClient&) = delete;

  engine::Callback<void()> onClosed;
  engine::Callback<void()> onSend; // before each write
  engine::Callback<void(const std::exception& error)> onCatchException;

  bool isTryConnect = false; // from the start of an attempt to its success
  bool offlineMode = false;  // messages are fed in from elsewhere; the socket is not touched
  bool pausePolling = false;

  bool connected() const { return bool(socket_); }
  // Nothing more will come.
  bool IsClosedByPeer() const { return connected() && socket_.HasEnded(); }

  // Closes what is open and connects, within the time that a send may take. The callback hears the outcome, also when
  // the attempt is overtaken by Close or by another attempt.
  engine::Task<> TryConnect(std::string host, int port, ConnectedCallback cb, int send_timeout_msec);
  // Once a frame.
  void Poll();
  void Send(std::string_view data);
  void Close();
  void CatchException(const std::exception& error);
  // For diagnosis: see TcpSocket::State.
  int GetTcpState() const { return socket_.State(); }

 protected:
  using Clock = std::chrono::steady_clock;

  // Counts up whenever a connection ends. Who calls others while reading asks whether it is still the same.
  uint32_t ConnectionSerial() const { return connectionSerial_; }

  // Once a frame while the connection stands, before it is read.
  virtual void OnPoll() {}
  // Gets all bytes that are not used up yet, whenever new ones came; answers how many it has used up.
  virtual size_t OnReceiveStream(std::string_view bytes) { return bytes.size(); }
  // What came is still being worked on. Until that is over, it is no failure that the server has closed the connection.
  virtual bool HasUnhandled() const { return false; }

 private:
  engine::Task<TcpSocket> Connect(std::string host, int port, Clock::time_point end);
  void SendRest();
  bool Receive();

  TcpSocket socket_;
  uint32_t connectionSerial_ = 0;
  std::vector<char> recvStream_; // grows by doubling, never shrinks
  size_t received_ = 0;          // bytes in it
  std::string unsent_;           // what the system did not take at once
  Clock::duration sendTimeout_ = {};
  Clock::time_point sendEnd_;
};

} // namespace Pelmo
