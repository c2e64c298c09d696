/*
 * Describes the player's account as plain records, in pairs of an Info struct and a Diff struct
 * that lists changed entries. Where a player can have many entries of a kind, the Diff also has a
 * del list, made of bare ids or of small Delete structs that repeat the key fields of the Info.
 * The remaining Diffs have modify alone and can't express a removal. When a key gains a field, the
 * Info, its Delete struct and both DESCRIBE lists have to change together.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Decks.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"
#include "records/enums/Shops.h"
#include "records/enums/Users.h"

// The player: name, status, points, money, flags, titles and counts.

namespace proto {

struct UserInfo {
  int32_t userid = 0;
  Sex sex{};
  std::string comment;
  int32_t profile_cardid = 0;
  int64_t last_system_presentid = 0;
  // Each store has its own paid and free balance, and paypoint_free below belongs to neither
  // store. No member holds the total, so add them in int64_t to keep the sum from overflowing.
  int32_t paypoint_appstore = 0;
  int32_t paypoint_appstore_free = 0;
  int32_t paypoint_googleplay = 0;
  int32_t paypoint_googleplay_free = 0;
  int32_t paypoint_free = 0;
  int8_t paypoint_is_err_gavrin = 0;
  int32_t paypoint_gavrin_ref = 0;
  int32_t paypoint_gavrin_free_ref = 0;
  DESCRIBE(UserInfo, userid, sex, comment, profile_cardid, last_system_presentid, paypoint_appstore,
           paypoint_appstore_free, paypoint_googleplay, paypoint_googleplay_free, paypoint_free, paypoint_is_err_gavrin,
           paypoint_gavrin_ref, paypoint_gavrin_free_ref)
};

struct DiffUser {
  std::vector<UserInfo> modify;
  DESCRIBE(DiffUser, modify)
};

struct UserNameInfo {
  std::string name;
  DESCRIBE(UserNameInfo, name)
};

struct DiffUserName {
  std::vector<UserNameInfo> modify;
  DESCRIBE(DiffUserName, modify)
};

struct UserStatusInfo {
  int32_t rank = 0;
  int32_t total_exp = 0;
  int32_t homeuitab_home_battle_cardid = 0;
  int32_t homeuitab_quest_battle_cardid = 0;
  int32_t homeuitab_chara_battle_cardid = 0;
  int32_t homeuitab_story_battle_cardid = 0;
  int32_t quest_complete_num = 0;
  int32_t battle_card_num = 0;
  int32_t assist_card_num = 0;
  int32_t total_chara_power = 0;
  // Holds at most 127, so a larger int32_t value would not survive being stored here. Like the
  // other int8_t members it prints as a character through iostreams unless it is cast to int
  // first.
  int8_t rune_storage_extend = 0;
  int16_t rune_auto_disassemble = 0;
  int32_t max_damage = 0;
  int8_t is_coop_badge = 0;
  int8_t is_flood_coop_badge = 0;
  cache::HomeCharaCacheList home_charas;
  cache::SelectUserTitleCacheList select_user_titles;
  DESCRIBE(UserStatusInfo, rank, total_exp, homeuitab_home_battle_cardid, homeuitab_quest_battle_cardid,
           homeuitab_chara_battle_cardid, homeuitab_story_battle_cardid, quest_complete_num, battle_card_num,
           assist_card_num, total_chara_power, rune_storage_extend, rune_auto_disassemble, max_damage, is_coop_badge,
           is_flood_coop_badge, home_charas, select_user_titles)
};

struct DiffUserStatus {
  std::vector<UserStatusInfo> modify;
  DESCRIBE(DiffUserStatus, modify)
};

struct UserDeviceInfo {
  int32_t push_enable_flag = 0;
  int8_t push_not_send = 0;
  DESCRIBE(UserDeviceInfo, push_enable_flag, push_not_send)
};

struct DiffUserDevice {
  std::vector<UserDeviceInfo> modify;
  DESCRIBE(DiffUserDevice, modify)
};

struct UserTutorialInfo {
  // Has 64 bits. When testing one as a flag, shift a 64-bit one: int64_t{1} << 40 works, while 1
  // << 40 is undefined for a 32-bit int.
  int64_t complete_flag = 0;
  TutorialType play_tutorial_type{};
  int32_t play_tutorial_idx = 0;
  DESCRIBE(UserTutorialInfo, complete_flag, play_tutorial_type, play_tutorial_idx)
};

struct DiffUserTutorial {
  std::vector<UserTutorialInfo> modify;
  DESCRIBE(DiffUserTutorial, modify)
};

struct UserFlagInfo {
  FlagType flag_type{};
  int32_t flag_index = 0;
  int64_t flag = 0;
  DESCRIBE(UserFlagInfo, flag_type, flag_index, flag)
};

// Type and index together form the key, so a removal must match both. The same flag_type may
// appear with several indexes.
struct UserFlagDelete {
  FlagType flag_type{};
  int32_t flag_index = 0;
  DESCRIBE(UserFlagDelete, flag_type, flag_index)
};

struct DiffUserFlag {
  std::vector<UserFlagInfo> modify;
  std::vector<UserFlagDelete> del;
  DESCRIBE(DiffUserFlag, modify, del)
};

struct UserEffectInfo {
  ItemEffectType item_effect_type{};
  int32_t param = 0;
  // Text here, whereas UserMissionInfo::end_time is a uint32_t. It must be parsed before the two
  // can be compared.
  std::string end_time;
  DESCRIBE(UserEffectInfo, item_effect_type, param, end_time)
};

struct UserEffectDelete {
  ItemEffectType item_effect_type{};
  int32_t param = 0;
  DESCRIBE(UserEffectDelete, item_effect_type, param)
};

struct DiffUserEffect {
  std::vector<UserEffectInfo> modify;
  std::vector<UserEffectDelete> del;
  DESCRIBE(DiffUserEffect, modify, del)
};

struct UserLimitedPointInfo {
  LimitedPointType type{};
  int32_t id = 0;
  int32_t point = 0;
  // Unsigned, so a difference taken in uint32_t wraps instead of going negative: 100 - 160 gives
  // 4294967236. Compare the times before subtracting.
  uint32_t point_next_time = 0;
  // Kept apart from point, so a reader that wants everything the player has must consider both
  // members.
  int32_t extra_point = 0;
  int32_t interval_sec = 0;
  int32_t interval_point = 0;
  int32_t point_max = 0;
  DESCRIBE(UserLimitedPointInfo, type, id, point, point_next_time, extra_point, interval_sec, interval_point, point_max)
};

struct UserLimitedPointDelete {
  LimitedPointType type{};
  int32_t id = 0;
  DESCRIBE(UserLimitedPointDelete, type, id)
};

struct DiffUserLimitedPoint {
  std::vector<UserLimitedPointInfo> modify;
  std::vector<UserLimitedPointDelete> del;
  DESCRIBE(DiffUserLimitedPoint, modify, del)
};

struct UserMoneyInfo {
  RewardType type{};
  int32_t param = 0;
  // Wider than param because balances may pass the int32_t range; keep it 64-bit in sums and
  // comparisons.
  int64_t num = 0;
  DESCRIBE(UserMoneyInfo, type, param, num)
};

struct UserMoneyDelete {
  RewardType type{};
  int32_t param = 0;
  DESCRIBE(UserMoneyDelete, type, param)
};

struct DiffUserMoney {
  std::vector<UserMoneyInfo> modify;
  std::vector<UserMoneyDelete> del;
  DESCRIBE(DiffUserMoney, modify, del)
};

struct UserRecordInfo {
  RecordCountType record_count_type{};
  int32_t param = 0;
  int64_t record_total = 0;
  DESCRIBE(UserRecordInfo, record_count_type, param, record_total)
};

struct UserRecordDelete {
  RecordCountType record_count_type{};
  int32_t param = 0;
  DESCRIBE(UserRecordDelete, record_count_type, param)
};

struct DiffUserRecord {
  std::vector<UserRecordInfo> modify;
  std::vector<UserRecordDelete> del;
  DESCRIBE(DiffUserRecord, modify, del)
};

struct UserMissionInfo {
  int32_t missionid = 0;
  MissionState state{};
  int64_t num = 0;
  // Starts at 0, so check it before dividing. For a percentage multiply first: 3 * 100 / 10 gives
  // 30, while 3 / 10 * 100 gives 0.
  int64_t num_max = 0;
  uint32_t end_time = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(UserMissionInfo, missionid, state, num, num_max, end_time, rewards)
};

struct DiffUserMission {
  std::vector<UserMissionInfo> modify;
  std::vector<int32_t> del;
  DESCRIBE(DiffUserMission, modify, del)
};

struct UserUserTitleInfo {
  int32_t user_titleid = 0;
  int32_t user_title_param = 0;
  UserTitleState state{};
  uint32_t received_time = 0;
  DESCRIBE(UserUserTitleInfo, user_titleid, user_title_param, state, received_time)
};

struct DiffUserUserTitle {
  std::vector<UserUserTitleInfo> modify;
  // Holds one number per removed title, with no place for user_title_param.
  std::vector<int32_t> del;
  DESCRIBE(DiffUserUserTitle, modify, del)
};

// Carries a bare count and no key, so one entry describes the whole value.
struct UserPresentBoxCountCacheInfo {
  int32_t count = 0;
  DESCRIBE(UserPresentBoxCountCacheInfo, count)
};

struct DiffUserPresentBoxCountCache {
  std::vector<UserPresentBoxCountCacheInfo> modify;
  DESCRIBE(DiffUserPresentBoxCountCache, modify)
};

struct UserRaidBattleCountCacheInfo {
  int32_t count = 0;
  DESCRIBE(UserRaidBattleCountCacheInfo, count)
};

struct DiffUserRaidBattleCountCache {
  std::vector<UserRaidBattleCountCacheInfo> modify;
  DESCRIBE(DiffUserRaidBattleCountCache, modify)
};

} // namespace proto
