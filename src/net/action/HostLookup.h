#pragma once

#include <memory>
#include <string>
#include <vector>

#include <sys/socket.h>

namespace Pelmo {

struct HostAddress {
  sockaddr_storage bytes;
  socklen_t size;
};

// Looks up the addresses of a host without holding up the frame: names in a thread of their own, numbers at once.
class HostLookup {
 public:
  HostLookup(const std::string& host, int port);

  bool IsOfName() const { return isOfName_; }
  bool IsDone() const;
  // Once it is done; throws std::runtime_error when there are none.
  const std::vector<HostAddress>& Addresses() const;

 private:
  struct Result;
  std::shared_ptr<Result> result_; // a look-up can't be stopped: its thread may outlive who asked
  bool isOfName_ = false;
};

} // namespace Pelmo
