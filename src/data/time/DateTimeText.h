#pragma once

#include <string_view>

#include "engine/text/DateTime.h"

// "2024/03/09 4:05:06" or "2024-03-09", the time or its seconds may be left out; false when it is none.
bool TryParseDateTime(std::string_view text, engine::DateTime& time);
