/*
 * Checks calendar dates, time spans, time zones and their text. Conversions to and from local time
 * follow the TZ variable of the process, which a Zone sets for its scope and then puts back, while
 * Now follows the time and offset of a ManualClock. Times outside the range are handled in two
 * ways: parts that name no real date throw, but arithmetic and Unix seconds stop at the first or
 * last moment.
 */
#include <cstdlib>
#include <ctime>

#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/text/DateTime.h"

namespace engine {
namespace {

using namespace std::chrono_literals;

// Moves the device to another time zone for one test.
class Zone {
 public:
  explicit Zone(const char* name) {
    // Copied, because setenv may overwrite the text that getenv points to. An empty optional means
    // that TZ was not set, which differs from set but empty.
    if (const char* old = std::getenv("TZ")) old_ = old;
    Set(name);
  }
  ~Zone() { Set(old_ ? old_->c_str() : nullptr); }

 private:
  static void Set(const char* name) {
    name ? setenv("TZ", name, 1) : unsetenv("TZ");
    // The C library takes up a changed TZ for certain only after this call.
    tzset();
  }
  std::optional<std::string> old_;
};

// In a POSIX zone the sign is turned round: -9 is nine hours ahead of universal time and 5 is five
// hours behind. The rules of New York are written out: summer time from the second Sunday in March
// to the first in November, changing at 2:00.
constexpr const char* Tokyo = "JST-9";
constexpr const char* NewYork = "EST5EDT,M3.2.0,M11.1.0";
constexpr const char* Kolkata = "IST-5:30";

TEST(DateTime, Calendar) {
  DateTime leapDay(2024, 2, 29, 23, 59, 59);
  EXPECT_EQ(leapDay + 1s, DateTime(2024, 3, 1));
  EXPECT_EQ(leapDay.Date(), DateTime(2024, 2, 29));
  EXPECT_EQ(leapDay.DayOfWeek(), 4);
  // 2100 can be divided by 100 but not by 400, so it has no February 29.
  EXPECT_EQ(DateTime(2100, 3, 1) - DateTime(2100, 2, 28), TimeSpan(24h));
  EXPECT_EQ(DateTime().ToText(), "0001/01/01 0:00:00");
  EXPECT_EQ(DateTime(1, 1, 1).Ticks(), 0);
  // Seven decimals show the last tick: a tick is 100 ns.
  EXPECT_EQ(DateTime(DateTime::MaxTicks).ToText("yyyy-MM-dd HH:mm:ss.fffffff"), "9999-12-31 23:59:59.9999999");
  // Month 257 would turn into 1 if it were cut to eight bits, so the range has to be checked
  // before any narrowing.
  for (auto [year, month, day] : {std::array{2023, 2, 29},
                                  {2024, 13, 1},
                                  {2024, 0, 1},
                                  {2024, 4, 31},
                                  {0, 1, 1},
                                  {2024, 256 + 1, 1},
                                  {10000, 1, 1}}) {
    EXPECT_THROW(DateTime(year, month, day), std::out_of_range) << year << ' ' << month << ' ' << day;
  }
  EXPECT_THROW(DateTime(2024, 1, 1, 24), std::out_of_range);
}

TEST(DateTime, StopsAtTheEndsOfItsRange) {
  DateTime last(DateTime::MaxTicks);
  EXPECT_EQ(last + 24h, last);
  // INT64_MIN has no positive counterpart, so the subtraction cannot simply add the negated span.
  EXPECT_EQ(last - TimeSpan(INT64_MIN), last);
  EXPECT_EQ(DateTime() - TimeSpan(INT64_MAX), DateTime());
  EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MIN), DateTime());
  // The seconds would overflow when turned into ticks. The end reached is the last whole second,
  // without the fraction that MaxTicks has.
  EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX), DateTime(9999, 12, 31, 23, 59, 59));
}

