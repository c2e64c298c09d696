#pragma once

#include "engine/text/DateTime.h"
#include "servers/SocialTurn.h"

// The day of the game, which begins at its date-change hour and not at midnight.
namespace servers {

constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour; // in seconds
constexpr int64_t gameZone = 9 * hour;                              // ahead of universal time

// What clocks show in the game's zone.
engine::DateTime ClockTime(const SocialTurn& turn);

// Counted from 1970.
int32_t GameDay(const SocialTurn& turn, int64_t unixTime);
int64_t StartOfDay(const SocialTurn& turn, int32_t day);
// The Monday after this day.
int32_t NextWeek(int32_t day);

// This request is the first one of a day: what the player saw may be of yesterday.
bool IsFirstOfDay(const SocialTurn& turn);

// Runs before each request, and does something with the first one of a day.
void NewDay(SocialTurn& turn);

} // namespace servers
