/*
 * Resolves a host in two steps: first as a numeric address on the calling thread, then, if it is a
 * name, on a detached thread. Both fill one shared Result; callers poll IsDone before they read
 * the addresses.
 */
#include "net/action/HostLookup.h"

#include <atomic>
#include <cstring>
#include <stdexcept>
#include <thread>

#include <netdb.h>

namespace Pelmo {

struct HostLookup::Result {
  void Find(const std::string& host, const std::string& port, int flags) {
    addrinfo wanted = {};
    wanted.ai_socktype = SOCK_STREAM;
    wanted.ai_flags = flags | AI_NUMERICSERV;
    addrinfo* found = nullptr;
    error = getaddrinfo(host.c_str(), port.c_str(), &wanted, &found);
    if (error != 0) return;
    for (addrinfo* one = found; one; one = one->ai_next) {
      HostAddress& address = addresses.emplace_back();
      // The storage type has room for an address of either family, so the real size is kept beside
      // it.
      std::memcpy(&address.bytes, one->ai_addr, one->ai_addrlen);
      address.size = one->ai_addrlen;
    }
    freeaddrinfo(found);
  }

  std::atomic<bool> isDone = false;
  int error = 0;
  std::vector<HostAddress> addresses;
};

HostLookup::HostLookup(const std::string& host, int port) : result_(std::make_shared<Result>()) {
  result_->Find(host, std::to_string(port), AI_NUMERICHOST);
  // EAI_NONAME here means that the text is no numeric address. Success or another error is already
  // final.
  if (result_->error != EAI_NONAME) {
    result_->isDone = true;
    return;
  }
  isOfName_ = true;
  std::thread([result = result_, host, port = std::to_string(port)] {
    result->Find(host, port, 0);
    // Stored last: whoever sees true also sees the finished error and addresses.
    result->isDone = true;
  }).detach();
}

bool HostLookup::IsDone() const {
  return result_->isDone;
}

const std::vector<HostAddress>& HostLookup::Addresses() const {
  if (result_->error != 0)
    throw std::runtime_error(std::string("the host is unknown: ") + gai_strerror(result_->error));
  return result_->addresses;
}

} // namespace Pelmo
