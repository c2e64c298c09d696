#pragma once

#include <functional>
#include <map>
#include <string>
#include <thread>

namespace engine {

// Answers web requests on this machine from a thread of its own, until it is destroyed.
class LoopbackServer {
 public:
  // Gets a whole request and answers the bytes to send. An empty answer leaves the client waiting;
  // one with "Connection: close" ends the connection.
  using Answer = std::function<std::string(const std::string& request)>;
  static constexpr const char* HangUp = "hang up"; // the answer that ends the connection without a reply

  explicit LoopbackServer(Answer answer);
  ~LoopbackServer();

  std::string Address(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

 private:
  void Serve();
  bool Read(int connection, std::string& received);

  Answer answer_;
  int listener_ = -1;
  int stop_[2];
  int port_ = 0;
  std::thread thread_;
};

} // namespace engine
