/*
 * Runs a small HTTP server on one thread. The constructor opens the listening socket and a pipe,
 * then starts Serve, which polls the pipe, the listener and each open connection. Bytes gather for
 * each connection until Read finds whole requests in them, hands these to the callback and sends
 * back what it returns. The callback runs on the server's thread, so what it shares with a test
 * needs care.
 */
#include "LoopbackServer.h"

#include <vector>

#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {
namespace {

// How long the first request in the received bytes is; 0 while it isn't whole.
size_t RequestLength(const std::string& received) {
  size_t head = received.find("\r\n\r\n");
  if (head == received.npos) return 0;
  size_t length = head + 4;
  size_t header = received.find("Content-Length: ");
  // Without the header find gives npos, which is not below head, and the request ends at the blank
  // line. With head at 50 and "Content-Length: 7" the length is 50 + 4 + 7 = 61.
  if (header < head) length += std::stoul(received.substr(header + 16));
  return received.size() >= length ? length : 0;
}

} // namespace

LoopbackServer::LoopbackServer(Answer answer) : answer_(std::move(answer)) {
  listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address = {.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
  socklen_t size = sizeof address;
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  if (bind(listener_, plain, size) != 0 || listen(listener_, 64) != 0 || pipe2(stop_, O_CLOEXEC) != 0) abort();
  // Port 0 let the system choose a free one; this asks which.
  getsockname(listener_, plain, &size);
  port_ = ntohs(address.sin_port);
  thread_ = std::thread(&LoopbackServer::Serve, this);
}

LoopbackServer::~LoopbackServer() {
  // Closing the writing end wakes poll with a hang-up on the other end, which ends Serve. The
  // descriptors it polls are closed after the join.
  close(stop_[1]);
  thread_.join();
  close(stop_[0]);
  close(listener_);
}

void LoopbackServer::Serve() {
  std::vector<pollfd> watched = {{stop_[0], POLLIN, 0}, {listener_, POLLIN, 0}};
  std::map<int, std::string> received;
  while (poll(watched.data(), watched.size(), -1) > 0 && !watched[0].revents) {
    if (watched[1].revents) watched.push_back({accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC), POLLIN, 0});
    for (size_t i = 2; i < watched.size(); i++) {
      int connection = watched[i].fd;
      if (!watched[i].revents || Read(connection, received[connection])) continue;
      close(connection);
      // The system may give the same number to the next connection, which must not inherit these
      // bytes.
      received.erase(connection);
      // The next connection moves into this place, so i steps back to visit it too.
      watched.erase(watched.begin() + long(i--));
    }
  }
  for (size_t i = 2; i < watched.size(); i++) close(watched[i].fd);
}

// False when the connection is over.
bool LoopbackServer::Read(int connection, std::string& received) {
  char bytes[16384];
  ssize_t got = recv(connection, bytes, sizeof bytes, 0);
  if (got <= 0) return false;
  received.append(bytes, size_t(got));
  // One recv may bring several requests, or part of one; an unfinished rest waits in received for
  // the next call.
  while (size_t length = RequestLength(received)) {
    std::string answer = answer_(received.substr(0, length));
    received.erase(0, length);
    if (answer == HangUp) return false;
    for (size_t sent = 0; sent < answer.size();) {
      // send may take fewer bytes than offered, and MSG_NOSIGNAL turns a vanished client into an
      // error instead of a signal that ends the process.
      ssize_t part = send(connection, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
      if (part <= 0) return false;
      sent += size_t(part);
    }
    if (answer.find("Connection: close") != answer.npos) return false;
  }
  return true;
}

} // namespace engine
