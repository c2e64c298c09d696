/*
 * Sets a row of lamps to a number of points, and plays the lighting of those that a battle has
 * added on top of that state.
 */
#include "pages/arena/ArenaLamps.h"

#include <algorithm>

#include "ui/tweens/TweenGroup.h"

// Every lamp is reset first, so one lit earlier goes out if the points no longer reach it. With a
// unit of 10, 25 points light lamps 0 and 1. The unit must not be 0.
void ArenaLamps::Show(int32_t points) const {
  for (size_t i = 0; i < lamps.size(); i++) {
    if (!lamps[i]) continue;
    lamps[i]->StopTweens();
    lamps[i]->ResetTweens();
    if (int32_t(i) >= points / unit) continue;
    lamps[i]->PlayTweens();
    lamps[i]->FinishImmediate();
  }
}

// The lamps are taken by value because a coroutine may outlive what its caller passed.
engine::Task<> ArenaLamps::Light(ArenaLamps self, int32_t now, int32_t gained, bool isFull) {
  const auto all = int32_t(self.lamps.size());
  // With five lamps, a unit of 10, 32 points now and 15 gained, to is 3 and from is 17 / 10 = 1,
  // so lamps 1 and 2 light up. If isFull is set, the points are not looked at and only the last
  // lamp plays.
  const int32_t to = isFull ? all : std::clamp(now / self.unit, 0, all);
  const int32_t from = isFull ? all - 1 : std::clamp((now - gained) / self.unit, 0, to);
  self.Show(from * self.unit);
  const std::vector<engine::Ref<TweenGroup>> lit(self.lamps.begin() + from, self.lamps.begin() + to);
  for (const auto& lamp : lit) {
    if (lamp) lamp->PlayTweens();
  }
  co_await engine::Until(
      [lit] { return std::ranges::none_of(lit, [](const auto& lamp) { return lamp && lamp->isUnderWay(); }); });
}
