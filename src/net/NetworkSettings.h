#pragma once

#include <string>
#include <vector>

#include "engine/base/Replaceable.h"

// What the network must know of this installation. This class answers from its own fields, which suit the servers on
// this machine; the game puts one in its place that reads its settings.
class NetworkSettings : public engine::Replaceable<NetworkSettings> {
 public:
  virtual ~NetworkSettings() = default;

  virtual bool IsUuidRegistered() { return false; }  // the login server knows this device
  virtual std::string PushToken() { return ""; }     // empty until the push service has given one
  virtual std::string AdvertisingId() { return ""; } // empty until known
  virtual bool IsTrackingEnabled() { return false; } // the player lets advertisers know this device
  virtual std::string TerminalId() { return AdvertisingId(); }

  std::vector<std::string> plainHttpHosts;    // may be spoken to over plain http, as this machine always may
  std::string hashTokenSalt = "local-server"; // 12 characters that the login server shares
  // Where the account service is, by what the login server's entry asks for; empty where there is none.
  std::string accountServiceAddress;
  std::string accountServiceTestAddress;
};
