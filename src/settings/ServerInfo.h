#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"

// A login server with which the game can be played.
struct ServerInfo {
  std::string name; // by which the entry is chosen
  std::string phpPath;
  std::string phpHost;
  std::string phpPort;
  std::vector<std::string> certificatePubKeyList; // those that its certificate may have; empty for any trusted one
  bool isGavrinProduction = false;                // it goes with the account service itself, not with that for tests
  bool isDisableDebugTable = false;
  bool isSecure = false; // by https, though on another port; never stored

  // Of an address such as "http://host:port/path".
  static ServerInfo FromAddress(std::string_view url);

  bool isHttps() const { return phpPort == "443" || isSecure; }

  DESCRIBE(ServerInfo, name, phpPath, phpHost, phpPort, certificatePubKeyList, isGavrinProduction, isDisableDebugTable)
};

namespace ServerInfoEx {

// Names no server at all: the game is played without one.
inline bool IsStandalone(const ServerInfo& info) {
  return info.phpHost.empty() && info.phpPath.empty() && info.phpPort.empty();
}

} // namespace ServerInfoEx

// Which entry of the server list this build of the program plays with. It is one of the program's own resources.
struct AppServerInfo {
  std::string defaultServerName;

  // Empty when the program has no such resource.
  static AppServerInfo Load();

  DESCRIBE(AppServerInfo, defaultServerName)
};
