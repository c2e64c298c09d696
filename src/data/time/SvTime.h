#pragma once

#include <cstdint>

#include "engine/text/DateTime.h"

namespace proto {
struct CommonResultReceiveData;
}

// The server's clock. All that is timed in the game is judged by it. Every reply of the social server sets it; in
// between it goes on by the device. Dates are those of the device's time zone unless said otherwise.
//
// A game day begins at the date-change hour, not at midnight.
namespace SvTime {

// From now on the replies of the social server set the clock.
void Init();
void Setup(int64_t sv_time);

// Goes on with the device's clock, also when somebody sets that.
engine::DateTime Now();
// Goes on with the time that really passes, in whole seconds.
engine::DateTime NowReal();
// The same in universal time, for reckoning: the device's clock shows an hour twice when summer time ends.
engine::DateTime NowUniversal();
engine::DateTime NowRealUniversal();
// What a clock in the game's time zone shows.
engine::DateTime NowLocal();

// The start belongs to a period, its end doesn't.
bool Available(int64_t end);
bool Available(engine::DateTime end);
bool Available(int64_t start, int64_t end);
bool Available(engine::DateTime start, engine::DateTime end);
bool AvailableReal(int64_t end);
bool AvailableReal(int64_t start, int64_t end);
// The same with the time that is left, which is negative afterwards.
bool Remain(int64_t end, engine::TimeSpan& remain);
bool RemainReal(int64_t end, engine::TimeSpan& remain);

// By game days.
bool IsSameDate(engine::DateTime time1, engine::DateTime time2);
bool IsSameDateToday(engine::DateTime time);
engine::DateTime GetDateStartTime(engine::DateTime time);
engine::DateTime GetDateEndTime(engine::DateTime time); // the start of the next one

// From what a clock in the game's time zone shows.
engine::DateTime ToLocalTime(engine::DateTime date_time);

// When the game day changes, in the game's time zone.
int32_t GetDateChangeHour();
// The same by the device's clock, in minutes since midnight; and the last minute before it.
int32_t GetLocalDateChangeTime();
void GetLocalDateChangeTime(int32_t& h, int32_t& m);
void GetLocalDateChange1MinAgoTime(int32_t& h, int32_t& m);
// How many minutes the device's clock is ahead of the game's time zone.
int32_t GetLocalTimeDiff();
void GetLocalTimeDiff(int32_t& h, int32_t& m);
// The seconds until the game day changes.
int32_t GetRemainDateChangeTime();
void GetRemainDateChangeTime(int32_t& h, int32_t& m, int32_t& s);

} // namespace SvTime
