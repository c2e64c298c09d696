/*
 * Defines the request and reply records for guild calls as plain data with no logic. Each call is
 * a pair: a SendData struct holds the request fields, a compile-time Method number and a Reply
 * alias, and the alias names the ReceiveData struct that follows it. Code that knows the send type
 * can therefore get both the number and the reply type without a lookup table. DESCRIBE is given
 * the fields by name, so a new field has to be added there as well as declared. Method numbers run
 * without gaps from 152 to 191.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Guilds.h"
#include "records/data/Rankings.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Guilds.h"
#include "records/enums/Rewards.h"

// Guilds and instant guilds.

namespace proto {

struct CreateGuildSendData {
  // Being static constexpr, the number belongs to the type, takes no room in an object and is not
  // among the described fields. The alias below it also declares the reply struct in namespace
  // proto, which is what lets the struct be defined further down; until that definition Reply is
  // an incomplete type.
  static constexpr int Method = 152;
  using Reply = struct CreateGuildReceiveData;
  std::string name;
  // Empty braces set the enum to its zero value, so an unfilled request holds a defined value,
  // though not necessarily a named enumerator.
  GuildStyle style{};
  GuildActivityTimeType activity_time{};
  GuildRequestType request_type{};
  GuildExileAutoType exile_auto_type{};
  // Flags are int8_t rather than bool. That is normally a character type, so streaming one to text
  // prints a character unless it is cast to int first.
  int8_t is_allow_instant = 0;
  int8_t is_search = 0;
  std::string comment;
  DESCRIBE(CreateGuildSendData, name, style, activity_time, request_type, exile_auto_type, is_allow_instant, is_search,
           comment)
};

// The call returns no fields, but the struct must still be defined so that Reply names a complete
// type; DESCRIBE then takes the type name alone.
struct CreateGuildReceiveData {
  DESCRIBE(CreateGuildReceiveData)
};

struct GetTopGuildSendData {
  static constexpr int Method = 153;
  using Reply = struct GetTopGuildReceiveData;
  DESCRIBE(GetTopGuildSendData)
};

// All fields are vectors, even those whose names read as one value, such as my_guild. A default
// reply is thus empty throughout, and a reader must check for an empty vector before taking the
// first element.
struct GetTopGuildReceiveData {
  std::vector<GuildMyInfo> my_guild;
  std::vector<GuildRecruitInfo> recruit;
  std::vector<cache::RewardCommon> remain_rewards;
  std::vector<int32_t> received_guild_visit_stamina;
  // The flag sits in a vector, so there are three states to tell apart: no element, an element of
  // 0 and a non-zero element.
  std::vector<int8_t> not_received_guild_event_reward;
  std::vector<GuildRecaptureBattleResult> recapture_battle_result;
  std::vector<GuildLoginInfo> guild_login_info;
  std::vector<GuildLoginPersonalRewardInfo> received_guild_login_personal_reward;
  std::vector<std::string> received_guild_login_member_num_date;
  std::vector<GuildLoginMemberNumRewardInfo> received_guild_login_member_num_reward;
  std::vector<NewGuildTitleInfo> new_guild_title;
  std::vector<InstantGuildInfo> instant_guilds;
  std::vector<GuildProhibitInfo> guild_prohibit_info;
  std::vector<int8_t> is_office_work_support_request;
  std::vector<int32_t> request_guild_num;
  DESCRIBE(GetTopGuildReceiveData, my_guild, recruit, remain_rewards, received_guild_visit_stamina,
           not_received_guild_event_reward, recapture_battle_result, guild_login_info,
           received_guild_login_personal_reward, received_guild_login_member_num_date,
           received_guild_login_member_num_reward, new_guild_title, instant_guilds, guild_prohibit_info,
           is_office_work_support_request, request_guild_num)
};

struct SearchGuildSendData {
  static constexpr int Method = 154;
  using Reply = struct SearchGuildReceiveData;
  std::string name;
  // A rank of 0 looks the same whether the caller chose it or left it alone, since the struct has
  // no separate mark for an unset criterion. The enums below behave alike.
  int32_t rank = 0;
  GuildStyle style{};
  GuildActivityTimeType activity_time{};
  GuildRequestType request_type{};
  DESCRIBE(SearchGuildSendData, name, rank, style, activity_time, request_type)
};

struct SearchGuildReceiveData {
  std::vector<GuildGetInfo> infos;
  DESCRIBE(SearchGuildReceiveData, infos)
};

struct JoinRequestGuildSendData {
  static constexpr int Method = 155;
  using Reply = struct JoinRequestGuildReceiveData;
  // Guild ids are 64-bit while the user ids in these calls are 32-bit. Keeping a guild id in an
  // int32_t would lose the high bits: 4294967301 would become 5.
  int64_t guildid = 0;
  DESCRIBE(JoinRequestGuildSendData, guildid)
};

struct JoinRequestGuildReceiveData {
  DESCRIBE(JoinRequestGuildReceiveData)
};

// Carries no guildid, unlike the join request itself, so the caller cannot say through this struct
// which request is meant.
struct DropGuildJoinRequestSendData {
  static constexpr int Method = 156;
  using Reply = struct DropGuildJoinRequestReceiveData;
  DESCRIBE(DropGuildJoinRequestSendData)
};

struct DropGuildJoinRequestReceiveData {
  DESCRIBE(DropGuildJoinRequestReceiveData)
};

struct GetGuildJoinRequestListSendData {
  static constexpr int Method = 157;
  using Reply = struct GetGuildJoinRequestListReceiveData;
  DESCRIBE(GetGuildJoinRequestListSendData)
};

struct GetGuildJoinRequestListReceiveData {
  std::vector<GuildJoinRequestInfo> infos;
  DESCRIBE(GetGuildJoinRequestListReceiveData, infos)
};

struct AcceptGuildJoinRequestSendData {
  static constexpr int Method = 158;
  using Reply = struct AcceptGuildJoinRequestReceiveData;
  int32_t userid = 0;
  DESCRIBE(AcceptGuildJoinRequestSendData, userid)
};

struct AcceptGuildJoinRequestReceiveData {
  DESCRIBE(AcceptGuildJoinRequestReceiveData)
};

struct RejectGuildJoinRequestSendData {
  static constexpr int Method = 159;
  using Reply = struct RejectGuildJoinRequestReceiveData;
  int32_t userid = 0;
  DESCRIBE(RejectGuildJoinRequestSendData, userid)
};

struct RejectGuildJoinRequestReceiveData {
  DESCRIBE(RejectGuildJoinRequestReceiveData)
};

// Holds a full set of settings, not a list of changes. No field can say "leave as is", so copy the
// current settings in first and then edit them; a default-constructed request carries an empty
// name, an empty comment and title 0.
struct ChangeOptionGuildSendData {
  static constexpr int Method = 160;
  using Reply = struct ChangeOptionGuildReceiveData;
  std::string name;
  GuildStyle style{};
  GuildActivityTimeType activity_time{};
  int8_t is_view = 0;
  GuildRequestType request_type{};
  GuildExileAutoType exile_auto_type{};
  int8_t is_allow_instant = 0;
  std::string comment;
  int32_t guild_titleid = 0;
  DESCRIBE(ChangeOptionGuildSendData, name, style, activity_time, is_view, request_type, exile_auto_type,
           is_allow_instant, comment, guild_titleid)
};

struct ChangeOptionGuildReceiveData {
  DESCRIBE(ChangeOptionGuildReceiveData)
};

// Has the fields of ChangeOptionGuildSendData without name, exile_auto_type and is_allow_instant,
// so those three cannot be passed through this call. A setting added to one struct needs a
// decision for the other.
struct ChangeOptionGuildBySubLeaderSendData {
  static constexpr int Method = 161;
  using Reply = struct ChangeOptionGuildBySubLeaderReceiveData;
  GuildStyle style{};
  GuildActivityTimeType activity_time{};
  int8_t is_view = 0;
  GuildRequestType request_type{};
  std::string comment;
  int32_t guild_titleid = 0;
  DESCRIBE(ChangeOptionGuildBySubLeaderSendData, style, activity_time, is_view, request_type, comment, guild_titleid)
};

struct ChangeOptionGuildBySubLeaderReceiveData {
  DESCRIBE(ChangeOptionGuildBySubLeaderReceiveData)
};

// This and the next three calls each hold one userid and nothing more, so the struct type alone
// decides whether the member is exiled, made leader, or removed or added as sub-leader. The type
// does not reject the default 0, so set the id before use.
struct GuildMemberExileSendData {
  static constexpr int Method = 162;
  using Reply = struct GuildMemberExileReceiveData;
  int32_t userid = 0;
  DESCRIBE(GuildMemberExileSendData, userid)
};

struct GuildMemberExileReceiveData {
  DESCRIBE(GuildMemberExileReceiveData)
};

struct GuildChangeLeaderSendData {
  static constexpr int Method = 163;
  using Reply = struct GuildChangeLeaderReceiveData;
  int32_t userid = 0;
  DESCRIBE(GuildChangeLeaderSendData, userid)
};

struct GuildChangeLeaderReceiveData {
  DESCRIBE(GuildChangeLeaderReceiveData)
};

struct GuildRemoveSubLeaderSendData {
  static constexpr int Method = 164;
  using Reply = struct GuildRemoveSubLeaderReceiveData;
  int32_t userid = 0;
  DESCRIBE(GuildRemoveSubLeaderSendData, userid)
};

struct GuildRemoveSubLeaderReceiveData {
  DESCRIBE(GuildRemoveSubLeaderReceiveData)
};

struct GuildAppendSubLeaderSendData {
  static constexpr int Method = 165;
  using Reply = struct GuildAppendSubLeaderReceiveData;
  int32_t userid = 0;
  DESCRIBE(GuildAppendSubLeaderSendData, userid)
};

struct GuildAppendSubLeaderReceiveData {
  DESCRIBE(GuildAppendSubLeaderReceiveData)
};

struct SearchScoutingUserGuildSendData {
  static constexpr int Method = 166;
  using Reply = struct SearchScoutingUserGuildReceiveData;
  DESCRIBE(SearchScoutingUserGuildSendData)
};

struct SearchScoutingUserGuildReceiveData {
  std::vector<GuildUserInfo> infos;
  DESCRIBE(SearchScoutingUserGuildReceiveData, infos)
};

struct GetScoutingUserListGuildSendData {
  static constexpr int Method = 167;
  using Reply = struct GetScoutingUserListGuildReceiveData;
  DESCRIBE(GetScoutingUserListGuildSendData)
};

// Four lists nearby share the field name infos but have element types of their own: GuildUserInfo,
// GuildRequestScoutInfo, GuildRequestInviteInfo and GuildScoutInfo. Code written for one does not
// automatically fit another.
struct GetScoutingUserListGuildReceiveData {
  std::vector<GuildRequestScoutInfo> infos;
  DESCRIBE(GetScoutingUserListGuildReceiveData, infos)
};

// Scouting and inviting mirror each other: 168 and 169 request and remove a scouting, 171 and 172
// an invite. All four name their field target_userid, where the member calls use userid, so code
// that goes by field name must keep the two apart.
struct RequestScoutingGuildSendData {
  static constexpr int Method = 168;
  using Reply = struct RequestScoutingGuildReceiveData;
  int32_t target_userid = 0;
  DESCRIBE(RequestScoutingGuildSendData, target_userid)
};

struct RequestScoutingGuildReceiveData {
  DESCRIBE(RequestScoutingGuildReceiveData)
};

struct RemoveScoutingGuildSendData {
  static constexpr int Method = 169;
  using Reply = struct RemoveScoutingGuildReceiveData;
  int32_t target_userid = 0;
  DESCRIBE(RemoveScoutingGuildSendData, target_userid)
};

struct RemoveScoutingGuildReceiveData {
  DESCRIBE(RemoveScoutingGuildReceiveData)
};

struct GetInviteUserListGuildSendData {
  static constexpr int Method = 170;
  using Reply = struct GetInviteUserListGuildReceiveData;
  DESCRIBE(GetInviteUserListGuildSendData)
};

struct GetInviteUserListGuildReceiveData {
  std::vector<GuildRequestInviteInfo> infos;
  DESCRIBE(GetInviteUserListGuildReceiveData, infos)
};

struct RequestInviteGuildSendData {
  static constexpr int Method = 171;
  using Reply = struct RequestInviteGuildReceiveData;
  int32_t target_userid = 0;
  DESCRIBE(RequestInviteGuildSendData, target_userid)
};

struct RequestInviteGuildReceiveData {
  DESCRIBE(RequestInviteGuildReceiveData)
};

struct RemoveInviteGuildSendData {
  static constexpr int Method = 172;
  using Reply = struct RemoveInviteGuildReceiveData;
  int32_t target_userid = 0;
  DESCRIBE(RemoveInviteGuildSendData, target_userid)
};

struct RemoveInviteGuildReceiveData {
  DESCRIBE(RemoveInviteGuildReceiveData)
};

struct GetScoutedListGuildSendData {
  static constexpr int Method = 173;
  using Reply = struct GetScoutedListGuildReceiveData;
  DESCRIBE(GetScoutedListGuildSendData)
};

struct GetScoutedListGuildReceiveData {
  std::vector<GuildScoutInfo> infos;
  DESCRIBE(GetScoutedListGuildReceiveData, infos)
};

struct AcceptScoutedGuildSendData {
  static constexpr int Method = 174;
  using Reply = struct AcceptScoutedGuildReceiveData;
  int64_t guildid = 0;
  DESCRIBE(AcceptScoutedGuildSendData, guildid)
};

struct AcceptScoutedGuildReceiveData {
  DESCRIBE(AcceptScoutedGuildReceiveData)
};

struct RejectScoutedGuildSendData {
  static constexpr int Method = 175;
  using Reply = struct RejectScoutedGuildReceiveData;
  int64_t guildid = 0;
  DESCRIBE(RejectScoutedGuildSendData, guildid)
};

struct RejectScoutedGuildReceiveData {
  DESCRIBE(RejectScoutedGuildReceiveData)
};

struct GetMemberGuildSendData {
  static constexpr int Method = 176;
  using Reply = struct GetMemberGuildReceiveData;
  DESCRIBE(GetMemberGuildSendData)
};

struct GetMemberGuildReceiveData {
  std::vector<GuildMemberInfo> guild_members;
  DESCRIBE(GetMemberGuildReceiveData, guild_members)
};

struct LeaveGuildSendData {
  static constexpr int Method = 177;
  using Reply = struct LeaveGuildReceiveData;
  DESCRIBE(LeaveGuildSendData)
};

struct LeaveGuildReceiveData {
  DESCRIBE(LeaveGuildReceiveData)
};

struct AddExpGuildSendData {
  static constexpr int Method = 178;
  using Reply = struct AddExpGuildReceiveData;
  DESCRIBE(AddExpGuildSendData)
};

struct AddExpGuildReceiveData {
  // The guild and the old total are plain members, present in every reply object, whereas the old
  // rank is a vector. An empty rankup_old_guildrank can thus show that no old rank was given,
  // which a plain 0 could not.
  GuildInfo guild;
  std::vector<int32_t> rankup_old_guildrank;
  int32_t old_total_exp = 0;
  DESCRIBE(AddExpGuildReceiveData, guild, rankup_old_guildrank, old_total_exp)
};

// Takes no userid, unlike GuildChangeLeaderSendData, so the caller does not name the new leader;
// the guild's state comes back in my_guild.
struct ForceLeaderChangeGuildSendData {
  static constexpr int Method = 179;
  using Reply = struct ForceLeaderChangeGuildReceiveData;
  DESCRIBE(ForceLeaderChangeGuildSendData)
};

struct ForceLeaderChangeGuildReceiveData {
  GuildMyInfo my_guild;
  DESCRIBE(ForceLeaderChangeGuildReceiveData, my_guild)
};

struct GetInnerCommentGuildSendData {
  static constexpr int Method = 180;
  using Reply = struct GetInnerCommentGuildReceiveData;
  DESCRIBE(GetInnerCommentGuildSendData)
};

struct GetInnerCommentGuildReceiveData {
  std::string inner_comment;
  DESCRIBE(GetInnerCommentGuildReceiveData, inner_comment)
};

struct ChangeInnerCommentGuildSendData {
  static constexpr int Method = 181;
  using Reply = struct ChangeInnerCommentGuildReceiveData;
  std::string inner_comment;
  DESCRIBE(ChangeInnerCommentGuildSendData, inner_comment)
};

struct ChangeInnerCommentGuildReceiveData {
  std::string inner_comment;
  DESCRIBE(ChangeInnerCommentGuildReceiveData, inner_comment)
};

struct GetGuildDetailSendData {
  static constexpr int Method = 182;
  using Reply = struct GetGuildDetailReceiveData;
  int64_t guildid = 0;
  DESCRIBE(GetGuildDetailSendData, guildid)
};

struct GetGuildDetailReceiveData {
  GuildGetInfo guild_info;
  DESCRIBE(GetGuildDetailReceiveData, guild_info)
};

// Takes the same guildid as GetGuildDetailSendData and returns the same guild_info type plus the
// member list, so one call can serve when both are wanted.
struct GetGuildDetailAndMemberGuildSendData {
  static constexpr int Method = 183;
  using Reply = struct GetGuildDetailAndMemberGuildReceiveData;
  int64_t guildid = 0;
  DESCRIBE(GetGuildDetailAndMemberGuildSendData, guildid)
};

struct GetGuildDetailAndMemberGuildReceiveData {
  GuildGetInfo guild_info;
  std::vector<GuildMemberInfo> guild_members;
  DESCRIBE(GetGuildDetailAndMemberGuildReceiveData, guild_info, guild_members)
};

struct TradeGuildStaminaSendData {
  static constexpr int Method = 184;
  using Reply = struct TradeGuildStaminaReceiveData;
  RewardType use_reward_type{};
  DESCRIBE(TradeGuildStaminaSendData, use_reward_type)
};

struct TradeGuildStaminaReceiveData {
  DESCRIBE(TradeGuildStaminaReceiveData)
};

struct GetGuildTitleSendData {
  static constexpr int Method = 185;
  using Reply = struct GetGuildTitleReceiveData;
  DESCRIBE(GetGuildTitleSendData)
};

struct GetGuildTitleReceiveData {
  std::vector<cache::GuildTitleCache> guild_titles;
  // Defaults to 0 even when guild_titles is empty. Nothing here ties it to the size of that list,
  // so test the range before using it as an index.
  int32_t user_checked_index = 0;
  DESCRIBE(GetGuildTitleReceiveData, guild_titles, user_checked_index)
};

struct GetPlayRankingGuildSendData {
  static constexpr int Method = 186;
  using Reply = struct GetPlayRankingGuildReceiveData;
  int64_t guildid = 0;
  DESCRIBE(GetPlayRankingGuildSendData, guildid)
};

struct GetPlayRankingGuildReceiveData {
  std::vector<GuildPlayRankingInfo> play_rankings;
  DESCRIBE(GetPlayRankingGuildReceiveData, play_rankings)
};

struct GetRankingGuildSendData {
  static constexpr int Method = 187;
  using Reply = struct GetRankingGuildReceiveData;
  RankingType ranking_type{};
  int32_t ranking_id = 0;
  // A lower rank with no matching upper rank or count, so the caller must work with however many
  // ranking_users come back.
  int32_t rank_min = 0;
  DESCRIBE(GetRankingGuildSendData, ranking_type, ranking_id, rank_min)
};

struct GetRankingGuildReceiveData {
  std::vector<RankingUserInfo> ranking_users;
  DESCRIBE(GetRankingGuildReceiveData, ranking_users)
};

struct JoinInstantGuildSendData {
  static constexpr int Method = 188;
  using Reply = struct JoinInstantGuildReceiveData;
  int64_t instant_guild_typeid = 0;
  DESCRIBE(JoinInstantGuildSendData, instant_guild_typeid)
};

struct JoinInstantGuildReceiveData {
  DESCRIBE(JoinInstantGuildReceiveData)
};

struct GetMemberInstantGuildSendData {
  static constexpr int Method = 189;
  using Reply = struct GetMemberInstantGuildReceiveData;
  int64_t instant_guild_typeid = 0;
  DESCRIBE(GetMemberInstantGuildSendData, instant_guild_typeid)
};

struct GetMemberInstantGuildReceiveData {
  std::vector<InstantGuildMemberInfo> guild_members;
  DESCRIBE(GetMemberInstantGuildReceiveData, guild_members)
};

struct GetInstantGuildJoinSendData {
  static constexpr int Method = 190;
  using Reply = struct GetInstantGuildJoinReceiveData;
  DESCRIBE(GetInstantGuildJoinSendData)
};

struct GetInstantGuildJoinReceiveData {
  // GetHome2ReceiveData carries a list with this same name and element type, so a change to
  // InstantGuildJoinInfo reaches both replies.
  std::vector<InstantGuildJoinInfo> instant_guild_join_list;
  DESCRIBE(GetInstantGuildJoinReceiveData, instant_guild_join_list)
};

// Combines the ranking type used by GetRankingGuildSendData with a guildid, and has no rank_min,
// so a starting rank cannot be requested.
struct GetRankingInstantGuildInGuildSendData {
  static constexpr int Method = 191;
  using Reply = struct GetRankingInstantGuildInGuildReceiveData;
  RankingType ranking_type{};
  int64_t guildid = 0;
  DESCRIBE(GetRankingInstantGuildInGuildSendData, ranking_type, guildid)
};

struct GetRankingInstantGuildInGuildReceiveData {
  std::vector<RankingInstantGuildInGuildInfo> ranking_instant_guild_in_guild_infos;
  DESCRIBE(GetRankingInstantGuildInGuildReceiveData, ranking_instant_guild_in_guild_infos)
};

} // namespace proto
