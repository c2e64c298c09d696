/*
 * Checks the clock that follows the server, the game's days, schedules and the texts made from
 * them. The fixture sets the device's clock and the server's time to the same moment, and the
 * tests then move the clock, its zone or the server's answers. Two zones matter throughout: the
 * device's, in which DateTime values are given, and the game's, nine hours ahead of universal
 * time, which decides when a day changes. Moments are written relative to noonInGame or to a
 * change of day, so that expected values can be worked out by hand.
 */
#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SessionTime.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "data/time/UnixTime.h"
#include "data/utility/Utility.h"
#include "engine/base/Hold.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr int64_t noonInGame = 1'704'078'000; // 2024-01-01 12:00 where the game's day is made, 03:00 universal

struct ServerTimeTest : PlayerDataTest {
  ServerTimeTest() { SetTime(noonInGame); }

  // Both are set together. If only the device's clock moved, SvTime would go on from the earlier
  // server time.
  void SetTime(int64_t unixTime) {
    clock.unixTime = double(unixTime);
    SvTime::Setup(unixTime);
  }
};

} // namespace

TEST_F(ServerTimeTest, GoesOnByTheDevice) {
  clock.zoneOffset = -5 * 3600;
  SvTime::Init();
  SvTime::Init();
  SessionTime::Init();
  DiffResultDataManager::EnableDiff({}, {});
  Answer(R"("cmn":[{"server_time":1000,"session_time":1030}])", R"({"next_idx":-1})");
  // Server time 1000 is 0:16:40 universal. Now shows it five hours back in the device's zone,
  // NowLocal nine hours ahead in the game's zone.
  EXPECT_EQ(SvTime::Now().ToText(), "1969/12/31 19:16:40");
  EXPECT_EQ(SvTime::NowLocal().ToText(), "1970/01/01 9:16:40");

  clock.Pass(10.75);
  // Now keeps fractions: 1000 + 10.75 is 750 ms past 1010. NowReal gives whole seconds.
  EXPECT_EQ(SvTime::Now() - UnixTime::FromUnixTime(1010), TimeSpan(std::chrono::milliseconds(750)));
  EXPECT_EQ(SvTime::NowReal(), UnixTime::FromUnixTime(1010));
  TimeSpan remain;
  EXPECT_TRUE(SvTime::RemainReal(1011, remain));
  // An end is exclusive: at 1010 nothing remains until 1010. A start is inclusive, so the span
  // from 1010 to 1011 is already available.
  EXPECT_FALSE(SvTime::RemainReal(1010, remain));
  EXPECT_TRUE(SvTime::Available(1010, 1011));
  EXPECT_FALSE(SvTime::Available(1011, 1012));
  EXPECT_TRUE(SessionTime::Enable());

  clock.unixTime += 3600; // somebody sets the device's clock
  // Now follows the changed clock, 1010 + 3600, while NowReal counts only the time that has
  // passed. The session ends at 1030, so it is over by Now but not by NowReal.
  EXPECT_EQ(UnixTime::Now(), 4610);
  EXPECT_EQ(UnixTime::NowReal(), 1010);
  EXPECT_FALSE(SessionTime::Enable());

  SocialsvProtoGen::Send(proto::GetOnceDiffResultAllSendData());
  Answer(Warning(-1) + R"(,"cmn":[{"server_time":9}])");
  EXPECT_EQ(UnixTime::NowReal(), 1010) << "a refusal tells no time";
}

