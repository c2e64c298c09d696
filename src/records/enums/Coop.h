/*
 * Tells the kinds of co-op play apart, with None at zero.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

enum class CoopType : int32_t { None, Normal, EventFlood, EventFloodInfinity };
ENUM_NAMES(CoopType, None, Normal, EventFlood, EventFloodInfinity)
