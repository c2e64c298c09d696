/*
 * Describes guilds as the client and its chat see them: the guild, its members, requests and
 * scouting, stamina trades, login bonuses, titles and office work support. Larger records wrap
 * smaller ones by value: a member holds a guild user, who holds a battle user, and GuildInfo sits
 * inside the views built on it. Values that may be missing are vectors, so an empty one differs
 * from a stored 0. These are snapshots: updating one copy leaves the others as they were.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Rankings.h"
#include "records/data/Users.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Events.h"
#include "records/enums/Guilds.h"

// Guilds, their chat and their support at office work.

namespace cache {

// Wraps the title from the common records and adds an index, so the title's own fields are one
// level down, in guild_title.
struct GuildTitleCache {
  GuildTitleSimple guild_title;
  int32_t received_index = 0;
  DESCRIBE(GuildTitleCache, guild_title, received_index)
};

} // namespace cache

namespace proto {

// Copied whole into GuildMyInfo, GuildGetInfo and InstantGuildInfo. A field added here therefore
// turns up in each of those, and member_num is a stored count that does not follow any member
// list.
struct GuildInfo {
  int64_t guildid = 0;
  std::string name;
  int32_t rank = 0;
  int32_t total_exp = 0;
  int32_t last_active_time = 0;
  GuildStyle style{};
  GuildActivityTimeType activity_time{};
  GuildRequestType request_type{};
  GuildExileAutoType exile_auto_type{};
  int8_t is_allow_instant = 0;
  int8_t is_search = 0;
  std::string comment;
  int32_t member_num = 0;
  cache::GuildTitleSimple guild_title;
  DESCRIBE(GuildInfo, guildid, name, rank, total_exp, last_active_time, style, activity_time, request_type,
           exile_auto_type, is_allow_instant, is_search, comment, member_num, guild_title)
};

struct GuildUserInfo {
  cache::BattleUserInfo battle_user;
  int32_t last_home_time = 0;
  int32_t profile_cardid = 0;
  DESCRIBE(GuildUserInfo, battle_user, last_home_time, profile_cardid)
};

// User data lies two levels down, at guild_user.battle_user. The post and join order belong to the
// membership, so GuildUserInfo can also serve requests from people who have neither.
struct GuildMemberInfo {
  GuildUserInfo guild_user;
  GuildPostType post_type{};
  int32_t join_order_idx = 0;
  DESCRIBE(GuildMemberInfo, guild_user, post_type, join_order_idx)
};

struct GuildStaminaTradeInfo {
  int32_t trade_rank = 0;
  int32_t total_gauge = 0;
  int32_t get_stamina = 0;
  int32_t trade_need_ticket_num = 0;
  int32_t trade_need_money_guild = 0;
  DESCRIBE(GuildStaminaTradeInfo, trade_rank, total_gauge, get_stamina, trade_need_ticket_num, trade_need_money_guild)
};

// Shares trade_rank with GuildStaminaTradeInfo, which allows the current row to be looked up in
// stamina_trade_infos. No match is possible, so handle that case.
struct GuildStaminaTradeMyInfo {
  int32_t trade_rank = 0;
  int32_t next_trade_time = 0;
  std::vector<int32_t> old_trade_rank;
  // Separate from old_trade_rank, so one may be filled while the other is empty. Check each before
  // reading it.
  std::vector<int32_t> old_total_gauge;
  DESCRIBE(GuildStaminaTradeMyInfo, trade_rank, next_trade_time, old_trade_rank, old_total_gauge)
};

struct LeaderChangePopupInfo {
  int8_t is_leader_del = 0;
  DESCRIBE(LeaderChangePopupInfo, is_leader_del)
};

struct GuildMyInfo {
  GuildInfo guild;
  std::vector<int32_t> rankup_old_guildrank;
  // Two questions in one field: whether there is an entry at all, and what is_leader_del says
  // inside it. An entry with 0 is not the same as an empty vector.
  std::vector<LeaderChangePopupInfo> on_leader_change_popup;
  std::vector<int8_t> on_leader_change_button;
  std::vector<int8_t> new_inner_comment;
  std::vector<GuildStaminaTradeInfo> stamina_trade_infos;
  std::vector<GuildStaminaTradeMyInfo> my_stamina_trade;
  int64_t member_oldest_home_time = 0;
  DESCRIBE(GuildMyInfo, guild, rankup_old_guildrank, on_leader_change_popup, on_leader_change_button, new_inner_comment,
           stamina_trade_infos, my_stamina_trade, member_oldest_home_time)
};

struct GuildGetInfo {
  GuildInfo guild;
  GuildUserInfo leader;
  DESCRIBE(GuildGetInfo, guild, leader)
};

struct InstantGuildInfo {
  GuildInfo guild;
  int64_t instant_guild_typeid = 0;
  DESCRIBE(InstantGuildInfo, guild, instant_guild_typeid)
};

struct InstantGuildMemberInfo {
  GuildMemberInfo member;
  UserGuildScoutState scout_state{};
  DESCRIBE(InstantGuildMemberInfo, member, scout_state)
};

struct RankingInstantGuildInGuildInfo {
  // May be empty while total_score and the card id still hold values, so do not take the guild's
  // name from the first element unchecked.
  std::vector<GuildInfo> guild_info;
  int32_t total_score = 0;
  int32_t leader_profile_cardid = 0;
  DESCRIBE(RankingInstantGuildInGuildInfo, guild_info, total_score, leader_profile_cardid)
};

struct GuildRequestScoutInfo {
  GuildUserInfo guild_user;
  DESCRIBE(GuildRequestScoutInfo, guild_user)
};

// Has the same content as GuildRequestScoutInfo. The separate type keeps invites and scouts from
// being mixed up in a call.
struct GuildRequestInviteInfo {
  GuildUserInfo guild_user;
  DESCRIBE(GuildRequestInviteInfo, guild_user)
};

struct GuildJoinRequestInfo {
  GuildUserInfo guild_user;
  int32_t request_time = 0;
  DESCRIBE(GuildJoinRequestInfo, guild_user, request_time)
};

struct GuildRecaptureBattleResult {
  int32_t trade_rank = 0;
  int32_t total_gauge = 0;
  int32_t imageid = 0;
  std::vector<RankingResultInfo> ranking_result_info;
  DESCRIBE(GuildRecaptureBattleResult, trade_rank, total_gauge, imageid, ranking_result_info)
};

struct GuildScoutInfo {
  GuildGetInfo get_info;
  int8_t is_permission = 0;
  DESCRIBE(GuildScoutInfo, get_info, is_permission)
};

// Takes a list of guilds, while GuildScoutInfo holds exactly one. An empty list must be handled
// here but cannot occur there.
struct GuildRecruitInfo {
  std::vector<GuildGetInfo> request_get_info;
  int8_t is_scout = 0;
  DESCRIBE(GuildRecruitInfo, request_get_info, is_scout)
};

struct GuildPlayRankingInfo {
  RankingType ranking_type{};
  int32_t id = 0;
  int64_t score_point = 0;
  int64_t score_point2 = 0;
  int32_t rank = 0;
  int32_t rank_per = 0;
  // This list and the two after it are filled independently. Index i is valid only below the size
  // of the list being read, so one size must not be used for all three.
  std::vector<std::string> event_name;
  std::vector<int32_t> imageid;
  std::vector<cache::ScheduleSimple> main_schedule;
  DESCRIBE(GuildPlayRankingInfo, ranking_type, id, score_point, score_point2, rank, rank_per, event_name, imageid,
           main_schedule)
};

struct GuildLoginPersonalRewardInfo {
  int32_t day = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(GuildLoginPersonalRewardInfo, day, rewards)
};

// Keeps the days reached apart from the rewards for each day. To find what a day gives, take the
// value from login_days and search bonuses for that day; using it as an index would be off if the
// list starts at day 1.
struct GuildLoginPersonalInfo {
  std::vector<int32_t> login_days;
  std::vector<GuildLoginPersonalRewardInfo> bonuses;
  DESCRIBE(GuildLoginPersonalInfo, login_days, bonuses)
};

struct GuildLoginMemberNumRewardInfo {
  int32_t member_num = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(GuildLoginMemberNumRewardInfo, member_num, rewards)
};

struct GuildLoginMemberNumInfo {
  int32_t yesterday_member_num = 0;
  std::vector<GuildLoginMemberNumRewardInfo> bonuses;
  DESCRIBE(GuildLoginMemberNumInfo, yesterday_member_num, bonuses)
};

// Joins two bonus tracks, one by personal login days and one by member count. Today's count is
// here, but yesterday's is inside member_num_info, so take care which one is compared with the
// reward steps.
struct GuildLoginInfo {
  int32_t event_topid = 0;
  std::vector<int8_t> is_first_today;
  int32_t today_member_num = 0;
  GuildLoginPersonalInfo personal_info;
  GuildLoginMemberNumInfo member_num_info;
  DESCRIBE(GuildLoginInfo, event_topid, is_first_today, today_member_num, personal_info, member_num_info)
};

struct NewGuildTitlePopupInfo {
  std::vector<cache::GuildTitleSimple> guild_title;
  DESCRIBE(NewGuildTitlePopupInfo, guild_title)
};

// Titles are wrapped twice: popup_info may be empty, and so may guild_title inside an entry.
// Finding an entry does not prove there is a title to show.
struct NewGuildTitleInfo {
  std::vector<NewGuildTitlePopupInfo> popup_info;
  DESCRIBE(NewGuildTitleInfo, popup_info)
};

struct GuildOfficeWorkSupportOrderInfo {
  int64_t office_work_orderid = 0;
  std::string name;
  int32_t complete_time = 0;
  DESCRIBE(GuildOfficeWorkSupportOrderInfo, office_work_orderid, name, complete_time)
};

struct GuildOfficeWorkSupportRequestInfo {
  int32_t userid = 0;
  std::string name;
  int32_t profile_cardid = 0;
  std::vector<GuildOfficeWorkSupportOrderInfo> orders;
  DESCRIBE(GuildOfficeWorkSupportRequestInfo, userid, name, profile_cardid, orders)
};

// Names a request by user and order together. The order id is 64 bits and the user id 32, so do
// not store both in the same narrow type.
struct GuildOfficeWorkSupportInfo {
  int32_t userid = 0;
  int64_t office_work_orderid = 0;
  DESCRIBE(GuildOfficeWorkSupportInfo, userid, office_work_orderid)
};

struct GuildProhibitInfo {
  int64_t open_time = 0;
  int64_t close_time = 0;
  int32_t event_topid = 0;
  int32_t restrict_bit = 0;
  DESCRIBE(GuildProhibitInfo, open_time, close_time, event_topid, restrict_bit)
};

// The text comes with two enums, and both default to zero. Read text_type along with
// system_info_type, as a zero in the latter may only mean that it was never set.
struct GuildChatMsg {
  std::string text;
  GuildChatTextType text_type{};
  GuildChatSystemInfoType system_info_type{};
  DESCRIBE(GuildChatMsg, text, text_type, system_info_type)
};

struct GuildChatInfo {
  int64_t chatid = 0;
  uint32_t time = 0;
  std::vector<GuildChatMsg> msg;
  // Comes from a third namespace, rocache. The vector may be empty, so a message without a user
  // has to be handled before a name is shown.
  std::vector<rocache::ReadOnlyUser> user;
  GuildChatDeleteType delete_type{};
  // Empty and a stored 0 are different states here, so testing only the size would count a stored
  // 0 as reported.
  std::vector<int8_t> reported;
  DESCRIBE(GuildChatInfo, chatid, time, msg, user, delete_type, reported)
};

struct GuildEncourageRewardInfo {
  ZunEventType event_type{};
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(GuildEncourageRewardInfo, event_type, rewards)
};

struct InstantGuildJoinInfo {
  int64_t instant_guild_typeid = 0;
  DESCRIBE(InstantGuildJoinInfo, instant_guild_typeid)
};

} // namespace proto