TEST_F(ServerTimeTest, GameDaysChangeAtTheSameMomentEverywhere) {
  Login();
  struct Case {
    // changesAt is hour * 60 - 540 + zoneMinutes, wrapped into 0 to 1439. For zone 5:30 and hour 5
    // that is 300 - 540 + 330 = 90, or 1:30 on the device.
    int zoneMinutes, hour, changesAt; // by the device's clock
  } cases[] = {{9 * 60, 4, 4 * 60},
               {8 * 60, 4, 3 * 60},
               {8 * 60, 0, 23 * 60},
               {5 * 60 + 30, 5, 90},
               {-3 * 60 - 30, 4, 15 * 60 + 30},
               {-12 * 60, 0, 3 * 60},
               {14 * 60, 20, 60},
               {9 * 60, 0, 0}};
  for (const Case& wanted : cases) {
    SCOPED_TRACE(testing::Message() << "zone " << wanted.zoneMinutes << ", hour " << wanted.hour);
    clock.zoneOffset = wanted.zoneMinutes * 60;
    Receive(R"("server_const":[{"modify":[{"date_change_hour":)" + std::to_string(wanted.hour) + "}]}]");
    EXPECT_EQ(SvTime::GetLocalDateChangeTime(), wanted.changesAt);
    int32_t h, m;
    SvTime::GetLocalDateChange1MinAgoTime(h, m);
    // Adding 1439 steps one minute back without going negative: a change at 0 gives 1439, which is
    // 23:59.
    EXPECT_EQ(h * 60 + m, (wanted.changesAt + 1439) % 1440);

    // Twelve hours after noon is midnight in the game's zone, and the hour is added to that. The
    // device's zone must not enter here, as the moment is the same everywhere.
    const int64_t change = noonInGame + (wanted.hour + 12) * 3600;
    auto at = [&](int64_t seconds) { return UnixTime::FromUnixTime(change + seconds); };
    EXPECT_FALSE(SvTime::IsSameDate(at(-1), at(0)));
    // A game day holds its first second but not its last moment: 0 to 86399 belong together, 86400
    // begins the next. Its end time is therefore the start of the following day.
    EXPECT_TRUE(SvTime::IsSameDate(at(0), at(86399)));
    EXPECT_FALSE(SvTime::IsSameDate(at(0), at(86400)));
    // Two moments at the same time of day, two days apart, must not pass for one date.
    EXPECT_FALSE(SvTime::IsSameDate(at(3600), at(3600 + 2 * 86400)));
    EXPECT_EQ(SvTime::GetDateStartTime(at(86399)), at(0));
    EXPECT_EQ(SvTime::GetDateEndTime(at(-1)), at(0));

    SetTime(change);
    // At the very moment of the change a full day remains, not zero.
    EXPECT_EQ(SvTime::GetRemainDateChangeTime(), 86400);
    // 3723 seconds are 1 hour, 2 minutes and 3 seconds.
    SetTime(change - 3723);
    int32_t s;
    SvTime::GetRemainDateChangeTime(h, m, s);
    EXPECT_THAT((std::vector{h, m, s}), testing::ElementsAre(1, 2, 3));
    EXPECT_EQ(SvTime::ToLocalTime(UnixTime::FromUnixTimeToJapan(change)), at(0));
  }
  Network::isoc()->DiffMgr = nullptr;
  // Without a DiffMgr there are no constants from the server, and the hour comes from the
  // settings.
  EXPECT_EQ(SvTime::GetDateChangeHour(), settings.DateChangeHour);
}

TEST_F(ServerTimeTest, GoesOnWhenSummerTimeEnds) {
  clock.zoneOffset = 2 * 3600;
  SetTime(noonInGame - 1800);
  EXPECT_EQ(SvTime::Now().ToText("H:mm"), "4:30");
  clock.Pass(3600);
  clock.zoneOffset = 3600;
  // An hour has passed and the zone went back by an hour, so the device shows 4:30 twice.
  // Comparisons must go by universal time to tell the two apart.
  EXPECT_EQ(SvTime::Now().ToText("H:mm"), "4:30");
  EXPECT_EQ(UnixTime::Now(), noonInGame + 1800);
  // This end passed 900 seconds ago, though with the earlier zone it would read 5:15, later than
  // the 4:30 now shown.
  EXPECT_FALSE(SvTime::Available(noonInGame + 900));
  // It is 12:30 in the game's zone, and 16 hours 30 minutes lead to the change at 05:00.
  EXPECT_EQ(SvTime::GetRemainDateChangeTime(), 16 * 3600 + 1800);
}

