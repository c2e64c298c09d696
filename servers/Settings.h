#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Description.h"

namespace servers {

// Where the servers are. The program prints it as one line of JSON when it is ready.
struct Addresses {
  std::string login;
  std::string accounts; // the account service, which gives the cipher's key
  std::string social;
  std::string action; // host:port
  std::string bundles;
  std::string web; // the game's pages
  std::string control;
  DESCRIBE(Addresses, login, accounts, social, action, bundles, web, control)
};

// What goes wrong with requests, to see how the client takes it.
struct Fault {
  // The last part of their path, "Connect" or "login.php", or the first, "bundles"; empty for any. Messages to the
  // action server have their number, "12130".
  std::string at;
  int32_t times = 1; // so many of them
  // These last until other faults are ordered:
  bool each = false; // the first `times` requests at each path there, so that every method meets it
  int32_t every = 0; // each third request when it is 3; with `each`, of those at each path

  // The request is not carried out.
  bool lost = false;  // the connection ends
  int32_t status = 0; // this HTTP status is the reply
  int32_t error = 0;  // it is refused with this result, such as -100 for maintenance
  int32_t refuse = 0; // the player gets a warning with this result, such as -1

  // It is carried out, but the reply
  int32_t warning = 0;     // has a warning with this result in place of the record
  bool new_cookie = false; // changes the session key
  bool gzip = false;       // is packed
  int32_t megabytes = 0;   // has blanks behind it, so that it gets this large
  bool half = false;       // ends in its middle, with the connection
  bool hangup = false;     // is only the end of the connection
  bool silent = false;     // never comes
  double late = 0;         // comes so many seconds later
  bool garbage = false;    // has bytes before it that mean nothing; only of the action server

  DESCRIBE(Fault, at, times, each, every, lost, status, error, refuse, warning, new_cookie, gzip, megabytes, half,
           hangup, silent, late, garbage)
};

// What can be changed while the servers run. Whatever is left out stays as it is.
struct Orders {
  std::optional<int32_t> patch_version; // announced from now on
  std::optional<bool> cipher;           // for the next logins
  std::optional<int64_t> clock;         // seconds by which the servers' time is ahead of this machine's
  std::optional<std::vector<Fault>> faults;
  DESCRIBE(Orders, patch_version, cipher, clock, faults)
};

} // namespace servers
