/*
 * Building blocks that the records of other subjects embed: rewards in several sizes, time spans,
 * titles, card growth and raids. RewardCommon is the fullest form of a reward, RewardSimple leaves
 * out what concerns drawing and limits, and RewardMinimal keeps little more than type and ids.
 * ValueRewardSimple and StringRewardSimple attach a list of rewards to a key. As so many records
 * contain these types, a change of a field reaches far beyond this header.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/enums/EventBattles.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"

// Rewards, schedules, titles and card growth: what records of every subject carry.

namespace cache {

// Has the fields of RewardSimple plus group, rate, max and rate2. The two types are unrelated, so
// copying from one to the other goes field by field and drops those four.
struct RewardCommon {
  int32_t group = 0;
  int32_t rate = 0;
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  int32_t max = 0;
  int32_t param1 = 0;
  int32_t param2 = 0;
  int32_t param3 = 0;
  Rarity rarity{};
  int32_t rate2 = 0;
  RewardViewType view_type{};
  DESCRIBE(RewardCommon, group, rate, type, id, num, max, param1, param2, param3, rarity, rate2, view_type)
};

struct RewardSimple {
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  int32_t param1 = 0;
  int32_t param2 = 0;
  int32_t param3 = 0;
  Rarity rarity{};
  RewardViewType view_type{};
  DESCRIBE(RewardSimple, type, id, num, param1, param2, param3, rarity, view_type)
};

// Has no num, so it names a reward without saying how many. The ids are a list here, and the
// parameters are too, instead of three fixed fields.
struct RewardMinimal {
  RewardType type{};
  std::vector<int32_t> id;
  std::vector<int32_t> param_list;
  DESCRIBE(RewardMinimal, type, id, param_list)
};

struct ValueRewardSimple {
  int32_t value = 0;
  std::vector<RewardSimple> rewards;
  DESCRIBE(ValueRewardSimple, value, rewards)
};

struct StringRewardSimple {
  std::string str;
  std::vector<RewardSimple> rewards;
  DESCRIBE(StringRewardSimple, str, rewards)
};

struct RewardCommonList {
  std::vector<RewardCommon> rewards;
  DESCRIBE(RewardCommonList, rewards)
};

// Four signed 64-bit times, where 0 is also the starting value, so a time that was not filled in
// looks like the time 0.
struct ScheduleSimple {
  int64_t start_time = 0;
  int64_t end_time = 0;
  int64_t open_time = 0;
  int64_t close_time = 0;
  DESCRIBE(ScheduleSimple, start_time, end_time, open_time, close_time)
};

struct ItemSimpleCommon {
  int32_t itemid = 0;
  int32_t num = 0;
  DESCRIBE(ItemSimpleCommon, itemid, num)
};

// Unsigned 32-bit times, unlike ScheduleSimple. A difference wraps instead of going negative: 5 -
// 10 gives 4,294,967,291, so compare the two before subtracting.
struct ScheduleStartEndSimple {
  uint32_t start_time = 0;
  uint32_t end_time = 0;
  DESCRIBE(ScheduleStartEndSimple, start_time, end_time)
};

struct SelectUserTitleCache {
  int32_t select_user_title_id = 0;
  int32_t select_user_title_param = 0;
  DESCRIBE(SelectUserTitleCache, select_user_title_id, select_user_title_param)
};

struct SelectUserTitleCacheList {
  std::vector<SelectUserTitleCache> select_user_title_list;
  DESCRIBE(SelectUserTitleCacheList, select_user_title_list)
};

struct GuildTitleSimple {
  int32_t guild_titleid = 0;
  int32_t guild_title_param = 0;
  DESCRIBE(GuildTitleSimple, guild_titleid, guild_title_param)
};

struct CardGrowCommon {
  int32_t rank = 0;
  int32_t exp = 0;
  // Eight bits signed, so it can count to 127 at most.
  int8_t limit_break_count = 0;
  int32_t powerup_rank = 0;
  int32_t skill_rank1 = 0;
  int8_t open_rune_slot_count = 0;
  DESCRIBE(CardGrowCommon, rank, exp, limit_break_count, powerup_rank, skill_rank1, open_rune_slot_count)
};

// A smaller CardGrowCommon under partly different names: rank is card_rank here and skill_rank1 is
// skill_rank. Code written for one does not compile for the other.
struct CardNpcGrowCommon {
  int32_t card_rank = 0;
  int32_t powerup_rank = 0;
  int32_t skill_rank = 0;
  DESCRIBE(CardNpcGrowCommon, card_rank, powerup_rank, skill_rank)
};

struct CardStatusCommon {
  int32_t hp = 0;
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;
  int32_t agi = 0;
  DESCRIBE(CardStatusCommon, hp, atk, support, def, agi)
};

} // namespace cache

namespace proto {

struct RewardInfo {
  // A plain number, where the reward structs in namespace cache use RewardType.
  int32_t type = 0;
  int32_t num = 0;
  int32_t reward_typeid = 0;
  DESCRIBE(RewardInfo, type, num, reward_typeid)
};

struct RewardScheduleSimple {
  cache::RewardSimple reward;
  cache::ScheduleSimple schedule;
  DESCRIBE(RewardScheduleSimple, reward, schedule)
};

struct MenuDecoration {
  ContentType content_type{};
  int32_t param = 0;
  int32_t sp_badgeid = 0;
  std::string string_param;
  DESCRIBE(MenuDecoration, content_type, param, sp_badgeid, string_param)
};

struct RaidInfo {
  int64_t raid_uniqid = 0;
  int32_t raidid = 0;
  std::string difficulty_name;
  int32_t regulationid = 0;
  RaidBattleState state{};
  // Widen before computing a percentage: hp_now * 100 overflows 32 bits once hp_now reaches
  // 21,474,837.
  int32_t hp_now = 0;
  int32_t hp_max = 0;
  std::vector<int8_t> is_fix_hp_now;
  std::vector<uint32_t> limit_time;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(RaidInfo, raid_uniqid, raidid, difficulty_name, regulationid, state, hp_now, hp_max, is_fix_hp_now,
           limit_time, rewards)
};

// Wraps a RaidInfo instead of extending it, so the raid's id and hit points are reached through
// raid. The cards already used are listed by their 64-bit ids, battle and assist cards apart.
struct EventRaidInfo {
  RaidInfo raid;
  int32_t boss_cardid = 0;
  int8_t is_rescue_request = 0;
  int32_t need_power = 0;
  std::vector<int32_t> limit_sec;
  std::vector<int64_t> used_battle_card_uniqids;
  std::vector<int64_t> used_assist_card_uniqids;
  DESCRIBE(EventRaidInfo, raid, boss_cardid, is_rescue_request, need_power, limit_sec, used_battle_card_uniqids,
           used_assist_card_uniqids)
};

} // namespace proto
