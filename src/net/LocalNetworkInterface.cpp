#include "net/LocalNetworkInterface.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace LocalNetworkInterface {
namespace {

// Aims a datagram socket at an address far away. Nothing is sent, but the system chooses the interface.
std::string FindAddress() {
  const int chooser = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
  if (chooser < 0) return "";
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(9);
  inet_pton(AF_INET, "192.0.2.1", &address.sin_addr); // belongs to nobody

  char text[INET_ADDRSTRLEN] = "";
  socklen_t size = sizeof address;
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  if (connect(chooser, plain, size) == 0 && getsockname(chooser, plain, &size) == 0) {
    inet_ntop(AF_INET, &address.sin_addr, text, sizeof text);
  }
  close(chooser);
  return text;
}

} // namespace

const std::string& localIp() {
  static std::string address;
  if (address.empty()) address = FindAddress();
  return address;
}

} // namespace LocalNetworkInterface
