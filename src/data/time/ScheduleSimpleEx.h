#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "records/data/Common.h"

// Questions about the period of an event, a shop, a gacha or a mission. It is available from its start to its end, and
// open for play in a part of that; what follows until the end is additional. A time of 0 or below isn't set: without an
// end it goes on for ever.
namespace ScheduleSimpleEx {

using Schedule = cache::ScheduleSimple;

// By the time that really passes: setting the device's clock opens nothing.
bool Available(int64_t start_time, int64_t end_time);
bool Available(const Schedule& schedule);
bool IsOpen(const Schedule& schedule);
bool IsAdditional(const Schedule& schedule);

bool HasPeriod(int64_t start_time, int64_t end_time);
bool HasPeriod(const Schedule& schedule);

// -1, 0 or 1, for sorting: what is available comes first, and of that what ends first.
int32_t CompareTo(const Schedule& a, const Schedule& b);

bool IsOver(const Schedule& schedule);

// In game days; on the first one GetNowDays is 0.
bool IsLastDay(const Schedule& schedule);
int32_t GetNowDays(const Schedule& schedule);
int32_t GetTotalDays(const Schedule& schedule);

// What comes back does so under its id: what this device remembers of it goes with the hour at which it began. Never 0.
int32_t StartHour(const Schedule& schedule);

// The dates in the places {0} for the start and {1} for the end of the format.
std::string ToString(const Schedule& schedule, std::string_view format, std::string_view datetime_format);
// The one date in the place {0}.
std::string ToStartString(const Schedule& schedule, std::string_view format, std::string_view datetime_format);
std::string ToEndString(const Schedule& schedule, std::string_view format, std::string_view datetime_format);

// The texts of the screens, with or without the year.
std::string GetTermString(const Schedule& schedule, bool is_year);
std::string GetLocalTermString(const Schedule& schedule, bool is_year);
std::string GetEventTermString(const Schedule& schedule, bool is_year);
std::string GetEventNoticeTermString(const Schedule& schedule, bool is_year, bool is_color);
std::string GetNoticeTermString(const Schedule& schedule, bool is_year);
std::string GetLimitTermString(const Schedule& schedule, bool is_year);
std::string GetEndYearOmittedTermString(const Schedule& schedule, bool is_year);

} // namespace ScheduleSimpleEx
