/*
 * Carries the state and results of two guild contests. For the guild battle there are league
 * scores, ceremonies, damage logs, rewards and rank predictions; for the recapture battle there
 * are places, their enemies and rewards, and a log. League data nests as a day's round, its
 * groups, their guild scores, then the guild. The proto records embed GuildSimple and the reward
 * types from cache by value. Ranks, totals and hits are stored as given, not worked out here, so
 * whoever fills a record must keep them in step.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Decks.h"
#include "records/data/Rankings.h"
#include "records/enums/Battle.h"
#include "records/enums/Cards.h"
#include "records/enums/EventBattles.h"

// The guild battle and the recapture battle.

namespace cache {

struct GuildBattleResultCache {
  // Signed here but unsigned in GuildBattleDamageLog. A logged value above 2147483647 does not fit
  // in this field.
  int32_t damage = 0;
  std::vector<BattleScoreCache> scores;
  GameResult game_result{};
  int32_t ally_action_count = 0;
  DESCRIBE(GuildBattleResultCache, damage, scores, game_result, ally_action_count)
};

// A snapshot of name and rank held by value in score and prediction records, so those keep the old
// name if the guild is renamed later.
struct GuildSimple {
  int64_t guildid = 0;
  std::string name;
  int32_t rank = 0;
  int32_t leader_profile_cardid = 0;
  DESCRIBE(GuildSimple, guildid, name, rank, leader_profile_cardid)
};

struct GuildBattleLeagueScoreCache {
  GuildSimple guild;
  int64_t score = 0;
  // An empty vector can stand for no rank yet, which a plain int could not tell from 0. Check for
  // empty before reading, here and in result.
  std::vector<int32_t> ranking_rank;
  std::vector<int32_t> result;
  DESCRIBE(GuildBattleLeagueScoreCache, guild, score, ranking_rank, result)
};

struct GuildBattleLeagueGroupCache {
  int32_t groupid = 0;
  std::vector<GuildBattleLeagueScoreCache> guild_scores;
  DESCRIBE(GuildBattleLeagueGroupCache, groupid, guild_scores)
};

// Top of the league data for one day. A score is found at groups[i].guild_scores[j].score, and
// both lists keep the order in which they were filled, which need not be by score.
struct GuildBattleLeagueRoundCache {
  int32_t day = 0;
  std::vector<GuildBattleLeagueGroupCache> groups;
  DESCRIBE(GuildBattleLeagueRoundCache, day, groups)
};

} // namespace cache

namespace proto {

struct EventGuildBattlePreliminaryCeremonyInfo {
  int32_t rank = 0;
  std::string guild_name;
  int32_t event_topid = 0;
  int64_t score_point = 0;
  std::vector<cache::RewardCommon> rewards;
  int8_t is_league = 0;
  DESCRIBE(EventGuildBattlePreliminaryCeremonyInfo, rank, guild_name, event_topid, score_point, rewards, is_league)
};

// Close to the preliminary record, but it adds day and has is_win in place of is_league. The two
// flags answer different questions, so do not copy one into the other.
struct EventGuildBattleGroupCeremonyInfo {
  int32_t rank = 0;
  std::string guild_name;
  int32_t event_topid = 0;
  int64_t score_point = 0;
  int32_t day = 0;
  std::vector<cache::RewardCommon> rewards;
  int8_t is_win = 0;
  DESCRIBE(EventGuildBattleGroupCeremonyInfo, rank, guild_name, event_topid, score_point, day, rewards, is_win)
};

struct EventGuildBattleLeagueCeremonyInfo {
  int32_t event_topid = 0;
  std::vector<RankingUserInfo> rank_infos;
  DESCRIBE(EventGuildBattleLeagueCeremonyInfo, event_topid, rank_infos)
};

// Groups three kinds of ceremony in separate lists. Each may be empty, so a reader has to look at
// all three before deciding that there is nothing to show.
struct CeremonyInfo {
  std::vector<EventGuildBattlePreliminaryCeremonyInfo> guild_battles;
  std::vector<EventGuildBattleGroupCeremonyInfo> guild_battle_groups;
  std::vector<EventGuildBattleLeagueCeremonyInfo> guild_battle_leagues;
  DESCRIBE(CeremonyInfo, guild_battles, guild_battle_groups, guild_battle_leagues)
};

struct GuildBattleEnemyInfo {
  int32_t enemy_cardid = 0;
  int32_t enemy_level = 0;
  // For a percentage, widen before multiplying: hp_now * 100 overflows an int32_t above 21474836.
  // Test hp_max first too, since its default of 0 would be a division by zero.
  int32_t hp_now = 0;
  int32_t hp_max = 0;
  DESCRIBE(GuildBattleEnemyInfo, enemy_cardid, enemy_level, hp_now, hp_max)
};

struct GuildBattleDamageLog {
  int32_t userid = 0;
  std::string user_name;
  int32_t profile_cardid = 0;
  int8_t type = 0;
  // Unsigned, so mixing it with a negative int32_t in a comparison turns that number into a huge
  // one. Sum several logs in 64 bits.
  uint32_t damage = 0;
  int32_t time = 0;
  int32_t deck_power = 0;
  std::vector<int32_t> battle_cardids;
  std::vector<int32_t> assist_cardids;
  DESCRIBE(GuildBattleDamageLog, userid, user_name, profile_cardid, type, damage, time, deck_power, battle_cardids,
           assist_cardids)
};

struct GuildBattleDamageLogList {
  std::vector<int32_t> enemy_cardids;
  int32_t enemy_level = 0;
  // An int8_t here, while other records keep day in 32 bits. Values above 127 do not fit.
  int8_t day = 0;
  std::vector<GuildBattleDamageLog> logs;
  DESCRIBE(GuildBattleDamageLogList, enemy_cardids, enemy_level, day, logs)
};

struct EventGuildBattleDailyGuildGroupRankingInfo {
  int32_t groupid = 0;
  int32_t rank = 0;
  int64_t score_point = 0;
  DESCRIBE(EventGuildBattleDailyGuildGroupRankingInfo, groupid, rank, score_point)
};

// Has the same enemy_cardids and enemy_level as GuildBattleDamageLogList, so rewards and logs can
// be matched on them. Comparing the vectors with == also needs the cards in the same order.
struct GuildBattleRewardInfo {
  std::vector<int32_t> enemy_cardids;
  int32_t enemy_level = 0;
  std::vector<cache::RewardCommon> rewards;
  DESCRIBE(GuildBattleRewardInfo, enemy_cardids, enemy_level, rewards)
};

struct EventGuildBattleTopLeagueGroupInfo {
  std::string guild_name;
  int32_t rank = 0;
  int64_t score_point = 0;
  std::vector<int8_t> league_ceremony;
  // Empty, 0 and 1 are three states, so reading the first element without a check is undefined
  // when nothing was stored.
  std::vector<int8_t> lose;
  DESCRIBE(EventGuildBattleTopLeagueGroupInfo, guild_name, rank, score_point, league_ceremony, lose)
};

struct EventGuildBattleTopPreliminaryInfo {
  GuildBattlePreliminaryLeagueType league_type{};
  DESCRIBE(EventGuildBattleTopPreliminaryInfo, league_type)
};

struct EventGuildBattleLeagueGroupInfo {
  int32_t winner_num = 0;
  int32_t winner_best_rank = 0;
  DESCRIBE(EventGuildBattleLeagueGroupInfo, winner_num, winner_best_rank)
};

struct GuildBattleLeaguePredictionGuild {
  cache::GuildSimple guild;
  int64_t score = 0;
  // Optional here, but a plain predictied_rank in GuildBattleLeaguePredictionGuildResult. When
  // copying across, an empty vector needs a value chosen for it, as 0 is that field's default.
  std::vector<int32_t> prediction_rank;
  DESCRIBE(GuildBattleLeaguePredictionGuild, guild, score, prediction_rank)
};

struct GuildBattleLeaguePredictionRewardInfo {
  GuildBattleLeaguePredictionResultType type{};
  std::vector<cache::RewardCommon> rewards;
  DESCRIBE(GuildBattleLeaguePredictionRewardInfo, type, rewards)
};

struct GuildBattleLeaguePredictionDayReward {
  int32_t day = 0;
  std::vector<GuildBattleLeaguePredictionRewardInfo> reward_infos;
  // Uses the same enum as type in reward_infos, so a stored result can be looked up there. Being a
  // vector, it can be empty, and a zero enum value is then not mistaken for a result.
  std::vector<GuildBattleLeaguePredictionResultType> result_type;
  DESCRIBE(GuildBattleLeaguePredictionDayReward, day, reward_infos, result_type)
};

struct GuildBattleLeaguePrediction {
  int32_t pickup_blockid = 0;
  int32_t pickup_groupid = 0;
  int32_t play_day = 0;
  std::vector<GuildBattleLeaguePredictionGuild> prediction_guilds;
  std::vector<GuildBattleLeaguePredictionDayReward> day_rewards;
  DESCRIBE(GuildBattleLeaguePrediction, pickup_blockid, pickup_groupid, play_day, prediction_guilds, day_rewards)
};

struct GuildBattleLeaguePredictionGuildResult {
  cache::GuildSimple guild;
  int64_t score = 0;
  int32_t rank = 0;
  int32_t predictied_rank = 0;
  // Held on its own and not derived from the two ranks above, so changing either rank does not
  // update it.
  int8_t is_hit = 0;
  DESCRIBE(GuildBattleLeaguePredictionGuildResult, guild, score, rank, predictied_rank, is_hit)
};

struct GuildBattleLeaguePredictionResult {
  int32_t day = 0;
  std::vector<GuildBattleLeaguePredictionGuildResult> guilds;
  // A single record, where the day rewards above have a list. It cannot be absent: left unfilled,
  // it shows a zero type and no rewards.
  GuildBattleLeaguePredictionRewardInfo reward_info;
  DESCRIBE(GuildBattleLeaguePredictionResult, day, guilds, reward_info)
};

struct RecaptureBattleInfo {
  int32_t recapture_battleid = 0;
  int32_t map_layoutid = 0;
  std::string favorite_place_rule_label;
  DESCRIBE(RecaptureBattleInfo, recapture_battleid, map_layoutid, favorite_place_rule_label)
};

struct RecaptureBattleLocationBattleUserInfo {
  int32_t userid = 0;
  std::string name;
  int64_t battle_start_time = 0;
  DESCRIBE(RecaptureBattleLocationBattleUserInfo, userid, name, battle_start_time)
};

struct RecaptureBattleLocationBaseInfo {
  int32_t recapture_battle_locationid = 0;
  // RecaptureBattleLogInfo and RecaptureBattleCompleteRewardInfo carry a number but no
  // recapture_battle_locationid, so matching them to a place has to go through this field.
  int32_t number = 0;
  std::string name;
  RecaptureBattleLocationType location_type{};
  int32_t location_extra_type_flag = 0;
  std::vector<int32_t> condition_numbers;
  int8_t is_defeat_again = 0;
  int32_t gauge = 0;
  // A count and not a flag, so testing it for non-zero loses how many times.
  int32_t complete_count = 0;
  int32_t enemy_rank = 0;
  int32_t max_enemy_rank = 0;
  int32_t recommend_power = 0;
  int32_t total_max_hp = 0;
  std::vector<EnemyInfo> enemies;
  StoryOfferDetail offer_detail;
  ElementType deck_bonus_element{};
  // Same element type as complete_bonus_rules below, so swapping the two lists still compiles.
  std::vector<BattleBonusCountRuleInfo> deck_bonus_element_rules;
  std::vector<BattleBonusCountRuleInfo> complete_bonus_rules;
  int32_t turn_max = 0;
  DESCRIBE(RecaptureBattleLocationBaseInfo, recapture_battle_locationid, number, name, location_type,
           location_extra_type_flag, condition_numbers, is_defeat_again, gauge, complete_count, enemy_rank,
           max_enemy_rank, recommend_power, total_max_hp, enemies, offer_detail, deck_bonus_element,
           deck_bonus_element_rules, complete_bonus_rules, turn_max)
};

// Adds rewards and current users to the base record, so place data is one level down, as in
// location_base.gauge. The three reward lists share one type, and only their names keep them
// apart.
struct RecaptureBattleLocationInfo {
  RecaptureBattleLocationBaseInfo location_base;
  std::vector<cache::RewardSimple> drop_rewards;
  std::vector<cache::RewardSimple> complete_rewards;
  std::vector<cache::RewardSimple> defeat_again_rewards;
  int32_t add_gauge = 0;
  int32_t open_time = 0;
  std::vector<RecaptureBattleLocationBattleUserInfo> battle_user;
  DESCRIBE(RecaptureBattleLocationInfo, location_base, drop_rewards, complete_rewards, defeat_again_rewards, add_gauge,
           open_time, battle_user)
};

struct RecaptureBattleCompleteRewardInfo {
  int32_t number = 0;
  std::vector<cache::RewardSimple> rewards;
  RecaptureBattleDamageLogType damage_log_type{};
  DESCRIBE(RecaptureBattleCompleteRewardInfo, number, rewards, damage_log_type)
};

struct RecaptureBattleLogInfo {
  int32_t userid = 0;
  std::string user_name;
  int32_t profile_cardid = 0;
  int32_t number = 0;
  std::string name;
  RecaptureBattleDamageLogType damage_log_type{};
  int32_t get_gauge = 0;
  int32_t time = 0;
  int32_t deck_power = 0;
  // Holds whole deck records, where GuildBattleDamageLog lists bare card ids in two vectors. Code
  // that shows both kinds of log needs a separate path for each.
  std::vector<cache::CardDeckSimpleCache> deck;
  int32_t enemy_cardid = 0;
  DESCRIBE(RecaptureBattleLogInfo, userid, user_name, profile_cardid, number, name, damage_log_type, get_gauge, time,
           deck_power, deck, enemy_cardid)
};

// Same idea as EventGuildBattleDailyGuildGroupRankingInfo, but the score is named daily_score, so
// shared code cannot read it under one name.
struct EventRecaptureBattleDailyGuildGroupRankingInfo {
  int32_t groupid = 0;
  int32_t rank = 0;
  int64_t daily_score = 0;
  DESCRIBE(EventRecaptureBattleDailyGuildGroupRankingInfo, groupid, rank, daily_score)
};

} // namespace proto
