#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Rewards.h"

namespace proto {
struct ServerConstInfo;
}

// Guilds: their ranks, titles and boosts, and the names of their battles.

struct GuildRankRow {
  int32_t key = 0;      // the rank, from 1 on without gaps
  int32_t totalExp = 0; // at which it is reached
  int32_t maxMemberNum = 0;
  int32_t maxSubLeaderNum = 0;
  int32_t moneyGuildRate = 0; // guild money for 1000 points of experience that the guild gains at this rank
  int32_t expCardRate = 0;
  int32_t moneyRate = 0;
  int32_t itemDropRate = 0;
  int32_t guildTitleid = 0; // the title that it gives

  DESCRIBE(GuildRankRow, key, totalExp, maxMemberNum, maxSubLeaderNum, moneyGuildRate, expCardRate, moneyRate,
           itemDropRate, guildTitleid)
};
using GuildRankContainer = IntKeyContainerBase<GuildRankRow>;

struct GuildTitleRow {
  int32_t key = 0;
  int32_t pmc_rank = 0;
  std::string title;
  std::string name;
  std::string event_guild_title;
  int32_t iconid = 0;
  std::string info;
  std::string scheduleTag; // releases it

  DESCRIBE(GuildTitleRow, key, pmc_rank, title, name, event_guild_title, iconid, info, scheduleTag)
};
using GuildTitleContainer = IntKeyContainerBase<GuildTitleRow>;

enum class BattleBoostEffectType : int32_t { None, ParamValue, ParamRate, PassiveSkill };
ENUM_NAMES(BattleBoostEffectType, None, ParamValue, ParamRate, PassiveSkill)

struct GuildBoostRow {
  int32_t key = 0;
  std::string name;
  int32_t iconid = 0;
  std::string description;
  Rarity rarity{}; // N is a usual one, the others are rare
  BattleBoostEffectType boostEffectType{};

  DESCRIBE(GuildBoostRow, key, name, iconid, description, rarity, boostEffectType)
};
using GuildBoostContainer = IntKeyContainerBase<GuildBoostRow>;

struct GuildBattleClientRow {
  int32_t key = 0;
  std::string name;
  std::string schedule;

  DESCRIBE(GuildBattleClientRow, key, name, schedule)
};
using GuildBattleClientContainer = IntKeyContainerBase<GuildBattleClientRow>;

namespace GuildRankContainerEx {

// The server's limit; 0 before the player's data is there.
int32_t GetRankMax(const GuildRankContainer* self);
int32_t GetRankByTotalExp(const GuildRankContainer* self, int32_t total_exp);
int32_t GetRankByTotalExp(const GuildRankContainer* self, int32_t total_exp, int32_t rank_max);

// The guild money that a gain of experience earns, at the rate of each rank that the guild passes.
int32_t CalcMoneyGuildNum(const GuildRankContainer* self, int32_t old_total_exp, int32_t add_total_exp);
int32_t CalcMoneyGuildNum(const GuildRankContainer* self, const proto::ServerConstInfo& constants,
                          int32_t old_total_exp, int32_t add_total_exp);

} // namespace GuildRankContainerEx