TEST_F(ServerTimeTest, SummerTimeMovesNoGameDay) {
  // The offset depends on the moment asked about, not on the present one, so two moments of one
  // game day can have different offsets.
  struct SummerClock : engine::Clock {
    int ZoneOffset(double unixTime) const override { return unixTime < double(noonInGame) ? 3600 : 7200; }
  } summer;
  const engine::ScopedValue used(engine::Clock::replacement, &summer);
  // Seven hours before noon is 05:00 in the game's zone, where the day starts. The device's wall
  // clock moves on 25 hours during this day, but it still lasts 86400 seconds.
  constexpr int64_t start = noonInGame - 7 * 3600, day = 86400; // this game day has the change in it
  auto at = [](int64_t time) { return UnixTime::FromUnixTime(time); };
  EXPECT_FALSE(SvTime::IsSameDate(at(start - 1), at(start)));
  EXPECT_TRUE(SvTime::IsSameDate(at(start), at(start + day - 1)));
  EXPECT_FALSE(SvTime::IsSameDate(at(start), at(start + day)));
  EXPECT_EQ(SvTime::GetDateStartTime(at(start + day - 1)), at(start));
  EXPECT_EQ(SvTime::GetDateEndTime(at(start)), at(start + day));
  // Both changes count, the one at start and the one at start + day.
  EXPECT_EQ(Utility::GetProgressDay(start - 1, start + day), 2);
  EXPECT_EQ(ScheduleSimpleEx::GetTotalDays({.start_time = start, .end_time = start + 8 * day}), 8);
}

TEST_F(ServerTimeTest, UnixTimeStaysInItsRange) {
  for (int hours : {-12, 0, 9, 14}) {
    clock.zoneOffset = hours * 3600;
    // The greatest DateTime would leave the range once a zone behind universal time is taken off,
    // so the result is held at MaxUnixTime.
    EXPECT_EQ(UnixTime::ToUnixTime(DateTime(DateTime::MaxTicks)), UnixTime::MaxUnixTime);
    EXPECT_GE(UnixTime::ToUnixTime(DateTime()), UnixTime::MinUnixTime);
    EXPECT_EQ(UnixTime::ToUnixTime(UnixTime::FromUnixTime(noonInGame)), noonInGame);
    EXPECT_EQ(UnixTime::FromJapanToUnixDateTime(UnixTime::FromUnixTimeToJapan(noonInGame)).ToText(),
              "2024/01/01 3:00:00");
  }
}

TEST_F(ServerTimeTest, LengthsOfTimeAsTexts) {
  const TableMaker<StringContainer> strings("string", R"(group,key,text
ago_time,1,{0} minutes ago
ago_time,2,{0} hours ago
ago_time,3,{0} days ago
remain,1,{0} days
remain,2,{0} hours
remain,3,{0} minutes
remain,11,{0}:{1}:{2}
)");
  struct Case {
    int64_t seconds;
    // Ago and remain use the largest unit that fits and cut off the rest. Limit has no days, so
    // its hours run past 24: 2 * 86400 - 1 seconds give 47:59:59. For -90 only remain stops at
    // zero.
    std::string ago, remain, limit;
  } cases[] = {{59 * 60 + 59, "59 minutes ago", "59 minutes", "0:59:59"},
               {3600, "1 hours ago", "1 hours", "1:0:0"},
               {2 * 86400 - 1, "1 days ago", "1 days", "47:59:59"},
               {-90, "-1 minutes ago", "0 minutes", "0:-1:-30"}};
  for (const Case& wanted : cases) {
    const TimeSpan span = std::chrono::seconds(wanted.seconds);
    EXPECT_EQ(TimeSpanEx::AgoText(span), wanted.ago);
    EXPECT_EQ(TimeSpanEx::RemainText(span), wanted.remain);
    EXPECT_EQ(TimeSpanEx::GetLimitTermString(span), wanted.limit);
  }
  // 7300 seconds are two hours and 100 seconds, and the rest is dropped.
  EXPECT_EQ(UnixTime::AgoTextFromUnixTime(noonInGame - 7300), "2 hours ago");
}

