#pragma once

#include <cstdint>

namespace proto {
struct ServerConstInfo;
}

// What a unit of co-op stamina costs, in gems, when the player has bought so many on that day: each is dearer.
int32_t CoopStaminaPrice(const proto::ServerConstInfo& of, int32_t bought);
