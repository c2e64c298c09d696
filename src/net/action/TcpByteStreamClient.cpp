/*
 * Runs one TCP connection in small steps. TryConnect closes what is open, lets Connect try the
 * addresses of the host and takes over the socket. From then on Poll sends what is left over,
 * reads what has come and hands it to OnReceiveStream, keeping unused bytes at the front of
 * recvStream_. connectionSerial_ ties it together: Close counts it up, so code that has waited or
 * called others compares it with its remembered number before it touches shared state.
 */
#include "net/action/TcpByteStreamClient.h"

#include <cstring>
#include <stdexcept>
#include <system_error>

namespace Pelmo {
namespace {

// What one poll reads at most; the rest waits in the system. Larger than any frame.
constexpr size_t MaxReceived = size_t(32) << 20;

// A std::system_error is also a std::runtime_error, so Poll catches it with the rest.
std::system_error TimedOut(const char* step) {
  return {std::make_error_code(std::errc::timed_out), step};
}

} // namespace

engine::Task<> TcpByteStreamClient::TryConnect(std::string host, int port, ConnectedCallback cb,
                                               int send_timeout_msec) {
  Close();
  isTryConnect = true;
  // Read after Close has counted up: if that went from 4 to 5, this attempt is 5, and an older one
  // still waiting with 4 finds itself overtaken.
  const uint32_t attempt = connectionSerial_;
  const Clock::duration timeout = std::chrono::milliseconds(send_timeout_msec);
  try {
    TcpSocket socket = co_await Connect(std::move(host), port, Clock::now() + timeout);
    // An overtaken attempt leaves its socket in the local variable, which closes it.
    if (attempt == connectionSerial_) {
      socket_ = std::move(socket);
      sendTimeout_ = timeout;
      isTryConnect = false;
    }
  } catch (const std::exception& error) {
    // CatchException closes, which would tear down the newer attempt if an overtaken one got here.
    if (attempt == connectionSerial_) CatchException(error);
  }
  // connected() alone could be true through a newer attempt.
  cb(connected() && attempt == connectionSerial_);
}

// Tries the addresses of the host one after the other; each gets its share of the time that is left.
engine::Task<TcpSocket> TcpByteStreamClient::Connect(std::string host, int port, Clock::time_point end) {
  const uint32_t attempt = connectionSerial_;
  auto isOver = [this, attempt](Clock::time_point when) {
    return attempt != connectionSerial_ || Clock::now() >= when;
  };
  const HostLookup lookup(host, port);
  if (lookup.IsOfName()) co_await engine::NextFrame(); // however fast it is found: never within the caller's call
  // Also ends when the attempt is overtaken; the exception that follows is then dropped in
  // TryConnect.
  co_await engine::Until([&] { return lookup.IsDone() || isOver(end); });
  if (!lookup.IsDone()) throw TimedOut("can't look up the host");

  size_t left = lookup.Addresses().size();
  std::exception_ptr failure;
  for (const HostAddress& address : lookup.Addresses()) {
    // With 9 seconds for three addresses the first gets 3; if it fails at once, the second gets
    // 4.5, and the last gets all that is left.
    const Clock::time_point shareEnd = Clock::now() + (end - Clock::now()) / int(left--);
    try {
      TcpSocket socket(address);
      bool isConnected = false;
      // A socket that is connected wins over a time that has just run out.
      co_await engine::Until([&] { return (isConnected = socket.IsConnected()) || isOver(shareEnd); });
      if (!isConnected) throw TimedOut("can't connect");
      co_return socket;
    } catch (const std::system_error&) {
      failure = std::current_exception();
    }
    if (isOver(end)) break;
  }
  std::rethrow_exception(failure);
}

void TcpByteStreamClient::Poll() {
  if (pausePolling || !(offlineMode || connected())) return;
  engine::RunningGuard running;
  OnPoll();
  // OnPoll may have closed the connection.
  if (offlineMode || !connected()) return;
  try {
    SendRest();
    if (!Receive()) {
      // Asked only when nothing was read, so the last bytes are handed on before the end is told.
      if (IsClosedByPeer() && !HasUnhandled()) throw std::runtime_error("the server closed the connection");
      return;
    }
  } catch (const std::runtime_error& error) {
    return CatchException(error);
  }

  const uint32_t connection = connectionSerial_;
  const size_t consumed = OnReceiveStream({recvStream_.data(), received_});
  // After a Close received_ is 0, and subtracting would wrap around.
  if (connection != connectionSerial_) return;
  received_ -= consumed;
  // The ranges may overlap: with 10 bytes and 4 used up, bytes 4 to 9 move to 0 to 5.
  std::memmove(recvStream_.data(), recvStream_.data() + consumed, received_);
}

// False when there is nothing new.
bool TcpByteStreamClient::Receive() {
  const size_t before = received_;
  while (received_ < MaxReceived) {
    // Without room the socket would be asked for 0 bytes, which looks like nothing new. Doubling
    // from 1024 reaches MaxReceived exactly.
    if (received_ == recvStream_.size()) recvStream_.resize(recvStream_.size() * 2);
    const size_t count = socket_.Receive({recvStream_.data() + received_, recvStream_.size() - received_});
    if (count == 0) break;
    received_ += count;
  }
  return received_ > before;
}

void TcpByteStreamClient::Send(std::string_view data) {
  if (!connected()) return CatchException(std::runtime_error("NetworkStream can not write."));
  onSend();
  try {
    // While older bytes wait, new ones must queue behind them.
    if (unsent_.empty()) {
      data.remove_prefix(socket_.Send(data));
      sendEnd_ = Clock::now() + sendTimeout_;
    }
    unsent_ += data;
  } catch (const std::system_error& error) {
    CatchException(error);
  }
}

void TcpByteStreamClient::SendRest() {
  if (unsent_.empty()) return;
  const size_t sent = socket_.Send(unsent_);
  unsent_.erase(0, sent);
  // Each progress renews the time, so it limits a standstill, not the whole transfer.
  if (sent > 0) sendEnd_ = Clock::now() + sendTimeout_;
  if (Clock::now() >= sendEnd_) throw TimedOut("can't send");
}

void TcpByteStreamClient::CatchException(const std::exception& error) {
  onCatchException(error);
  Close();
}

void TcpByteStreamClient::Close() {
  connectionSerial_++;
  // The assignment swaps, so the temporary closes the old socket at the end of this line.
  socket_ = TcpSocket();
  received_ = 0;
  unsent_.clear();
  // Called last and also when nothing was open; listeners meet an emptied client.
  onClosed();
}

} // namespace Pelmo
