#pragma once

#include <string>

namespace LocalNetworkInterface {

// This device's IPv4 address in the network through which it reaches others; empty while there is none.
const std::string& localIp();

} // namespace LocalNetworkInterface
