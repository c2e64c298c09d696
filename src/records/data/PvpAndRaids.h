/*
 * Carries the state, results and history of a limited PvP event, and the standings and rewards of
 * raids. On the PvP side, EventLimitedPvpInfo gathers the users and a nested reward table, while
 * EventLimitedPvpResult reports an outcome together with snapshots of type
 * EventLimitedPvpResultBefore. On the raid side, EventRaidResultInfo joins damage rankings with
 * clear rewards. The ranked raid user comes from Rankings.h, so a field added there also changes
 * the raid records here. Totals and ranks are stored values; nothing in these structs recalculates
 * them.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"
#include "records/data/Rankings.h"
#include "records/data/Users.h"
#include "records/enums/Battle.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Home.h"

// The limited PvP event and raids.

namespace proto {

// Innermost level of the reward table. The path is
// rank_rewards[i].rank_rewards[j].rank_number_rewards[k].rewards, where the last two indexed
// levels carry a rank and a rank_number to match on.
struct EventLimitedPvpRankNumberReward {
  int32_t rank_number = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(EventLimitedPvpRankNumberReward, rank_number, rewards)
};

struct EventLimitedPvpRankReward {
  EventLimitedPvpRank rank{};
  std::vector<EventLimitedPvpRankNumberReward> rank_number_rewards;
  DESCRIBE(EventLimitedPvpRankReward, rank, rank_number_rewards)
};

// Has no key of its own, so an entry is identified only by its position in
// EventLimitedPvpInfo::rank_rewards. Sorting or dropping entries there would attach rewards to the
// wrong battle index.
struct EventLimitedPvpBattleIdxReward {
  std::vector<EventLimitedPvpRankReward> rank_rewards;
  DESCRIBE(EventLimitedPvpBattleIdxReward, rank_rewards)
};

struct EventLimitedPvpBattleUser {
  rocache::ReadOnlyUserLimitedPvp b;
  int32_t total_score = 0;
  int32_t my_score = 0;
  int32_t rank_number = 0;
  DESCRIBE(EventLimitedPvpBattleUser, b, total_score, my_score, rank_number)
};

// A rank paired with a point value. Entries can be matched by rank, so a reader need not depend on
// their order.
struct EventLimitedPvpResultRankUpInfo {
  EventLimitedPvpRank rank{};
  int32_t pt = 0;
  DESCRIBE(EventLimitedPvpResultRankUpInfo, rank, pt)
};

// Several ranks live side by side: battle_idx_rank and estimate_rank are independent fields, and
// changing win_point updates neither. Code that alters the points must refresh whatever depends on
// them.
struct EventLimitedPvpInfo {
  std::vector<EventLimitedPvpBattleUser> users;
  int32_t battle_num = 0;
  int32_t battle_num_max = 0;
  int32_t battle_idx = 0;
  int32_t day = 0;
  int32_t battle_regulationid = 0;
  FavoritePlace place{};
  std::vector<EventLimitedPvpBattleIdxReward> rank_rewards;
  StoryOfferDetail offer_detail;
  BattleRegulationLimitedRuleDetail limited_rule_info;
  std::vector<EventLimitedPvpResultRankUpInfo> rankups;
  // Holds user ids only; names and scores have to be looked up in users, and an id without a match
  // there has to be handled.
  std::vector<int32_t> first_battle_userids;
  EventLimitedPvpRank battle_idx_rank{};
  int32_t day_total_score = 0;
  int32_t rankup_win_point = 0;
  EventLimitedPvpRank estimate_rank{};
  int32_t win_point = 0;
  // Empty and a stored 0 are different states, so test for empty before reading the flag.
  std::vector<int8_t> is_rank_down;
  DESCRIBE(EventLimitedPvpInfo, users, battle_num, battle_num_max, battle_idx, day, battle_regulationid, place,
           rank_rewards, offer_detail, limited_rule_info, rankups, first_battle_userids, battle_idx_rank,
           day_total_score, rankup_win_point, estimate_rank, win_point, is_rank_down)
};

struct EventLimitedPvpResultRankingSimple {
  int32_t rank_number = 0;
  int32_t score = 0;
  rocache::ReadOnlyUser user;
  DESCRIBE(EventLimitedPvpResultRankingSimple, rank_number, score, user)
};

struct EventLimitedPvpTopRankDefenceDeckCardInfo {
  int32_t cardid = 0;
  int32_t limit_break_count = 0;
  DESCRIBE(EventLimitedPvpTopRankDefenceDeckCardInfo, cardid, limit_break_count)
};

// Repeats rank fields that EventLimitedPvpResult also has. Read them through the before list to
// get the snapshot, and directly from the result for its own values.
struct EventLimitedPvpResultBefore {
  EventLimitedPvpRank rank{};
  EventLimitedPvpRank estimate_rank{};
  int32_t win_point = 0;
  int32_t rankup_point = 0;
  std::vector<EventLimitedPvpResultRankingSimple> ranking;
  std::vector<EventLimitedPvpTopRankDefenceDeckCardInfo> toprank_card_info;
  DESCRIBE(EventLimitedPvpResultBefore, rank, estimate_rank, win_point, rankup_point, ranking, toprank_card_info)
};

struct EventLimitedPvpResult {
  int32_t battle_idx = 0;
  int32_t day = 0;
  EventLimitedPvpRank rank{};
  int32_t rank_number = 0;
  int32_t score = 0;
  int32_t day_win_point = 0;
  std::vector<cache::RewardSimple> rewards;
  // A list, so there may be no snapshot at all; a comparison with the result has to cope with
  // that.
  std::vector<EventLimitedPvpResultBefore> before;
  DESCRIBE(EventLimitedPvpResult, battle_idx, day, rank, rank_number, score, day_win_point, rewards, before)
};

struct EventLimitedPvpBattlePointDetail {
  EventLimitedPvpScoreBaseType type{};
  int32_t pt = 0;
  DESCRIBE(EventLimitedPvpBattlePointDetail, type, pt)
};

// eva_point is stored beside its typed details and isn't computed from them. If a detail is
// edited, the total must be set as well: details of 30 and 20 don't make it 50 by themselves.
struct EventLimitedPvpBattleHistoryInfoOne {
  int32_t history_time = 0;
  GameResult game_result{};
  int32_t eva_point = 0;
  std::vector<EventLimitedPvpBattlePointDetail> eva_pt_details;
  std::vector<cache::BattleGameReportCache> reports;
  cache::BattleUserInfo my_user;
  cache::BattleUserInfo vs_user;
  DESCRIBE(EventLimitedPvpBattleHistoryInfoOne, history_time, game_result, eva_point, eva_pt_details, reports, my_user,
           vs_user)
};

struct EventLimitedPvpBattleHistoryInfo {
  int32_t battle_idx = 0;
  int32_t day = 0;
  EventLimitedPvpBattleHistoryInfoOne history;
  DESCRIBE(EventLimitedPvpBattleHistoryInfo, battle_idx, day, history)
};

// is_follower and is_followee are separate flags, so both can be set at once. Don't treat them as
// two values of one choice.
struct EventRescueRaidInfo {
  RaidInfo raid;
  int32_t boss_cardid = 0;
  std::string user_name;
  int32_t use_ticket_num = 0;
  int32_t userid = 0;
  int8_t is_follower = 0;
  int8_t is_followee = 0;
  DESCRIBE(EventRescueRaidInfo, raid, boss_cardid, user_name, use_ticket_num, userid, is_follower, is_followee)
};

// raid_rank is distinct from user.user_rank, which belongs to the embedded user record. Sort a
// damage ranking by the former.
struct EventRaidDamageRankingInfo {
  cache::EventRaidRankingUserCache user;
  int8_t is_follower = 0;
  int8_t is_followee = 0;
  int32_t raid_rank = 0;
  // 64-bit, unlike the int32_t PvP scores. Sum these in an int64_t, since two values of 1500000000
  // already exceed the int32_t maximum of 2147483647.
  int64_t score_point = 0;
  DESCRIBE(EventRaidDamageRankingInfo, user, is_follower, is_followee, raid_rank, score_point)
};

// Rewards stay split by their cause, so a combined view has to walk all four lists, and the same
// reward may turn up in more than one.
struct EventRaidClearRewardInfo {
  std::vector<cache::RewardCommon> clear_rewards;
  std::vector<cache::RewardCommon> damage_ranking_rewards;
  std::vector<cache::RewardCommon> card_bonus_rewards;
  std::vector<cache::RewardCommon> last_attack_bonus_rewards;
  DESCRIBE(EventRaidClearRewardInfo, clear_rewards, damage_ranking_rewards, card_bonus_rewards,
           last_attack_bonus_rewards)
};

struct EventRaidResultInfo {
  std::vector<EventRaidDamageRankingInfo> damage_ranking_users;
  std::vector<EventRaidClearRewardInfo> clear_reward_info;
  int64_t score_point = 0;
  int64_t inner_chara_bonus_score_point = 0;
  DESCRIBE(EventRaidResultInfo, damage_ranking_users, clear_reward_info, score_point, inner_chara_bonus_score_point)
};

} // namespace proto
