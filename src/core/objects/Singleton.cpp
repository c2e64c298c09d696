#include "core/objects/Singleton.h"

#include <algorithm>
#include <utility>

namespace {

std::vector<void (*)()>& Registered() {
  static std::vector<void (*)()> registered;
  return registered;
}

} // namespace

void SingletonBase::Register(DeleteFunction deleteInstance) {
  if (std::ranges::find(Registered(), deleteInstance) == Registered().end()) Registered().push_back(deleteInstance);
}

void SingletonBase::DeleteAll() {
  engine::RunningGuard running;
  // One that is made while another ends goes too. Two that make each other would do so for ever.
  for (int round = 0; round < 10 && !Registered().empty(); round++) {
    for (DeleteFunction deleteInstance : std::exchange(Registered(), {})) {
      try {
        deleteInstance();
      } catch (...) {
        engine::ReportFailure("reset");
      }
    }
  }
}
