/*
 * Collects clearing functions in a list made at first use, so statics of other files can register
 * early; one that throws doesn't stop the rest.
 */
#include "engine/base/Statics.h"

#include <vector>

#include "engine/base/Tracked.h"

namespace engine {
namespace {

std::vector<void (*)()>& Registered() {
  static std::vector<void (*)()> registered;
  return registered;
}

} // namespace

ClearedOnReset::ClearedOnReset(void (*clear)()) {
  Registered().push_back(clear);
}

void ClearStatics() {
  for (auto clear : Registered()) {
    try {
      clear();
    } catch (...) {
      ReportFailure("reset");
    }
  }
}

} // namespace engine
