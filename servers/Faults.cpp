/*
 * Keeps the ordered faults with their request counts and gives a request the first one, in the
 * order given, that is due for its path.
 */
#include "Faults.h"

namespace servers {
namespace {

bool IsAt(const Fault& fault, std::string_view path) {
  return fault.at.empty() || path.ends_with("/" + fault.at) || path.starts_with("/" + fault.at + "/");
}

} // namespace

void Faults::Order(const std::vector<Fault>& faults) {
  faults_.clear();
  for (const Fault& fault : faults) faults_.push_back({fault, {}});
}

Fault Faults::Take(std::string_view path) {
  for (auto ordered = faults_.begin(); ordered != faults_.end(); ++ordered) {
    const Fault fault = ordered->fault;
    if (!IsAt(fault, path)) continue;
    const int32_t number = ++ordered->asked[fault.each ? std::string(path) : ""];
    // With every = 3, requests 3, 6 and 9 meet the fault and times plays no part. Otherwise times
    // = 2 covers two requests, at each path separately if each is set.
    if (fault.every > 0 ? number % fault.every != 0 : fault.each && number > fault.times) continue;
    if (!fault.each && fault.every == 0 && number >= fault.times) faults_.erase(ordered);
    return fault;
  }
  return {};
}

std::vector<Fault> Faults::Waiting() const {
  std::vector<Fault> waiting;
  for (const Ordered& ordered : faults_) waiting.push_back(ordered.fault);
  return waiting;
}

} // namespace servers
