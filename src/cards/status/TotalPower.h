#pragma once

#include <cstdint>
#include <span>

namespace cache {
struct CardStatusCommon;
}
namespace proto {
struct ServerConstInfo;
}

// The one number that tells how strong a card is.
int32_t TotalPower(const proto::ServerConstInfo& rates, int32_t rank, const cache::CardStatusCommon& status,
                   std::span<const int32_t> skill_ranks, int32_t activeSkillTags);
