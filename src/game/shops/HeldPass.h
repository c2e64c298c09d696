#pragma once

#include <cstdint>

#include "engine/text/DateTime.h"

// The passes that the player has.
namespace HeldPass {

// How long one still lasts; nothing for one that they don't have, or that has no end.
engine::TimeSpan Left(int32_t purchaseItemId);

} // namespace HeldPass
