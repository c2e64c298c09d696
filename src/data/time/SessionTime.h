#pragma once

#include <cstdint>

#include "engine/text/DateTime.h"

// When the session with the social server ends. Every reply prolongs it.
namespace SessionTime {

// From now on the replies of the social server tell.
void Init();
void Setup(int64_t sv_time);

engine::DateTime Time();
// The session still stands.
bool Enable();

} // namespace SessionTime
