#pragma once

#include <cstdint>
#include <optional>

#include "records/enums/Rewards.h"

namespace proto {
struct ServerConstInfo;
}

// How much of a money a player can hold; nothing for what has no limit. Client and servers go by the same.
std::optional<int64_t> MoneyLimit(const proto::ServerConstInfo& constants, RewardType type);
