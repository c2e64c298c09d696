/*
 * Records for arena rewards and history, for competitions, and for co-op rooms and their history.
 * Small records are nested by value into larger ones: CoopReceiveHistoryInfo holds
 * CoopHistoryMemberInfo, which holds CoopMemberInfo, which holds the user. A type must therefore
 * be complete before the one that contains it, which fixes the order of the definitions here and
 * requires the includes of the other data headers. Enemies, offers and rewards come from those
 * headers and have the same form in competitions and co-op.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Users.h"
#include "records/enums/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/Guilds.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"

// The arena, competitions and co-op.

namespace cache {

// One reward for a span of ranks from min_rank to max_rank, kept apart by arena_type, so a lookup
// needs the type as well as the rank.
struct ArenaBestRankReward {
  int32_t id = 0;
  ArenaType arena_type{};
  int32_t min_rank = 0;
  int32_t max_rank = 0;
  int32_t pitch_rank = 0;
  int32_t pay_point = 0;
  DESCRIBE(ArenaBestRankReward, id, arena_type, min_rank, max_rank, pitch_rank, pay_point)
};

// Like ArenaBestRankReward it covers a span of ranks, but entries also belong to a
// daily_reward_groupid, and the reward can combine points, money and an item.
struct ArenaDailyReward {
  int32_t id = 0;
  ArenaType arena_type{};
  int32_t daily_reward_groupid = 0;
  int32_t min_rank = 0;
  int32_t max_rank = 0;
  int32_t pay_point = 0;
  int32_t money = 0;
  ItemSimpleCommon item_simple;
  DESCRIBE(ArenaDailyReward, id, arena_type, daily_reward_groupid, min_rank, max_rank, pay_point, money, item_simple)
};

struct CompetitionConditionSetting {
  std::vector<int32_t> ids;
  DESCRIBE(CompetitionConditionSetting, ids)
};

} // namespace cache

namespace proto {

struct ArenaPointRewardInfo {
  int32_t now = 0;
  int32_t max = 0;
  RewardType reward_type{};
  DESCRIBE(ArenaPointRewardInfo, now, max, reward_type)
};

struct ArenaBattleHistoryInfo {
  int64_t roomid = 0;
  int32_t history_time = 0;
  int8_t can_replay = 0;
  GameResult game_result{};
  // An entry holds nothing but a GameResult, so this is a list of single results beside the one
  // game_result above.
  std::vector<cache::BattleGameReportCache> reports;
  cache::BattleUserInfo my_user;
  cache::BattleUserInfo vs_user;
  int32_t vs_rank = 0;
  DESCRIBE(ArenaBattleHistoryInfo, roomid, history_time, can_replay, game_result, reports, my_user, vs_user, vs_rank)
};

struct ArenaBeforeResult {
  int32_t seasonid = 0;
  int32_t best_rank = 0;
  int32_t rank = 0;
  DESCRIBE(ArenaBeforeResult, seasonid, best_rank, rank)
};

struct CompetitionDetailInfo {
  int32_t base_point = 0;
  FavoritePlace place{};
  int32_t cond_groupid = 0;
  std::vector<EnemyInfo> enemies;
  StoryOfferDetail offer_detail;
  // Three states to keep apart: no value is undecided, an empty list is a decision without
  // settings, and {4, 9} is a decision for those two. Check has_value() before looking at the
  // list.
  std::optional<std::vector<int32_t>> cond_settings; // nothing before the player has decided
  DESCRIBE(CompetitionDetailInfo, base_point, place, cond_groupid, enemies, offer_detail, cond_settings)
};

struct CompetitionScoreRankInfo {
  CompetitionScoreRank rank{};
  int32_t score = 0;
  DESCRIBE(CompetitionScoreRankInfo, rank, score)
};

struct CompetitionInfo {
  int32_t competitionid = 0;
  std::string bossname;
  std::string bossimg;
  int32_t high_score = 0;
  int32_t next_high_score = 0;
  std::vector<CompetitionScoreRankInfo> score_ranks;
  std::vector<cache::RewardSimple> once_rewards;
  int8_t is_once_reward_received = 0;
  CompetitionDetailInfo detail;
  DESCRIBE(CompetitionInfo, competitionid, bossname, bossimg, high_score, next_high_score, score_ranks, once_rewards,
           is_once_reward_received, detail)
};

// Carries the earlier and the present high score together, so the two can be compared without
// keeping an old CompetitionInfo: 900 and 1200 show a gain of 300.
struct EndBattleCompetitionInfo {
  int32_t old_high_score = 0;
  int32_t high_score = 0;
  CompetitionScoreRank high_score_rank{};
  int32_t score = 0;
  CompetitionScoreRank score_rank{};
  int32_t deck_cost = 0;
  // An array, while CompetitionInfo holds its detail by value, so it may be empty and needs a
  // check before its first element is read.
  std::vector<CompetitionDetailInfo> detail;
  std::vector<cache::RewardSimple> once_rewards;
  std::vector<CompetitionCancelReason> cancel_reason;
  DESCRIBE(EndBattleCompetitionInfo, old_high_score, high_score, high_score_rank, score, score_rank, deck_cost, detail,
           once_rewards, cancel_reason)
};

// The first three lists are flat. The last three are in steps, where an entry pairs a key with a
// list of its own, so one key can give several rewards.
struct CoopRewardInfo {
  std::vector<cache::RewardSimple> battle_rewards;
  std::vector<cache::RewardSimple> once_rewards;
  std::vector<cache::RewardSimple> event_rewards;
  // Keyed by text and not by number, as result_battle_rank in CoopDamageBattleHistoryInfo is text
  // too. Sorting by this key gives the order of letters, not of ranks.
  std::vector<cache::StringRewardSimple> battle_result_rank_rewards;
  std::vector<cache::ValueRewardSimple> attack_ctb_rewards;
  std::vector<cache::ValueRewardSimple> offer_ctb_rewards;
  DESCRIBE(CoopRewardInfo, battle_rewards, once_rewards, event_rewards, battle_result_rank_rewards, attack_ctb_rewards,
           offer_ctb_rewards)
};

struct CoopInfo {
  int32_t coopid = 0;
  int32_t need_power = 0;
  std::vector<EnemyInfo> enemies;
  CoopRewardInfo reward;
  StoryOfferDetail offer_detail;
  // is_new and is_lock are arrays, so check that they are not empty before reading their first
  // element.
  std::vector<int8_t> is_new;
  std::vector<int8_t> is_lock;
  int32_t use_ticket_num = 0;
  DESCRIBE(CoopInfo, coopid, need_power, enemies, reward, offer_detail, is_new, is_lock, use_ticket_num)
};

struct CoopHistoryInfo {
  int32_t coopid = 0;
  GameResult game_result{};
  int32_t history_time = 0;
  int32_t end_time = 0;
  DESCRIBE(CoopHistoryInfo, coopid, game_result, history_time, end_time)
};

struct CoopMemberInfo {
  rocache::ReadOnlyUser user;
  int32_t userid = 0;
  int32_t deck_power = 0;
  UserGuildScoutState scout_state{};
  DESCRIBE(CoopMemberInfo, user, userid, deck_power, scout_state)
};

struct CoopHistoryMemberInfo {
  CoopMemberInfo member;
  int32_t attack_ctb = 0;
  int32_t offer_ctb = 0;
  // 64 bits wide, unlike the two counts above. A sum over members must be just as wide, since 32
  // bits end at 2,147,483,647.
  int64_t attack_damage = 0;
  DESCRIBE(CoopHistoryMemberInfo, member, attack_ctb, offer_ctb, attack_damage)
};

// Names the host alone. The other members of the room have no place in this record.
struct CoopRoomInfo {
  int64_t roomid = 0;
  std::string passwd;
  CoopInfo coop;
  CoopMemberInfo host_member;
  DESCRIBE(CoopRoomInfo, roomid, passwd, coop, host_member)
};

struct CoopDamageBattleHistoryInfo {
  std::string result_battle_rank;
  int64_t total_damage = 0;
  DESCRIBE(CoopDamageBattleHistoryInfo, result_battle_rank, total_damage)
};

struct CoopReceiveHistoryInfo {
  int32_t history_time = 0;
  CoopRewardInfo reward;
  std::vector<CoopHistoryMemberInfo> members;
  std::vector<CoopDamageBattleHistoryInfo> damage_battle;
  DESCRIBE(CoopReceiveHistoryInfo, history_time, reward, members, damage_battle)
};

} // namespace proto
