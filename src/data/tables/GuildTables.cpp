/*
 * Turns a guild's total experience into a rank, and a gain of experience into guild money. Both
 * climb the rank table one key at a time and end at the first gap or at the server's highest rank.
 * Without the server's constants the rank is 1 and the money 0.
 */
#include "data/tables/GuildTables.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "records/player/ServerConst.h"

namespace {

const TableClass<GuildRankContainer> ranks("guildrank");
const TableClass<GuildTitleContainer> titles("guildtitle");
const TableClass<GuildBoostContainer> boosts("guildboost");
const TableClass<GuildBattleClientContainer> battles("guildbattleclient");

} // namespace

int32_t GuildRankContainerEx::GetRankMax(const GuildRankContainer*) {
  const auto* constants = ServerConstants();
  return constants ? constants->guild_rank_max : 0;
}

int32_t GuildRankContainerEx::GetRankByTotalExp(const GuildRankContainer* self, int32_t total_exp) {
  return GetRankByTotalExp(self, total_exp, GetRankMax(self));
}

int32_t GuildRankContainerEx::GetRankByTotalExp(const GuildRankContainer* self, int32_t total_exp, int32_t rank_max) {
  int32_t rank = 1;
  // A rank is reached at exactly its total: with totals of 0, 100 and 300, both 100 and 299 give
  // rank 2.
  while (rank < rank_max) {
    const auto next = self ? self->Get(rank + 1) : nullptr;
    if (!next || next->totalExp > total_exp) break;
    rank++;
  }
  return rank;
}

int32_t GuildRankContainerEx::CalcMoneyGuildNum(const GuildRankContainer* self, int32_t old_total_exp,
                                                int32_t add_total_exp) {
  const auto* constants = ServerConstants();
  return constants ? CalcMoneyGuildNum(self, *constants, old_total_exp, add_total_exp) : 0;
}

int32_t GuildRankContainerEx::CalcMoneyGuildNum(const GuildRankContainer* self, const proto::ServerConstInfo& constants,
                                                int32_t old_total_exp, int32_t add_total_exp) {
  if (!self) return 0;
  const int64_t cap = constants.money_guild_max;
  int64_t sum = 0, exp = old_total_exp, add = add_total_exp;
  // With those totals and rates of 1000, 1500 and 2000, a gain of 100 from 50 on earns 50 at rank
  // 1 and 75 at rank 2, together 125.
  for (int32_t rank = GetRankByTotalExp(self, old_total_exp, constants.guild_rank_max); add > 0 && sum < cap; rank++) {
    const auto current = self->Get(rank), next = self->Get(rank + 1);
    if (!current) break;
    const bool isLast = !next || rank >= constants.guild_rank_max;
    // The last rank has no upper end, so it takes all that is left.
    const int64_t step = isLast ? add : std::min(add, next->totalExp - exp);
    // Each rank's share is rounded down by itself.
    sum += step * current->moneyGuildRate / 1000;
    add -= step;
    exp += step;
  }
  return static_cast<int32_t>(std::min(sum, cap));
}
