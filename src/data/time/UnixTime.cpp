/*
 * Converts between seconds since 1970 and dates, and takes the present from the server's clock in
 * SvTime.
 */
#include "data/time/UnixTime.h"

#include <algorithm>

#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "settings/GlobalSettings.h"

using engine::DateTime;

namespace {

engine::TimeSpan GameZone() {
  return std::chrono::hours(GlobalSettings::Current().UtcOffsetHours);
}

} // namespace

int64_t UnixTime::Now() {
  return ToUnixTime(SvTime::NowUniversal());
}

int64_t UnixTime::NowReal() {
  return ToUnixTime(SvTime::NowRealUniversal());
}

int64_t UnixTime::ToUnixTime(DateTime date_time) {
  return std::clamp(date_time.ToUnixSeconds(), MinUnixTime, MaxUnixTime);
}

DateTime UnixTime::FromUnixTime(int64_t unix_time) {
  return DateTime::FromUnixSeconds(unix_time).ToLocal();
}

DateTime UnixTime::FromUnixTimeToJapan(int64_t unix_time) {
  // The offset moves the reading itself: with +9, 15:00 universal becomes 0:00 of the next day.
  // FromJapanToUnixDateTime takes it off again.
  return DateTime::FromUnixSeconds(unix_time) + GameZone();
}

DateTime UnixTime::FromJapanToUnixDateTime(DateTime japan_date_time) {
  return japan_date_time - GameZone();
}

std::string UnixTime::AgoTextFromUnixTime(int64_t unix_time) {
  // A time still ahead gives a negative span, which AgoText words in minutes.
  return TimeSpanEx::AgoText(SvTime::NowUniversal() - DateTime::FromUnixSeconds(unix_time));
}