TEST_F(ServerTimeTest, SchedulesStartAndEnd) {
  using namespace ScheduleSimpleEx;
  constexpr int64_t now = noonInGame, day = 86400;
  struct Case {
    Schedule schedule;
    bool isAvailable, isOver, isLastDay;
    // An end equal to now is over, yet still counts as the last day. Three days less one second
    // make 3 total days, and a day and 100 seconds make 1.
    int32_t totalDays;
  } cases[] = {{{.start_time = now - day, .end_time = now + 100}, true, false, true, 1},
               {{.start_time = now - day, .end_time = now}, false, true, true, 1},
               {{.start_time = now + 1, .end_time = now + 3 * day}, false, false, false, 3},
               {{.start_time = -5, .end_time = now + 2 * day}, true, false, false, 19725}};
  for (const Case& wanted : cases) {
    EXPECT_EQ(Available(wanted.schedule), wanted.isAvailable);
    EXPECT_EQ(IsOver(wanted.schedule), wanted.isOver);
    EXPECT_EQ(IsLastDay(wanted.schedule), wanted.isLastDay);
    EXPECT_EQ(GetTotalDays(wanted.schedule), wanted.totalDays);
  }
  // An end_time of 0 means that there is no end, not one in 1970.
  for (const Schedule& endless : {Schedule(), Schedule{.start_time = now - day}}) {
    EXPECT_TRUE(Available(endless) && IsOpen(endless));
    EXPECT_FALSE(IsOver(endless) || IsLastDay(endless));
    EXPECT_GT(GetTotalDays(endless), 1'000'000);
  }
  EXPECT_EQ(GetNowDays({.start_time = now - day}), 1);
  EXPECT_EQ(GetNowDays({.start_time = now - 3600}), 0);
  // The open span closed a second ago while the end is still ahead, so the schedule is in its
  // additional time.
  const Schedule additional{.start_time = now - 9, .end_time = now + 9, .open_time = now - 9, .close_time = now - 1};
  EXPECT_TRUE(IsAdditional(additional) && !IsOpen(additional));

  std::vector<Schedule> sorted{{.end_time = now - 1}, {.end_time = now + 100}, {}, {.end_time = now + 50}};
  std::ranges::stable_sort(sorted, [](const Schedule& a, const Schedule& b) { return CompareTo(a, b) < 0; });
  std::vector<int64_t> ends;
  for (const Schedule& schedule : sorted) ends.push_back(schedule.end_time);
  // Running schedules come first, the nearest end leading. The endless one follows them, and the
  // one already over is last.
  EXPECT_THAT(ends, testing::ElementsAre(now + 50, now + 100, 0, now - 1));
}

TEST_F(ServerTimeTest, SchedulesAsTexts) {
  const TableMaker<StringContainer> strings("string", R"(group,key,text
event_deadline,1,{0} to {1}
event_deadline,2,Event: {0} to {1}
event_deadline,4,<{0}>
event_deadline,5,from {0}
event_deadline,6,notice {0}
event_deadline,7,until {0}
event_deadline_format,1,M/d H:mm
event_deadline_format,2,yyyy/M/d
)");
  // With the device in the game's zone, noonInGame reads 12:00 in the texts.
  clock.zoneOffset = 9 * 3600;
  using namespace ScheduleSimpleEx;
  const Schedule schedule{.start_time = noonInGame, .end_time = noonInGame + 86400};
  // The flag picks the format: false takes the first, with hours, and true the second, with the
  // year and no hours.
  EXPECT_EQ(GetTermString(schedule, false), "1/1 12:00 to 1/2 12:00");
  EXPECT_EQ(GetEventTermString(schedule, true), "Event: 2024/1/1 to 2024/1/2");
  EXPECT_EQ(GetEventNoticeTermString(schedule, true, true), "<2024/1/1>");
  EXPECT_EQ(GetEventNoticeTermString(schedule, true, false), "from 2024/1/1");
  EXPECT_EQ(GetNoticeTermString(schedule, true), "notice 2024/1/1");
  EXPECT_EQ(GetLimitTermString(schedule, true), "until 2024/1/2");
  // The start takes the second format, but the end takes the first, which has no year.
  EXPECT_EQ(GetEndYearOmittedTermString(schedule, true), "2024/1/1 to 1/2 12:00");
  EXPECT_EQ(ToEndString(schedule, "{0}!", ""), "2024/01/02 12:00:00!");
}
