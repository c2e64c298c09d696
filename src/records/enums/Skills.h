#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// When a passive skill takes effect by itself.
enum class SkillTrigger : int32_t { None = 0, BattleStart = 1100, TurnStart = 1200, HpHalf = 1300 };
ENUM_NAMES(SkillTrigger, None, BattleStart, TurnStart, HpHalf)
