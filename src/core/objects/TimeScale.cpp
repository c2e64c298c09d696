#include "core/objects/TimeScale.h"

#include <map>

#include "engine/base/Statics.h"
#include "engine/device/Clock.h"

namespace TimeScale {
namespace {

std::map<int, float> requests;

void Apply() {
  engine::Clock::Current().SetTimeScale(requests.empty() ? 1 : requests.rbegin()->second);
}

// A game that is reset while a battle is paused must not start up standing still.
const engine::ClearedOnReset cleared(&Clear);

} // namespace

void Change(int id, float timeScale) {
  requests[id] = timeScale;
  Apply();
}

void Restore(int id) {
  requests.erase(id);
  Apply();
}

void Clear() {
  requests.clear();
  Apply();
}

} // namespace TimeScale
