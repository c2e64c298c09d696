#pragma once

#include <cstdint>
#include <string>

#include "engine/text/DateTime.h"

// Seconds since 1970 in universal time, the unit of nearly every time that a server sends, and dates.
namespace UnixTime {

inline constexpr int64_t MinUnixTime = -62135596800; // 0001-01-01
inline constexpr int64_t MaxUnixTime = 253370764798; // 9998-12-31 23:59:58

int64_t Now();
int64_t NowReal();

// A date without a kind counts as the device's. The result lies between the two ends above.
int64_t ToUnixTime(engine::DateTime date_time);
// As the device's clock shows it.
engine::DateTime FromUnixTime(int64_t unix_time);

// From and to what a clock in the game's time zone shows.
engine::DateTime FromUnixTimeToJapan(int64_t unix_time);
engine::DateTime FromJapanToUnixDateTime(engine::DateTime japan_date_time);

// "3 hours ago".
std::string AgoTextFromUnixTime(int64_t unix_time);

} // namespace UnixTime
