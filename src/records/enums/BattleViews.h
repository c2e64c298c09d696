#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// How battles are shown. Servers know nothing of it.

// The kind of battle that is shown.
enum class InGameSection : int32_t { None = -1, MultiRoom, Main };
ENUM_NAMES(InGameSection, None, MultiRoom, Main)

// How teammates stand on the stage: all of them, in the order in which they act, only the first one of the party, or
// only the one who acts next.
enum class PlayerCharaViewType : int32_t { Normal, Order, Leader, Front };
ENUM_NAMES(PlayerCharaViewType, Normal, Order, Leader, Front)
