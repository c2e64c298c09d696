/*
 * Picks the unit for a length of time and lets the text tables word it, cutting off what is
 * smaller.
 */
#include "data/time/TimeSpanEx.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/utility/Utility.h"

std::string TimeSpanEx::AgoText(engine::TimeSpan ago) {
  // Cut, not rounded: 47 hours are 1 day.
  if (ago.TotalDays() >= 1) return Utility::GetAgoDText(ago.Days());
  if (ago.TotalHours() >= 1) return Utility::GetAgoHText(ago.Hours());
  return Utility::GetAgoMText(static_cast<int32_t>(ago.TotalMinutes()));
}

std::string TimeSpanEx::RemainText(engine::TimeSpan remain, std::string_view textGroup) {
  if (remain.Days() >= 1) return Words(textGroup, 1, remain.Days());
  if (remain.Hours() >= 1) return Words(textGroup, 2, remain.Hours());
  // Under a minute reads as 0, and so does a time that is over.
  return Words(textGroup, 3, std::max(remain.Minutes(), 0));
}

std::string TimeSpanEx::GetLimitTermString(engine::TimeSpan remain) {
  // Total hours, since no days are shown: 2 days and 3 hours give 51.
  const auto hours = static_cast<int32_t>(remain.TotalHours());
  return Utility::GetRemainTimeHMSText(hours, remain.Minutes(), remain.Seconds());
}
