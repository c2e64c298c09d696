#include "stage/rig/SwingerWind.h"

#include "engine/device/Clock.h"
#include "stage/rig/SwingerRoot.h"

namespace Kavik {

void SwingerWind::OnFrame() {
  if (curve.keys.empty() || SwingerRoot::isAllDisable()) return;
  constexpr float day = 86400; // beyond it a float would no longer tell the frames apart
  time_ += engine::Clock::Current().FrameTime() * timeScale;
  if (time_ >= day) time_ = 0;
  windForce = Object().Forward() * strength * curve.Evaluate(time_);
}

} // namespace Kavik
