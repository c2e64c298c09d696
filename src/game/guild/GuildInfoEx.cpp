/*
 * Reads single numbers of a guild's rank out of the rank table; the getters differ only in the
 * column or the rank they pass to the lookup.
 */
#include "game/guild/GuildInfoEx.h"

#include "data/tables/GuildTables.h"
#include "records/data/Guilds.h"

namespace GuildInfoEx {

namespace {

// The member pointer picks the column, so one check for a missing row serves every getter.
int32_t Of(int32_t rank, int32_t GuildRankRow::*column) {
  const auto row = GuildRankContainer::Find(rank);
  return row ? (*row).*column : 0;
}

} // namespace

int32_t GetMaxMemberNum(const proto::GuildInfo& guild) {
  return Of(guild.rank, &GuildRankRow::maxMemberNum);
}

int32_t GetMaxSubLeaderNum(const proto::GuildInfo& guild) {
  return Of(guild.rank, &GuildRankRow::maxSubLeaderNum);
}

int32_t GetRankTotalExp(int32_t rank) {
  return Of(rank, &GuildRankRow::totalExp);
}

int32_t GetRankTotalExp(const proto::GuildInfo& guild) {
  return GetRankTotalExp(guild.rank);
}

int32_t GetNextRankTotalExp(const proto::GuildInfo& guild) {
  return GetRankTotalExp(guild.rank + 1);
}

} // namespace GuildInfoEx
