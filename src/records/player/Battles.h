/*
 * Plain data records that pair up: an Info struct is one row of state, and the Diff struct of the
 * same name carries changed rows in modify. Where Kinds.h lists the state as MANY, the Diff also
 * has del with the keys of rows to drop; where it lists it as ONE, there is only modify. The Diffs
 * travel inside DiffResultReceiveData. DESCRIBE repeats the field names by hand, so a field added
 * to a struct has to be added to that list as well.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/enums/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Guilds.h"

// The player's battles in progress, arenas and guild.

namespace proto {

struct UserArenaInfo {
  ArenaType arena_type{};
  int32_t seasonid = 0;
  int32_t arena_groupid = 0;
  int32_t arena_last_rank = 0;
  int32_t arena_best_rank = 0;
  int32_t arena_all_time_best_rank = 0;
  PlayArenaState play_state{};
  uint32_t next_start_time = 0;
  int32_t play_heal_pay_count = 0;
  // Being a vector, this can be empty, unlike the numbers above, so check for that before reading
  // an element.
  std::vector<int8_t> is_notify_new_season;
  DESCRIBE(UserArenaInfo, arena_type, seasonid, arena_groupid, arena_last_rank, arena_best_rank,
           arena_all_time_best_rank, play_state, next_start_time, play_heal_pay_count, is_notify_new_season)
};

// The arena type alone is the key of a row, so del needs nothing but bare ArenaType values.
struct DiffUserArena {
  std::vector<UserArenaInfo> modify;
  std::vector<ArenaType> del;
  DESCRIBE(DiffUserArena, modify, del)
};

// The client holds one of these, so worker_type is ordinary data here. In UserBattleBstgInfo below
// the same field is the key.
struct UserBattleInfo {
  WorkerType worker_type{};
  BattleJoinType join_type{};
  BattleState play_state{};
  int32_t battle_contentid = 0;
  DESCRIBE(UserBattleInfo, worker_type, join_type, play_state, battle_contentid)
};

struct DiffUserBattle {
  std::vector<UserBattleInfo> modify;
  DESCRIBE(DiffUserBattle, modify)
};

struct UserBattleBstgInfo {
  WorkerType worker_type{};
  BattleState play_state{};
  DESCRIBE(UserBattleBstgInfo, worker_type, play_state)
};

struct DiffUserBattleBstg {
  std::vector<UserBattleBstgInfo> modify;
  std::vector<WorkerType> del;
  DESCRIBE(DiffUserBattleBstg, modify, del)
};

struct UserBattleKeepEnemyInfo {
  BattleType battle_type{};
  int32_t contentid = 0;
  std::vector<cache::BattleKeepEnemyCache> keep_enemies;
  DESCRIBE(UserBattleKeepEnemyInfo, battle_type, contentid, keep_enemies)
};

// Mirrors the two key fields of UserBattleKeepEnemyInfo, with the same names and types, because
// KeyOf in Kinds.h reads both structs by those names. Content 5 under one battle type and content
// 5 under another are different rows.
struct UserBattleKeepEnemyDelete {
  BattleType battle_type{};
  int32_t contentid = 0;
  DESCRIBE(UserBattleKeepEnemyDelete, battle_type, contentid)
};

struct DiffUserBattleKeepEnemy {
  std::vector<UserBattleKeepEnemyInfo> modify;
  std::vector<UserBattleKeepEnemyDelete> del;
  DESCRIBE(DiffUserBattleKeepEnemy, modify, del)
};

// Keyed by battle_type alone: two records with the same battle type but different battle_contentid
// count as the same row.
struct UserPlayBattleContentInfo {
  BattleType battle_type{};
  int32_t battle_contentid = 0;
  PlayBattleContentState state{};
  int32_t battle_stage_id = 0;
  int32_t bgm = 0;
  std::vector<cache::BattlePlayStoryCache> play_story;
  std::vector<cache::BattlePlayEventLimitedPvpSimpleDiffCache> limited_pvp;
  DESCRIBE(UserPlayBattleContentInfo, battle_type, battle_contentid, state, battle_stage_id, bgm, play_story,
           limited_pvp)
};

struct DiffUserPlayBattleContent {
  std::vector<UserPlayBattleContentInfo> modify;
  std::vector<BattleType> del;
  DESCRIBE(DiffUserPlayBattleContent, modify, del)
};

struct UserPlayRaidInfo {
  int64_t raid_uniqid = 0;
  int32_t raidid = 0;
  PlayRaidState state{};
  int8_t is_rescue_raid = 0;
  int32_t battle_stage_id = 0;
  int32_t bgm = 0;
  DESCRIBE(UserPlayRaidInfo, raid_uniqid, raidid, state, is_rescue_raid, battle_stage_id, bgm)
};

struct DiffUserPlayRaid {
  std::vector<UserPlayRaidInfo> modify;
  DESCRIBE(DiffUserPlayRaid, modify)
};

struct UserGuildInfo {
  int64_t cache_guildid = 0;
  std::string cache_guild_name;
  GuildPostType post_type{};
  int32_t user_guild_exp_point_num = 0;
  // Text, while penalty_time below is an unsigned number, so the two can't be compared without
  // converting one.
  std::string last_home_time;
  uint32_t penalty_time = 0;
  int32_t play_guild_battle_league_event_topid = 0;
  DESCRIBE(UserGuildInfo, cache_guildid, cache_guild_name, post_type, user_guild_exp_point_num, last_home_time,
           penalty_time, play_guild_battle_league_event_topid)
};

struct DiffUserGuild {
  std::vector<UserGuildInfo> modify;
  DESCRIBE(DiffUserGuild, modify)
};

struct UserGuildBattleInfo {
  int32_t guild_battleid = 0;
  uint32_t next_start_time = 0;
  DESCRIBE(UserGuildBattleInfo, guild_battleid, next_start_time)
};

struct DiffUserGuildBattle {
  std::vector<UserGuildBattleInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserGuildBattle, modify, del)
};

} // namespace proto
