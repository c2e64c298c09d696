#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Connection.h"

namespace servers {

// Serves any number of connections from this machine in the thread that steps it.
class SocketLoop {
 public:
  // Called whenever a client has sent something.
  using Protocol = std::function<void(Connection& connection)>;

  SocketLoop() = default;
  ~SocketLoop();
  SocketLoop(const SocketLoop&) = delete;
  SocketLoop& operator=(const SocketLoop&) = delete;

  // 0 takes any free port. Answers the port; throws std::system_error when it can't be had.
  int Listen(int port, Protocol protocol);

  // Does what there is to do. When there is nothing, it waits for so long at most.
  void Step(double seconds);

 private:
  static constexpr size_t MaxConnections = 256;

  struct Listener {
    int file;
    Protocol protocol;
  };
  struct Client {
    std::unique_ptr<Connection> connection;
    const Listener* listener;
  };
  void Accept(const Listener& listener);
  static bool Serve(Client& client, bool hasNews);

  std::vector<std::unique_ptr<Listener>> listeners_;
  std::vector<Client> clients_;
};

} // namespace servers
