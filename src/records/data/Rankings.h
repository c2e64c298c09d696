/*
 * Describes ranking tables whose rows can stand for guilds, guild members, raid users or season
 * users. The row-specific data lives in cache structs gathered by RankingUserContentCache;
 * RankingUserInfo adds rank and score to that, and RankingInfo combines the rows with reward
 * ranges and the ranking type. Smaller proto records carry just a rank, a rank percentage or a
 * final result. A row doesn't record its own ranking type, so it has to be read together with the
 * RankingInfo that holds it.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Guilds.h"

// Rankings of players and guilds.

namespace cache {

struct EventRaidRankingUserCache {
  int32_t userid = 0;
  std::string name;
  int32_t user_rank = 0;
  int32_t deck_power = 0;
  // Stored apart from battle_card_statuses, with no check that the two lengths agree. Compare the
  // sizes before pairing by index, and reorder both lists together.
  std::vector<int32_t> battle_cardids;
  std::vector<CardGrowCommon> battle_card_statuses;
  SelectUserTitleCacheList select_user_titles;
  DESCRIBE(EventRaidRankingUserCache, userid, name, user_rank, deck_power, battle_cardids, battle_card_statuses,
           select_user_titles)
};

// Keeps a win count and a list flag: an empty is_result differs from one holding 0, although
// win_count is 0 in a fresh object either way.
struct RankingLeagueResultCache {
  int32_t win_count = 0;
  std::vector<int8_t> is_result;
  DESCRIBE(RankingLeagueResultCache, win_count, is_result)
};

struct RankingGuildCache {
  // 64-bit, whereas the user ids in these records are int32_t. Don't pass both kinds through a
  // common 32-bit id variable.
  int64_t guildid = 0;
  std::string name;
  int32_t rank = 0;
  int32_t total_exp = 0;
  std::string comment;
  int32_t member_num = 0;
  GuildTitleSimple guild_title;
  int32_t leader_profile_cardid = 0;
  int32_t groupid = 0;
  std::vector<RankingLeagueResultCache> league_result;
  std::vector<int8_t> is_instant_guild;
  DESCRIBE(RankingGuildCache, guildid, name, rank, total_exp, comment, member_num, guild_title, leader_profile_cardid,
           groupid, league_result, is_instant_guild)
};

// Has the fields of EventRaidRankingUserCache plus guild_post_type, but there is no inheritance
// between them. A change meant for both has to be made twice.
struct RankingGuildMemberCache {
  int32_t userid = 0;
  std::string name;
  int32_t user_rank = 0;
  int32_t deck_power = 0;
  std::vector<int32_t> battle_cardids;
  std::vector<CardGrowCommon> battle_card_statuses;
  GuildPostType guild_post_type{};
  SelectUserTitleCacheList select_user_titles;
  DESCRIBE(RankingGuildMemberCache, userid, name, user_rank, deck_power, battle_cardids, battle_card_statuses,
           guild_post_type, select_user_titles)
};

// Reduced to id and name, and declared ahead of the user record that lists it. It has no
// other_users of its own, so the nesting stops after one level.
struct EventFloodCoopSeasonRankingOtherUserCache {
  int32_t userid = 0;
  std::string name;
  DESCRIBE(EventFloodCoopSeasonRankingOtherUserCache, userid, name)
};

struct EventFloodCoopSeasonRankingUserCache {
  int32_t userid = 0;
  std::string name;
  int32_t profile_cardid = 0;
  SelectUserTitleCacheList select_user_titles;
  std::vector<EventFloodCoopSeasonRankingOtherUserCache> other_users;
  DESCRIBE(EventFloodCoopSeasonRankingUserCache, userid, name, profile_cardid, select_user_titles, other_users)
};

// One list for each kind of row and no tag saying which is in use. Choose the list from the
// enclosing ranking's type, or test for empty; reading the first element of an unfilled list is
// undefined behaviour.
struct RankingUserContentCache {
  std::vector<RankingGuildCache> ranking_guild;
  std::vector<EventRaidRankingUserCache> ev_raid_ranking_user;
  std::vector<RankingGuildMemberCache> ranking_guild_member;
  std::vector<EventFloodCoopSeasonRankingUserCache> ev_fcoop_season_ranking_user;
  DESCRIBE(RankingUserContentCache, ranking_guild, ev_raid_ranking_user, ranking_guild_member,
           ev_fcoop_season_ranking_user)
};

} // namespace cache

namespace proto {

// The bounds carry no unit. The same struct fills both ranking_rewards and ranking_per_rewards, so
// an entry taken out of its list no longer shows whether 10 is a place or a percentage.
struct RankingRewardInfo {
  int32_t min_rank = 0;
  int32_t max_rank = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(RankingRewardInfo, min_rank, max_rank, rewards)
};

struct RankingUserInfo {
  std::string name;
  int32_t ranking_rank = 0;
  int32_t ranking_rank_per = 0;
  int64_t score_point = 0;
  cache::RankingUserContentCache detail;
  DESCRIBE(RankingUserInfo, name, ranking_rank, ranking_rank_per, score_point, detail)
};

// The vectors for rank and percentage can be empty, which lets a ranking be sent without a place.
// RankingUserInfo stores the same names as plain integers, so copying a value across needs an
// empty check first.
struct RankingInfo {
  RankingType ranking_type{};
  int64_t score_point = 0;
  std::vector<int32_t> ranking_rank;
  std::vector<int32_t> ranking_rank_per;
  std::vector<std::string> summary_time;
  std::vector<cache::RankingLeagueResultCache> league_result;
  std::vector<RankingUserInfo> ranking_users;
  std::vector<RankingRewardInfo> ranking_rewards;
  std::vector<RankingRewardInfo> ranking_per_rewards;
  DESCRIBE(RankingInfo, ranking_type, score_point, ranking_rank, ranking_rank_per, summary_time, league_result,
           ranking_users, ranking_rewards, ranking_per_rewards)
};

struct RankingRankInfo {
  RankingType ranking_type{};
  int64_t score_point = 0;
  std::vector<int32_t> ranking_rank;
  int32_t ranking_rank_max = 0;
  DESCRIBE(RankingRankInfo, ranking_type, score_point, ranking_rank, ranking_rank_max)
};

// rank and rank_per are separate lists, so one may be filled while the other is empty. Check each
// before use.
struct RankingRankPerInfo {
  RankingType ranking_type{};
  int64_t score_point = 0;
  std::vector<int32_t> rank;
  std::vector<int32_t> rank_per;
  DESCRIBE(RankingRankPerInfo, ranking_type, score_point, rank, rank_per)
};

struct RankingRankPerRange {
  RankingType ranking_type{};
  std::vector<int32_t> rank_pers;
  DESCRIBE(RankingRankPerRange, ranking_type, rank_pers)
};

// Unlike RankingInfo, rank is a plain integer here and starts at 0, so an unset rank looks the
// same as a stored 0. day and groupid are lists and can be left empty.
struct RankingResultInfo {
  RankingType ranking_type{};
  int32_t contentid = 0;
  std::vector<std::string> content_text;
  int32_t rank = 0;
  int64_t score_point = 0;
  std::vector<cache::RewardCommon> rewards;
  std::vector<int32_t> day;
  std::vector<int32_t> groupid;
  DESCRIBE(RankingResultInfo, ranking_type, contentid, content_text, rank, score_point, rewards, day, groupid)
};

} // namespace proto
