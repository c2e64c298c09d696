#include "data/time/ScheduleSimpleEx.h"

#include <algorithm>
#include <cmath>

#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"

using engine::DateTime;
using ScheduleSimpleEx::Schedule;

namespace {

DateTime Start(const Schedule& schedule) {
  return UnixTime::FromUnixTime(schedule.start_time);
}

DateTime End(const Schedule& schedule) {
  return UnixTime::FromUnixTime(schedule.end_time);
}

int64_t EndOrForever(int64_t end_time) {
  return end_time < 1 ? UnixTime::MaxUnixTime : end_time;
}

// What the end of the schedule is compared with.
DateTime EndOrForever(const Schedule& schedule) {
  return UnixTime::FromUnixTime(EndOrForever(schedule.end_time));
}

int32_t GameDaysUntil(const Schedule& schedule, DateTime time) {
  const engine::TimeSpan between = SvTime::GetDateStartTime(time) - SvTime::GetDateStartTime(Start(schedule));
  return static_cast<int32_t>(std::lround(between.TotalDays())); // summer time may take an hour from it
}

int32_t Order(auto a, auto b) {
  return a < b ? -1 : a > b;
}

const std::string& Frame(int32_t entry) {
  return Words("event_deadline", entry);
}

const std::string& DateFormat(bool is_year) {
  return Words("event_deadline_format", is_year ? 2 : 1);
}

} // namespace

bool ScheduleSimpleEx::Available(int64_t start_time, int64_t end_time) {
  if (!HasPeriod(start_time, end_time)) return true;
  return SvTime::AvailableReal(std::max<int64_t>(start_time, 0), EndOrForever(end_time));
}

bool ScheduleSimpleEx::Available(const Schedule& schedule) {
  return Available(schedule.start_time, schedule.end_time);
}

bool ScheduleSimpleEx::IsOpen(const Schedule& schedule) {
  return Available(schedule.open_time, schedule.close_time);
}

bool ScheduleSimpleEx::IsAdditional(const Schedule& schedule) {
  return Available(schedule.close_time, schedule.end_time);
}

bool ScheduleSimpleEx::HasPeriod(int64_t start_time, int64_t end_time) {
  return start_time > 0 || end_time > 0;
}

bool ScheduleSimpleEx::HasPeriod(const Schedule& schedule) {
  return HasPeriod(schedule.start_time, schedule.end_time);
}

int32_t ScheduleSimpleEx::CompareTo(const Schedule& a, const Schedule& b) {
  const bool isAAvailable = Available(a), isBAvailable = Available(b);
  if (!isAAvailable || !isBAvailable) return Order(isBAvailable, isAAvailable);
  if (a.end_time != 0 && b.end_time != 0) return Order(a.end_time, b.end_time);
  return Order(b.end_time, a.end_time); // none comes last
}

bool ScheduleSimpleEx::IsOver(const Schedule& schedule) {
  return !SvTime::Available(EndOrForever(schedule.end_time));
}

bool ScheduleSimpleEx::IsLastDay(const Schedule& schedule) {
  return SvTime::IsSameDateToday(EndOrForever(schedule));
}

int32_t ScheduleSimpleEx::GetNowDays(const Schedule& schedule) {
  return GameDaysUntil(schedule, SvTime::Now());
}

int32_t ScheduleSimpleEx::GetTotalDays(const Schedule& schedule) {
  return GameDaysUntil(schedule, EndOrForever(schedule));
}

int32_t ScheduleSimpleEx::StartHour(const Schedule& schedule) {
  constexpr int64_t hour = 60 * 60;
  return std::max(int32_t(schedule.start_time / hour), 1);
}

std::string ScheduleSimpleEx::ToString(const Schedule& schedule, std::string_view format,
                                       std::string_view datetime_format) {
  return engine::Format(format, Start(schedule).ToText(datetime_format), End(schedule).ToText(datetime_format));
}

std::string ScheduleSimpleEx::ToStartString(const Schedule& schedule, std::string_view format,
                                            std::string_view datetime_format) {
  return engine::Format(format, Start(schedule).ToText(datetime_format));
}

std::string ScheduleSimpleEx::ToEndString(const Schedule& schedule, std::string_view format,
                                          std::string_view datetime_format) {
  return engine::Format(format, End(schedule).ToText(datetime_format));
}

std::string ScheduleSimpleEx::GetTermString(const Schedule& schedule, bool is_year) {
  return ToString(schedule, Frame(1), DateFormat(is_year));
}

std::string ScheduleSimpleEx::GetLocalTermString(const Schedule& schedule, bool is_year) {
  return GetTermString(schedule, is_year);
}

std::string ScheduleSimpleEx::GetEventTermString(const Schedule& schedule, bool is_year) {
  return ToString(schedule, Frame(2), DateFormat(is_year));
}

std::string ScheduleSimpleEx::GetEventNoticeTermString(const Schedule& schedule, bool is_year, bool is_color) {
  return ToStartString(schedule, Frame(is_color ? 4 : 5), DateFormat(is_year));
}

std::string ScheduleSimpleEx::GetNoticeTermString(const Schedule& schedule, bool is_year) {
  return ToStartString(schedule, Frame(6), DateFormat(is_year));
}

std::string ScheduleSimpleEx::GetLimitTermString(const Schedule& schedule, bool is_year) {
  return ToEndString(schedule, Frame(7), DateFormat(is_year));
}

std::string ScheduleSimpleEx::GetEndYearOmittedTermString(const Schedule& schedule, bool is_year) {
  return engine::Format(Frame(1), Start(schedule).ToText(DateFormat(is_year)), End(schedule).ToText(DateFormat(false)));
}
