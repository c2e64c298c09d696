#pragma once

#include <string>
#include <string_view>

#include "engine/text/DateTime.h"

// Lengths of time as the screens tell them, in the largest unit that fits.
namespace TimeSpanEx {

std::string AgoText(engine::TimeSpan ago);
// The group's texts 1 to 3 are for days, hours and minutes.
std::string RemainText(engine::TimeSpan remain, std::string_view textGroup = "remain");
// In hours, minutes and seconds.
std::string GetLimitTermString(engine::TimeSpan remain);

} // namespace TimeSpanEx
