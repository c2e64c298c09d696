#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// What lies on the map of a recapture battle.
enum class RecaptureBattleObjectType : int32_t { COMMON, STAGE, ROOT };
ENUM_NAMES(RecaptureBattleObjectType, COMMON, STAGE, ROOT)
