// Plays the game's servers on this machine.
#include <csignal>
#include <cstdio>
#include <exception>

#include <unistd.h>

#include "BalanceTable.h"
#include "ContentCheck.h"
#include "LocalServers.h"
#include "engine/base/Log.h"
#include "engine/program/CommandLine.h"

namespace {

// Written by the signal handler and read by the loop in Run; a handler may do little more than set
// a variable of this type.
volatile std::sig_atomic_t isEnding = 0;

// Until a signal ends it, or the parent has gone when one is given. That may have been before this program was up,
// which is why it can't find out itself who that was.
void Run(servers::LocalServers& servers, pid_t parent) {
  for (int signal : {SIGTERM, SIGINT}) std::signal(signal, [](int) { isEnding = 1; });
  std::printf("%s\n", engine::ToJson(servers.Where()).c_str());
  // Into a pipe the output is buffered, and whoever waits for the addresses wouldn't see them
  // while the loop runs.
  std::fflush(stdout);
  constexpr double untilNextLook = 0.25; // for a signal that came just before the waiting, and for the parent
  while (!isEnding && (parent == 0 || getppid() == parent)) servers.Step(untilNextLook);
}

} // namespace

// Does one of three jobs: checks the samples, prints the balance, or runs the servers until Run
// returns. When both --check and --balance are given, the check is done and the balance isn't. An
// exception from any of them becomes one line on stderr and status 1.
int main(int argumentCount, char** arguments) try {
  servers::LocalServers::Options options;
  std::string orders;
  int parent = 0;
  bool isCipherOn = false, isCheck = false, isVerbose = false;
  engine::CommandLine line("servers",
                           "Plays the game's servers on this machine: login, social, action and bundles.\n"
                           "When ready it prints their addresses as one line of JSON.");
  line.AddNumber("--port", "for all but the action server; default: 0, any free one", options.port, 0);
  line.AddNumber("--action-port", "for the action server; default: 0, any free one", options.actionPort, 0);
  line.AddText("--state", "FILE", "keeps the players; default: they are forgotten", options.state);
  // The help quotes the default out of options, so the two can't differ. The text is joined here,
  // before Read can put something else into the field.
  line.AddText("--content", "FOLDER", "the servers' samples; default: " + options.content, options.content);
  line.AddText("--bundles", "FOLDER", "what the packer made for the server; default: " + options.bundles,
               options.bundles);
  line.AddFlag("--grown", "new players have played for months, see grown_player.json", options.grown);
  line.AddFlag("--cipher", "enciphers what the client and the social server say", isCipherOn);
  line.AddText("--orders", "JSON", "what the control address takes, see content/README.md", orders);
  // With 0 Run doesn't look for a parent at all.
  line.AddNumber("--with-parent", "ends with the process N, which has started it: in a script $$", parent);
  servers::BalanceOptions balance;
  line.AddText("--balance", "KEY", "prints how such battles go, 100010304 or all, and ends", balance.keys);
  line.AddNumber("--fights", "of each; default: 40", balance.fights);
  line.AddNumber("--behind", "so many levels is the party below the battle's", balance.behind);
  line.AddFlag("--check", "tells what is wrong with the servers' samples and tables, and ends", isCheck);
  line.AddFlag("--verbose", "logs every request", isVerbose);
  int status = 0;
  // The variables were handed over by reference above and hold the user's choices only after this
  // call.
  if (!line.Read(argumentCount, arguments, status)) return status;
  if (isVerbose) engine::lowestLogLevel = engine::LogLevel::Debug;

  if (isCheck) {
    const std::vector<std::string> faults = servers::CheckContent(options.content);
    for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
    // The status lets a script tell whether there were faults without reading them.
    return faults.empty() ? 0 : 1;
  }
  if (!balance.keys.empty()) {
    servers::PrintBalance(options.content, balance);
    return 0;
  }

  servers::Orders given{.cipher = isCipherOn};
  if (!orders.empty()) {
    // The JSON is read into orders that already carry the --cipher flag. Text that can't be read
    // ends the program before any server has been made.
    if (engine::ReadResult result = engine::FromJson(orders, given); !result) {
      throw std::runtime_error("--orders: " + result.error);
    }
  }
  servers::LocalServers servers(options);
  // Given before Run prints the addresses, so that the orders are there before a client can know
  // where to connect.
  servers.Order(given);
  Run(servers, parent);
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "servers: %s\n", error.what());
  return 1;
}
