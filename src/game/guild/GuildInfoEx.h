#pragma once

#include <cstdint>

namespace proto {
struct GuildInfo;
}

// What the rank of a guild means. 0 for a rank that isn't there, as behind the highest one.
namespace GuildInfoEx {

int32_t GetMaxMemberNum(const proto::GuildInfo& guild);
int32_t GetMaxSubLeaderNum(const proto::GuildInfo& guild);
int32_t GetRankTotalExp(int32_t rank); // at which it is reached
int32_t GetRankTotalExp(const proto::GuildInfo& guild);
int32_t GetNextRankTotalExp(const proto::GuildInfo& guild);

} // namespace GuildInfoEx
