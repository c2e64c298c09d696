/*
 * Serves listening sockets and their clients in one thread by poll. Each Step waits for news, lets
 * Serve read, answer and flush for the clients, and accepts newcomers last. A client for whom
 * Serve answers false is erased together with its Connection. Clients point to their Listener,
 * which therefore lives behind a unique_ptr that a growing vector doesn't move.
 */
#include "SocketLoop.h"

#include <algorithm>
#include <cerrno>
#include <cmath>
#include <stdexcept>
#include <system_error>

#include <fcntl.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace servers {

SocketLoop::~SocketLoop() {
  for (const auto& listener : listeners_) close(listener->file);
}

int SocketLoop::Listen(int port, Protocol protocol) {
  if (port > 65535) throw std::invalid_argument("there is no port " + std::to_string(port));
  const int file = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  // From here on the destructor closes the file, even when the throw below ends this call.
  listeners_.push_back(std::make_unique<Listener>(Listener{file, std::move(protocol)}));
  // Otherwise accept4 could block when a client has left again after poll.
  fcntl(file, F_SETFL, O_NONBLOCK);
  const int on = 1; // the port of a server that has just ended is free at once
  setsockopt(file, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in address = {};
  address.sin_family = AF_INET;
  address.sin_port = htons(uint16_t(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  // getsockname tells which port the system chose for port 0.
  if (bind(file, plain, size) != 0 || listen(file, 64) != 0 || getsockname(file, plain, &size) != 0) {
    throw std::system_error(errno, std::generic_category(), "can't listen on port " + std::to_string(port));
  }
  return ntohs(address.sin_port);
}

void SocketLoop::Step(double seconds) {
  const auto now = Connection::Clock::now();
  std::vector<pollfd> watched;
  for (const auto& listener : listeners_) watched.push_back({listener->file, POLLIN, 0});
  for (const Client& client : clients_) {
    const Connection& connection = *client.connection;
    const bool isHeldBack = connection.sendAt_ > now;
    const bool isWaiting = connection.IsSending() || connection.isClosing_;
    if (isWaiting && isHeldBack) {
      seconds = std::min(seconds, std::chrono::duration<double>(connection.sendAt_ - now).count());
    }
    // Asking for POLLOUT while bytes are held back would make poll return at once, over and over.
    watched.push_back({connection.file_, short(POLLIN | (isWaiting && !isHeldBack ? POLLOUT : 0)), 0});
  }
  // Rounded up, since 0.4 ms cut to 0 would spin until the moment has come.
  if (poll(watched.data(), watched.size(), int(std::ceil(seconds * 1000))) < 0) return; // a signal

  auto news = watched.begin() + ptrdiff_t(listeners_.size());
  // The clients follow the listeners in watched, in the same order, so news keeps step with them.
  // Accept has to wait until afterwards, as newcomers have no entry there.
  std::erase_if(clients_, [&](Client& client) { return !Serve(client, (news++)->revents & ~POLLOUT); });
  for (size_t i = 0; i < listeners_.size(); i++) {
    if (watched[i].revents) Accept(*listeners_[i]);
  }
}

bool SocketLoop::Serve(Client& client, bool hasNews) {
  Connection& connection = *client.connection;
  if (hasNews) {
    if (!connection.Receive()) return false;
    // A closing connection is still read, to notice a dead line, but its requests are no longer
    // served.
    if (!connection.IsClosing()) client.listener->protocol(connection);
  }
  return connection.Flush();
}

void SocketLoop::Accept(const Listener& listener) {
  const int file = accept4(listener.file, nullptr, nullptr, SOCK_CLOEXEC);
  if (file < 0) return;                    // it has left again
  if (clients_.size() == MaxConnections) { // who has been silent for longest makes room
    clients_.erase(std::ranges::min_element(clients_, {}, [](const Client& one) { return one.connection->heardAt_; }));
  }
  clients_.push_back({std::make_unique<Connection>(file), &listener});
}

} // namespace servers
