#pragma once

#include <string>

#include "engine/text/DateTime.h"

// Lengths of time as the screens tell them, in the largest unit that fits.
namespace TimeSpanEx {

std::string AgoText(engine::TimeSpan ago);
std::string RemainText(engine::TimeSpan remain);
// In hours, minutes and seconds.
std::string GetLimitTermString(engine::TimeSpan remain);

} // namespace TimeSpanEx
