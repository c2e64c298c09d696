/*
 * Shows battery level and local time, looking at both on each frame but writing texts only when a
 * value has changed.
 */
#include "shared/menus/BatteryTimeInfo.h"

#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "ui/Widgets.h"

void BatteryTimeInfo::OnFrame() {
  constexpr float unknownLevel = 0.5f;
  float level = engine::Device::Current().BatteryLevel();
  // A negative level counts as unknown and is shown as half.
  if (level < 0) level = unknownLevel;
  if (level != shownLevel_) {
    shownLevel_ = level;
    SetText(txt_Battery, Words("battery_time_info", 1, level * 100));
    const float thirds = level * 3;
    for (size_t i = 0; i < go_Levels.size(); i++) {
      // A level of 0.5 gives 1.5, which lights the first two.
      Show(go_Levels[i], thirds > float(i));
    }
  }

  const engine::Clock& clock = engine::Clock::Current();
  const double now = clock.UnixTime();
  // Minutes since local midnight: 13:05 is 785.
  const int minute = int((int64_t(now) + clock.ZoneOffset(now)) / 60 % (24 * 60));
  if (minute == shownMinute_) return;
  shownMinute_ = minute;
  SetText(txt_Time, engine::Format("{0}:{1:D2}", minute / 60, minute % 60));
}
