#pragma once

#include <cstdint>

// What kind of change a text above a character tells of.
enum class InGameStateType : int32_t { Normal, Buff, Debuff, Heal };
