/*
 * Plays the server's end of a TCP connection on the loopback address, on a port that the system
 * picks. Nothing happens between calls of Step: each one takes a waiting client, gathers its bytes
 * in bytes_ and unpacks whole frames from the front. The index of an unpacked message goes to
 * received, and a Ping is answered with a Pong.
 */
#include "ActionServer.h"

#include <cstdlib>

#include <netinet/in.h>
#include <poll.h>
#include <unistd.h>

#include "net/action/messages/CommonMsgPackGen.h"

using Pelmo::MessageFrames;

ActionServer::ActionServer(const Pelmo::MessageCatalogue& catalogue)
    : frames(catalogue), listener_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in address = {.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
  socklen_t size = sizeof address;
  const int small = 1 << 16; // what the system takes for a server that doesn't read
  // Comes before listen because accepted sockets inherit their buffer size from the listener.
  setsockopt(listener_, SOL_SOCKET, SO_RCVBUF, &small, sizeof small);
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  if (bind(listener_, plain, size) != 0 || listen(listener_, 8) != 0) std::abort();
  getsockname(listener_, plain, &size);
  port_ = ntohs(address.sin_port);
}

ActionServer::~ActionServer() {
  close(listener_);
}

void ActionServer::Step() {
  if (isSilent) return;
  Accept();
  if (connection_) Read();
}

void ActionServer::Accept() {
  // With a timeout of 0 the test's thread never waits here for a client.
  pollfd waiting = {listener_, POLLIN, 0};
  if (poll(&waiting, 1, 0) <= 0) return;
  connection_ = Pelmo::TcpSocket(accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC));
  // A former client's half frame would garble the new one's first.
  bytes_.clear();
}

void ActionServer::Read() {
  std::vector<char> part(1 << 16);
  while (size_t count = connection_.Receive(part)) {
    receivedBytes += count;
    bytes_.append(part.data(), count);
  }
  while (true) {
    MessageFrames::Step step = frames.Unpack(bytes_, true);
    if (step.outcome == MessageFrames::Step::Incomplete) return;
    // Failed frames are cut off too, so the loop reaches the next one.
    bytes_.erase(0, step.length);
    if (step.outcome != MessageFrames::Step::Message) continue;
    received.push_back(step.header.index);
    if (step.header.index == CommonMsgPackGen::Ping::INDEX) Send(step.header, CommonMsgPackGen::Pong());
  }
}

void ActionServer::Send(std::string_view bytes) {
  while (!bytes.empty()) bytes.remove_prefix(connection_.Send(bytes));
}
