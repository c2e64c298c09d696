/*
 * Wraps a POSIX stream socket that is set to non-blocking before it connects. The constructor only
 * begins to connect; the owner then asks IsConnected until it is true or throws. After that Send
 * and Receive move what is possible now, and errors that are not just a matter of waiting become
 * std::system_error.
 */
#include "net/action/TcpSocket.h"

#include <cerrno>
#include <system_error>

#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

namespace Pelmo {
namespace {

[[noreturn]] void Fail(int error, const char* step) {
  throw std::system_error(error, std::generic_category(), step);
}

// The outcome of a call that must not wait.
size_t CountOf(ssize_t result, const char* step) {
  if (result >= 0) return size_t(result);
  // Nothing is lost in these cases; the caller tries again later.
  if (errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR) return 0;
  Fail(errno, step);
}

} // namespace

// The delegated constructor has finished by the time connect is called, so the destructor closes
// the file even if Fail throws here.
TcpSocket::TcpSocket(const HostAddress& address)
    : TcpSocket(socket(address.bytes.ss_family, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  const int result = connect(file_, reinterpret_cast<const sockaddr*>(&address.bytes), address.size);
  // In both excepted cases the system goes on connecting by itself.
  if (result != 0 && errno != EINPROGRESS && errno != EINTR) Fail(errno, "can't connect");
}

TcpSocket::TcpSocket(int file) : file_(file) {
  if (file_ < 0) Fail(errno, "can't open a connection");
  const int on = 1;
  fcntl(file_, F_SETFD, FD_CLOEXEC);
  fcntl(file_, F_SETFL, fcntl(file_, F_GETFL) | O_NONBLOCK);
  setsockopt(file_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
#ifdef SO_NOSIGPIPE
  setsockopt(file_, SOL_SOCKET, SO_NOSIGPIPE, &on, sizeof on);
#endif
}

TcpSocket::~TcpSocket() {
  if (file_ >= 0) close(file_);
}

bool TcpSocket::IsConnected() const {
  // The socket becomes writable when connecting has succeeded or failed; SO_ERROR tells which.
  pollfd state = {file_, POLLOUT, 0};
  if (poll(&state, 1, 0) <= 0) return false;
  int error = 0;
  socklen_t size = sizeof error;
  if (getsockopt(file_, SOL_SOCKET, SO_ERROR, &error, &size) != 0) error = errno;
  if (error != 0) Fail(error, "can't connect");
  return true;
}

size_t TcpSocket::Send(std::string_view bytes) const {
#ifdef MSG_NOSIGNAL
  // Writing to a connection that is gone then gives EPIPE instead of a signal that ends the
  // process.
  const int flags = MSG_NOSIGNAL;
#else
  const int flags = 0;
#endif
  return CountOf(send(file_, bytes.data(), bytes.size(), flags), "can't send");
}

size_t TcpSocket::Receive(std::span<char> bytes) const {
  return CountOf(recv(file_, bytes.data(), bytes.size(), 0), "can't receive");
}

bool TcpSocket::HasEnded() const {
  char next;
  // MSG_PEEK leaves the byte for Receive. An open line without data gives -1, not 0.
  return recv(file_, &next, 1, MSG_PEEK) == 0;
}

int TcpSocket::State() const {
#ifdef TCP_INFO
  tcp_info info = {};
  socklen_t size = sizeof info;
  if (file_ >= 0 && getsockopt(file_, IPPROTO_TCP, TCP_INFO, &info, &size) == 0) return info.tcpi_state;
#endif
  return 0;
}

} // namespace Pelmo
