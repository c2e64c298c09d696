#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Settings.h"

namespace servers {

// The faults that were ordered, and who meets them.
class Faults {
 public:
  void Order(const std::vector<Fault>& faults);
  // What goes wrong with the request that comes in at this path.
  Fault Take(std::string_view path);
  // Those that still wait for their requests.
  std::vector<Fault> Waiting() const;

 private:
  struct Ordered {
    Fault fault;
    std::map<std::string, int32_t, std::less<>> asked; // so many requests, by what the fault tells apart
  };
  std::vector<Ordered> faults_;
};

} // namespace servers