TEST(DateTime, UnixSecondsAndLocalTime) {
  struct Case {
    const char* zone;
    int64_t unixSeconds;
    DateTime local;
    int minutesAhead;
  };
  // The two neighbours 1710053999 and 1710054000 step over the start of summer time: after 1:59:59
  // the clock shows 3:00.
  const Case cases[] = {
      {Tokyo, 0, DateTime(1970, 1, 1, 9), 540},
      {Tokyo, 1709924706, DateTime(2024, 3, 9, 4, 5, 6), 540},
      {Kolkata, -1, DateTime(1970, 1, 1, 5, 29, 59), 330},
      {NewYork, 1710053999, DateTime(2024, 3, 10, 1, 59, 59), -300},
      {NewYork, 1710054000, DateTime(2024, 3, 10, 3), -240},
      {NewYork, 1730613600, DateTime(2024, 11, 3, 1), -300}, // the second time that the clock shows 1:00
  };
  for (const Case& c : cases) {
    // Lives for one round, so each case converts in its own zone and the old one is back before
    // the next.
    Zone zone(c.zone);
    DateTime universal = DateTime::FromUnixSeconds(c.unixSeconds);
    DateTime local = universal.ToLocal();
    EXPECT_EQ(local, c.local) << c.zone << ' ' << local.ToText();
    EXPECT_EQ(local.Kind(), DateTimeKind::Local);
    EXPECT_EQ(local.ToUniversal(), universal) << c.zone << ' ' << local.ToText();
    EXPECT_EQ(local.ToUnixSeconds(), c.unixSeconds);
    // For 1:00 on November 3, which comes twice, this takes the later one, with the offset of
    // standard time.
    EXPECT_EQ(c.local.ToUnixSeconds(), c.unixSeconds) << "an unspecified time counts as local";
    EXPECT_EQ(local.LocalOffset().TotalMinutes(), c.minutesAhead);
    EXPECT_EQ(universal.LocalOffset(), local.LocalOffset());
  }
  Zone zone(NewYork);
  // 2:30 does not exist on that day. Read with the standard offset of -5 hours it is 7:30
  // universal time, which summer time shows as 3:30.
  EXPECT_EQ(DateTime(2024, 3, 10, 2, 30).ToUniversal().ToLocal(), DateTime(2024, 3, 10, 3, 30)) << "a skipped time";
}

TEST(DateTime, NowAsksTheClock) {
  ManualClock clock(1709924706);
  // In seconds. No Zone is set here: the local time comes from the clock alone, and the half
  // second that passes is kept.
  clock.zoneOffset = 9 * 60 * 60;
  clock.Pass(0.5);
  EXPECT_EQ(DateTime::Now(), DateTime(2024, 3, 9, 4, 5, 6) + 500ms);
  EXPECT_EQ(DateTime::Now().Kind(), DateTimeKind::Local);
}

TEST(TimeSpan, PartsAndTotals) {
  // The parts are cut towards zero and share the sign: -2 days, -1 hour, -30 minutes and -1 second
  // add up to the span again.
  TimeSpan span = -(49h + 30min + 1s);
  EXPECT_EQ(span.Days(), -2);
  EXPECT_EQ(span.Hours(), -1);
  EXPECT_EQ(span.Minutes(), -30);
  EXPECT_EQ(span.Seconds(), -1);
  EXPECT_DOUBLE_EQ(TimeSpan(36h).TotalDays(), 1.5);
  EXPECT_LT(span, TimeSpan());
}

TEST(DateTime, Patterns) {
  DateTime morning(2024, 3, 9, 0, 5, 6), evening(2024, 12, 25, 21, 30, 0);
  struct Case {
    const char* pattern;
    const char* morning;
    const char* evening;
  };
  // The length of a run of letters chooses the form: M is 3, MM is 03; ddd is the short name of
  // the day and dddd the long one. On the 12-hour clock five past midnight is 12:05 in the
  // morning. A percent sign lets a single letter stand as a pattern, while quotes and a backslash
  // make letters plain text.
  for (const Case& c : {Case{"yyyy/MM/dd HH:mm", "2024/03/09 00:05", "2024/12/25 21:30"},
                        {"M月d日(ddd)", "3月9日(土)", "12月25日(水)"},
                        {"yy年MMM dddd", "24年3月 土曜日", "24年12月 水曜日"},
                        {"tth時m分s秒", "午前12時5分6秒", "午後9時30分0秒"},
                        {"yyyy_MM_dd_HH_mm_ss", "2024_03_09_00_05_06", "2024_12_25_21_30_00"},
                        {"%d'd'\\m\"m", "9dmm", "25dmm"}}) {
    EXPECT_EQ(morning.ToText(c.pattern), c.morning);
    EXPECT_EQ(evening.ToText(c.pattern), c.evening);
  }
}

} // namespace
} // namespace engine
