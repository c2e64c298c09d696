#pragma once

#include <optional>
#include <string>
#include <vector>

#include "ActionServer.h"
#include "Common.h"
#include "Faults.h"
#include "servers/http/Http.h"
#include "servers/http/SocketLoop.h"

namespace servers {

// What the control address tells.
struct Report {
  int32_t patch_version = 0;
  bool cipher = false;
  int64_t clock = 0;
  std::vector<Fault> faults;         // those that still wait for their requests
  std::vector<std::string> requests; // the paths that were asked for since the last report
  DESCRIBE(Report, patch_version, cipher, clock, faults, requests)
};

// Login, social and action server, account service, web pages and bundle files on this machine, for one or several
// clients. All but the action server share one port. They live in the thread that steps them, the program's or a
// test's.
class LocalServers {
 public:
  struct Options {
    int port = 0; // 0 for any free one
    int actionPort = 0;
    std::string state; // the file with the players; empty to forget them
    std::string content = "content/server";
    std::string bundles = "build/content/server";
    bool grown = false; // new players begin with grown_player.json, at home
  };

  // Throws std::exception when a port can't be had or the state can't be read.
  explicit LocalServers(const Options& options);

  const Addresses& Where() const { return common_.addresses; }
  void Order(const Orders& orders);
  // Serves whoever asks, or waits so many seconds at most.
  void Step(double seconds) {
    actionServer_.Step();
    loop_.Step(seconds);
  }

 private:
  void Serve(Connection& connection, const HttpRequest& request);
  HttpAnswer Answer(const HttpRequest& request, const Fault& fault);
  HttpAnswer AnswerControl(const HttpRequest& request);

  Common common_;
  std::optional<int32_t> orderedVersion_; // announced in place of the packed one
  const std::string bundles_;
  const std::string pages_;
  Faults faults_;
  std::vector<std::string> requests_;
  ActionServer actionServer_{common_, [this](std::string_view path) { return faults_.Take(path); }};
  SocketLoop loop_;
};

} // namespace servers
