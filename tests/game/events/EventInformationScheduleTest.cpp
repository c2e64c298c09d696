/*
 * Checks which stage of an event GetScheduleType reports at a given hour. Each expectation goes
 * through After, which sets the clock anew and asks with the setting as the test has left it, so
 * the options add up from one step to the next. Where several stages fit, the last day goes before
 * the countdown and the countdown before the latter half.
 */
#include "data/time/SvTime.h"
#include "game/events/EventInformationSchedule.h"
#include "tests/data/player/PlayerDataTest.h"

using enum EventInformationScheduleType;

namespace {

constexpr int64_t dayChange = 1'704'052'800; // 2024-01-01 5:00 in the game's time zone

struct EventInformationScheduleTest : PlayerDataTest {
  static constexpr int64_t hour = 3600, day = 24 * hour;

  // So many hours after the event has begun at noon; it lasts until midnight of its eighth day.
  EventInformationScheduleType After(double hours) {
    const int64_t start = dayChange + 7 * hour, now = start + int64_t(hours * hour);
    clock.unixTime = double(now);
    SvTime::Setup(now);
    return EventInformationSchedule::GetScheduleType({.start_time = start, .end_time = dayChange + 7 * day + 19 * hour},
                                                     setting);
  }

  EventInformationSetting setting{.enable = true};
};

} // namespace

TEST_F(EventInformationScheduleTest, TellsHowFarTheEventIs) {
  EXPECT_EQ(After(1), Open);
  EXPECT_EQ(After(-1), None);
  // The event lasts 180 hours, from noon to midnight seven days later, and 7.5 * 24 is just that:
  // the end itself no longer belongs to it.
  EXPECT_EQ(After(7.5 * 24), None);
  EXPECT_EQ(After(7.4 * 24), Open) << "nothing else is asked for";

  setting.halftime = true;
  // Days change at 5:00, which is 17 hours after the start and then each 24 hours. The fourth day
  // thus begins at hour 65, the sixth at 113 and the eighth at 161, and the hours tried lie on
  // both sides of these.
  EXPECT_EQ(After(64), Open) << "the last hour of the third day";
  EXPECT_EQ(After(66), Latter) << "seven days, of which three are half";
  setting.countdown = 3;
  EXPECT_EQ(After(112), Latter);
  EXPECT_EQ(After(114), CountDown) << "the sixth day of eight";
  EXPECT_EQ(After(162), CountDown);
  setting.lastday = true;
  EXPECT_EQ(After(160), CountDown);
  EXPECT_EQ(After(162), Last);

  setting.enable = false;
  EXPECT_EQ(After(1), None);
}
