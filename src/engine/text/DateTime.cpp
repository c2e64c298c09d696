/*
 * Converts dates between ticks, calendar, Unix seconds and local time, and writes dates and spans
 * as text. Ticks count from 0001-01-01, while the clock's zone offsets are asked for by seconds
 * since 1970, so FaceSeconds leads from one to the other. A universal time finds its offset
 * directly; a local one goes through OffsetOfLocal, because its instant is not known yet. Both
 * ToText methods share FillParts, which picks the Part overload by type.
 */
#include "engine/text/DateTime.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "engine/device/Clock.h"
#include "engine/text/Pattern.h"

namespace engine {
namespace {

// 719,162 days after tick 0.
constexpr int64_t EpochTicks = 621'355'968'000'000'000; // 1970-01-01
constexpr int64_t SecondsPerDay = 24 * 60 * 60;

int64_t OffsetAt(int64_t unixSeconds) {
  return Clock::Current().ZoneOffset(static_cast<double>(unixSeconds));
}

// The offset that belongs to a local time, given as the seconds its clock face shows since 1970.
int64_t OffsetOfLocal(int64_t face) {
  // A day to each side gives the offsets around a nearby change. If the clock goes back from +2 to
  // +1 hours at 01:00 universal time, 02:30 is tried with +1: that is 01:30, where +1 holds, so it
  // is taken. If it goes forward from +1 to +2 at that instant, 02:30 tried with +2 is 00:30,
  // where +1 still holds, so the earlier offset is used.
  int64_t before = OffsetAt(face - SecondsPerDay), after = OffsetAt(face + SecondsPerDay);
  // Around a change of the clock: a time shown twice is the second one, a skipped one counts as before the change.
  return before == after || OffsetAt(face - after) == after ? after : before;
}

int64_t FaceSeconds(const DateTime& time) {
  // Ticks are never negative, so dividing before subtracting rounds down: half a second before
  // 1970 gives -1, not 0.
  return time.Ticks() / TimeSpan::TicksPerSecond - EpochTicks / TimeSpan::TicksPerSecond;
}

std::string Padded(int64_t number, size_t width) {
  std::string digits = std::to_string(number);
  // The width is a minimum: 12 with width 1 stays 12.
  return digits.size() < width ? std::string(width - digits.size(), '0') + digits : digits;
}

constexpr const char* Weekdays[] = {"日", "月", "火", "水", "木", "金", "土"};

// One part of a pattern: a letter and how often it stands there. Nothing for a letter without meaning.
std::string Part(const DateTime& time, char letter, size_t count) {
  switch (letter) {
    case 'y':
      return count <= 2 ? Padded(time.Year() % 100, count) : Padded(time.Year(), count);
    case 'M':
      return count >= 3 ? std::to_string(time.Month()) + "月" : Padded(time.Month(), count);
    case 'd':
      if (count >= 3) return std::string(Weekdays[time.DayOfWeek()]) + (count > 3 ? "曜日" : "");
      return Padded(time.Day(), count);
    case 'H':
      return Padded(time.Hour(), count);
    case 'h':
      // Hour 0 gives 11 % 12 + 1 = 12, and hour 13 gives 24 % 12 + 1 = 1.
      return Padded((time.Hour() + 11) % 12 + 1, count);
    case 'm':
      return Padded(time.Minute(), count);
    case 's':
      return Padded(time.Second(), count);
    case 'f':
      // Padded to all seven digits before the cut, or leading zeros would be lost: 50 ms are
      // 500,000 ticks, "0500000", and ff gives "05".
      return Padded(time.Ticks() % TimeSpan::TicksPerSecond, 7).substr(0, count);
    case 't':
      return time.Hour() < 12 ? "午前" : "午後";
    default:
      return {};
  }
}

std::string Part(const TimeSpan& span, char letter, size_t count) {
  switch (letter) {
    case 'd':
      return Padded(std::abs(span.Days()), count);
    case 'h':
      return Padded(std::abs(span.Hours()), count);
    case 'm':
      return Padded(std::abs(span.Minutes()), count);
    case 's':
      return Padded(std::abs(span.Seconds()), count);
    default:
      return {};
  }
}

std::string FillParts(std::string_view pattern, const auto& time) {
  std::string text;
  for (size_t i = 0; i < pattern.size();) {
    if (TakeLiteral(pattern, i, text)) continue;
    // A run that reaches the end of the pattern finds npos, which min turns into its size.
    size_t end = std::min(pattern.find_first_not_of(pattern[i], i), pattern.size());
    std::string part = Part(time, pattern[i], end - i);
    // A character without a part is copied as it stands, but a % vanishes, so %d leaves just the
    // day.
    if (!part.empty()) {
      text += part;
    } else if (pattern[i] != '%') {
      text += pattern.substr(i, end - i);
    }
    i = end;
  }
  return text;
}

} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : kind_(kind) {
  std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  auto within = [](int value, int end) { return value >= 0 && value < end; };
  // The numbers are checked as plain ints because chrono's month and day hold small values, where
  // a large one could come out as valid. date.ok() then catches days such as February 30.
  if (!within(year - 1, 9999) || !within(month - 1, 12) || !within(day - 1, 31) || !date.ok() || !within(hour, 24) ||
      !within(minute, 60) || !within(second, 60)) {
    throw std::out_of_range("no such date or time");
  }
  int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
  ticks_ = EpochTicks + days * TimeSpan::TicksPerDay + hour * TimeSpan::TicksPerHour +
           minute * TimeSpan::TicksPerMinute + second * TimeSpan::TicksPerSecond;
}

std::chrono::year_month_day DateTime::Calendar() const {
  constexpr int64_t epochDays = EpochTicks / TimeSpan::TicksPerDay;
  return std::chrono::sys_days(std::chrono::days(ticks_ / TimeSpan::TicksPerDay - epochDays));
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  // Limits the seconds before they are multiplied; the clamp in the constructor would come after
  // an overflow.
  constexpr int64_t first = -EpochTicks / TimeSpan::TicksPerSecond;
  constexpr int64_t last = (MaxTicks - EpochTicks) / TimeSpan::TicksPerSecond;
  return DateTime(EpochTicks + std::clamp(seconds, first, last) * TimeSpan::TicksPerSecond, DateTimeKind::Universal);
}

DateTime DateTime::Now() {
  TimeSpan sinceEpoch = std::chrono::duration<double>(Clock::Current().UnixTime());
  // Marked as universal, since ToLocal gives a local time back unchanged.
  return (DateTime(EpochTicks, DateTimeKind::Universal) + sinceEpoch).ToLocal();
}

int64_t DateTime::ToUnixSeconds() const {
  return (ToUniversal().ticks_ - EpochTicks) / TimeSpan::TicksPerSecond;
}

DateTime DateTime::ToLocal() const {
  if (kind_ == DateTimeKind::Local) return *this;
  return (*this + std::chrono::seconds(OffsetAt(FaceSeconds(*this)))).WithKind(DateTimeKind::Local);
}

DateTime DateTime::ToUniversal() const {
  if (kind_ == DateTimeKind::Universal) return *this;
  return (*this - LocalOffset()).WithKind(DateTimeKind::Universal);
}

TimeSpan DateTime::LocalOffset() const {
  int64_t face = FaceSeconds(*this);
  return std::chrono::seconds(kind_ == DateTimeKind::Universal ? OffsetAt(face) : OffsetOfLocal(face));
}

std::string DateTime::ToText(std::string_view pattern) const {
  return FillParts(pattern.empty() ? "yyyy/MM/dd H:mm:ss" : pattern, *this);
}

std::string TimeSpan::ToText(std::string_view pattern) const {
  // 26 hours have a day part and give 1.02:00:00.
  return FillParts(pattern.empty() ? Days() != 0 ? "d.hh:mm:ss" : "hh:mm:ss" : pattern, *this);
}

} // namespace engine
