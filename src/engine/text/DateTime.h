#pragma once

#include <algorithm>
#include <chrono>
#include <compare>
#include <cstdint>
#include <ratio>
#include <string>
#include <string_view>

namespace engine {

// A signed length of time in ticks of 100 ns. Durations of the standard library turn into one by themselves:
// time + std::chrono::hours(9).
struct TimeSpan {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
  static constexpr int64_t TicksPerSecond = Ticks::period::den;
  static constexpr int64_t TicksPerMinute = TicksPerSecond * 60;
  static constexpr int64_t TicksPerHour = TicksPerMinute * 60;
  static constexpr int64_t TicksPerDay = TicksPerHour * 24;

  int64_t ticks = 0;

  constexpr TimeSpan() = default;
  explicit constexpr TimeSpan(int64_t ticks) : ticks(ticks) {}
  template <class Count, class Period>
  constexpr TimeSpan(std::chrono::duration<Count, Period> duration)
      : ticks(std::chrono::duration_cast<Ticks>(duration).count()) {}

  // The whole span in one unit.
  constexpr double TotalDays() const { return static_cast<double>(ticks) / TicksPerDay; }
  constexpr double TotalHours() const { return static_cast<double>(ticks) / TicksPerHour; }
  constexpr double TotalMinutes() const { return static_cast<double>(ticks) / TicksPerMinute; }
  constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }

  // Its parts, as in 2 days, 3 hours and 10 minutes; all negative in a negative span.
  constexpr int Days() const { return static_cast<int>(ticks / TicksPerDay); }
  constexpr int Hours() const { return static_cast<int>(ticks / TicksPerHour % 24); }
  constexpr int Minutes() const { return static_cast<int>(ticks / TicksPerMinute % 60); }
  constexpr int Seconds() const { return static_cast<int>(ticks / TicksPerSecond % 60); }

  // These parts without their sign, by d, h, m and s: "hh:mm:ss" for 03:10:00. Without a pattern days only show where
  // there are some.
  std::string ToText(std::string_view pattern = "") const;

  friend constexpr auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks + b.ticks); }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks - b.ticks); }
  constexpr TimeSpan operator-() const { return TimeSpan(-ticks); }
};

enum class DateTimeKind : uint8_t { Unspecified, Universal, Local };

// A date and time of day from 0001-01-01 to 9999-12-31, to 100 ns. What would lie outside stops at these ends.
// Comparing and subtracting look at the clock face only, not at the kind.
class DateTime {
 public:
  static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999;

  constexpr DateTime() = default;
  explicit constexpr DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
      : ticks_(std::clamp<int64_t>(ticks, 0, MaxTicks)), kind_(kind) {}
  // Throws std::out_of_range when there is no such date or time.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateTimeKind kind = DateTimeKind::Unspecified);

  // What the device's clock shows, in its own time zone.
  static DateTime Now();
  // In universal time.
  static DateTime FromUnixSeconds(int64_t seconds);
  // Of the same instant, without the fraction of a second.
  int64_t ToUnixSeconds() const;

  // By the rules of the device's time zone. An unspecified time counts as universal for ToLocal and as local for
  // ToUniversal. A local time that the clock shows twice is the second one.
  DateTime ToLocal() const;
  DateTime ToUniversal() const;
  // How far the device's clock is ahead of universal time at this time.
  TimeSpan LocalOffset() const;

  constexpr int64_t Ticks() const { return ticks_; }
  constexpr DateTimeKind Kind() const { return kind_; }
  constexpr DateTime WithKind(DateTimeKind kind) const { return DateTime(ticks_, kind); }

  int Year() const { return static_cast<int>(Calendar().year()); }
  int Month() const { return static_cast<int>(static_cast<unsigned>(Calendar().month())); }
  int Day() const { return static_cast<int>(static_cast<unsigned>(Calendar().day())); }
  constexpr int Hour() const { return TimeOfDay().Hours(); }
  constexpr int Minute() const { return TimeOfDay().Minutes(); }
  constexpr int Second() const { return TimeOfDay().Seconds(); }
  // 0 is Sunday.
  constexpr int DayOfWeek() const { return static_cast<int>((ticks_ / TimeSpan::TicksPerDay + 1) % 7); }

  constexpr DateTime Date() const { return DateTime(ticks_ - TimeOfDay().ticks, kind_); }
  constexpr TimeSpan TimeOfDay() const { return TimeSpan(ticks_ % TimeSpan::TicksPerDay); }

  friend constexpr bool operator==(const DateTime& a, const DateTime& b) { return a.ticks_ == b.ticks_; }
  friend constexpr auto operator<=>(const DateTime& a, const DateTime& b) { return a.ticks_ <=> b.ticks_; }
  friend constexpr TimeSpan operator-(const DateTime& a, const DateTime& b) { return TimeSpan(a.ticks_ - b.ticks_); }
  friend constexpr DateTime operator+(const DateTime& time, TimeSpan span) {
    // Two spans of all dates still fit the type.
    return DateTime(time.ticks_ + std::clamp(span.ticks, -MaxTicks, MaxTicks), time.kind_);
  }
  friend constexpr DateTime operator-(const DateTime& time, TimeSpan span) {
    return time + (span.ticks == INT64_MIN ? TimeSpan(INT64_MAX) : -span);
  }
  DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
  DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

  // As Japan writes it, whatever the device's language. Without a pattern: 2024/03/09 4:05:06.
  //   yyyy yy   M MM MMM    d dd ddd dddd     H HH h hh    m mm   s ss   f to fffffff   tt
  //   2024 24   3 03 3月    9 09 土  土曜日   4 04 4 04    5 05   6 06   fractions      午前
  // One letter alone, or after a %, is a single part too. Other characters stand for themselves; a text that holds
  // letters can be 'quoted'.
  std::string ToText(std::string_view pattern = {}) const;

 private:
  std::chrono::year_month_day Calendar() const;

  int64_t ticks_ = 0;
  DateTimeKind kind_ = DateTimeKind::Unspecified;
};

} // namespace engine
