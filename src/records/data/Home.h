/*
 * Holds plain records for login, notice and mission data: the cache structs are building blocks,
 * and proto structs embed them, as BannerInfo does with CompleteCountCommon. No logic runs here.
 * Numbers and enums start at zero, strings and vectors empty, so a fresh object is well defined
 * but can look like one that was filled with zeros. DESCRIBE repeats the fields of its struct in
 * declaration order, so adding, removing or renaming a field means editing both places.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/Home.h"
#include "records/enums/Shops.h"
#include "records/enums/Users.h"

// Login bonuses, notices, items and missions.

namespace cache {

// A condition in data form: type selects the rule and the numbered params are its arguments, so
// they can't be interpreted until type is known. flag_type_param goes with flag_type in the same
// way.
struct CompleteCountCommon {
  CompleteCountType type{};
  int32_t param_1st = 0;
  int32_t param_2nd = 0;
  int32_t param_3rd = 0;
  RecordCountType record_count_type{};
  FlagType flag_type{};
  int32_t flag_type_param = 0;
  MissionUserFlagType mission_user_flag_type{};
  DESCRIBE(CompleteCountCommon, type, param_1st, param_2nd, param_3rd, record_count_type, flag_type, flag_type_param,
           mission_user_flag_type)
};

struct ContentMaintenanceCache {
  ContentType content_type{};
  int8_t mode = 0;
  // iostreams treat int8_t as a character, so streaming a 1 writes the byte 0x01 and not the
  // digit. Cast to int before logging this or the other int8_t flags.
  int8_t is_tutorial_safe = 0;
  // Held as text with no format fixed here, so it has to be parsed before any time arithmetic.
  std::string update_time;
  DESCRIBE(ContentMaintenanceCache, content_type, mode, is_tutorial_safe, update_time)
};

struct MissionPassCache {
  int32_t purchase_itemid = 0;
  int32_t popup_imageid = 0;
  std::string pass_name;
  std::string update_time;
  DESCRIBE(MissionPassCache, purchase_itemid, popup_imageid, pass_name, update_time)
};

} // namespace cache

namespace proto {

struct LoginBonusSelectRewardInfo {
  int32_t select_idx = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(LoginBonusSelectRewardInfo, select_idx, rewards)
};

// The plain rewards hang directly on the day, while select_rewards groups further rewards under a
// select_idx of their own. The select_idx at this level is a list and may be empty, so test it
// before reading an element.
struct LoginBonusRewardInfo {
  int32_t day = 0;
  std::vector<cache::RewardSimple> rewards;
  std::vector<int32_t> select_idx;
  std::vector<LoginBonusSelectRewardInfo> select_rewards;
  DESCRIBE(LoginBonusRewardInfo, day, rewards, select_idx, select_rewards)
};

struct LoginBonusInfo {
  int32_t login_bonus_id = 0;
  std::string name;
  LoginBonusCountType count_type{};
  int32_t imageid = 0;
  LoginBonusLayoutType layout_type{};
  // Entries carry their own day, so match on that and not on the position: the entry at index 0
  // may well hold day 8.
  std::vector<LoginBonusRewardInfo> bonuses;
  std::vector<LoginBonusRewardInfo> next_page_bonuses;
  std::vector<cache::RewardSimple> rewards;
  std::vector<cache::RewardSimple> next_page_rewards;
  int32_t received_total = 0;
  std::vector<int32_t> is_present_box;
  cache::ScheduleSimple schedule;
  int32_t reward_days = 0;
  int32_t remaining_days = 0;
  // A vector can tell "no value" (empty) from a stored 0, which a bare int8_t can't. Check for
  // empty before reading the first element.
  std::vector<int8_t> is_first;
  std::vector<std::string> scriptid;
  DESCRIBE(LoginBonusInfo, login_bonus_id, name, count_type, imageid, layout_type, bonuses, next_page_bonuses, rewards,
           next_page_rewards, received_total, is_present_box, schedule, reward_days, remaining_days, is_first, scriptid)
};

struct BannerContentTypeInfo {
  ContentType type{};
  std::string param1;
  DESCRIBE(BannerContentTypeInfo, type, param1)
};

struct BannerInfo {
  std::string image_url;
  std::vector<std::string> open_url;
  std::vector<BannerContentTypeInfo> content;
  std::vector<cache::CompleteCountCommon> complete_count;
  cache::ScheduleSimple schedule;
  DESCRIBE(BannerInfo, image_url, open_url, content, complete_count, schedule)
};

struct NoticeInfo {
  NoticeType notice_type{};
  int32_t noticeid = 0;
  int32_t param1 = 0;
  std::string movie_name;
  int32_t movie_bgm = 0;
  // Built from RewardCommon, whereas the login bonus records use RewardSimple. Vectors of
  // different element types don't assign to each other, so moving rewards between them takes an
  // element by element conversion.
  std::vector<cache::RewardCommon> rewards;
  DESCRIBE(NoticeInfo, notice_type, noticeid, param1, movie_name, movie_bgm, rewards)
};

struct GachaPointResetInfo {
  std::string gacha_name;
  int32_t point_iconid = 0;
  cache::RewardCommon reward;
  int32_t past_point = 0;
  // An integer that starts at 0, so rule out 0 before dividing by it. Integer division also drops
  // the remainder: 250 / 100 gives 2.
  int32_t ratio = 0;
  std::vector<int32_t> share_title_imageids;
  DESCRIBE(GachaPointResetInfo, gacha_name, point_iconid, reward, past_point, ratio, share_title_imageids)
};

struct ShortComebackLoginInfo {
  int32_t login_interval_day = 0;
  int32_t get_day = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(ShortComebackLoginInfo, login_interval_day, get_day, rewards)
};

struct SeasonPassExpiredNotifyInfo {
  int32_t purchase_itemid = 0;
  SeasonPassExpiredNotifyType type{};
  DESCRIBE(SeasonPassExpiredNotifyInfo, purchase_itemid, type)
};

struct PurchaseItemCoverInfo {
  int32_t purchase_itemid = 0;
  int32_t cover_days = 0;
  DESCRIBE(PurchaseItemCoverInfo, purchase_itemid, cover_days)
};

struct InformationMessageInfo {
  std::string title;
  std::string message;
  DESCRIBE(InformationMessageInfo, title, message)
};

// The ids, rates and rewards sit in separate vectors and nothing here keeps their lengths equal.
// Code that pairs them by index must compare the sizes first and must reorder all of them
// together.
struct ItemBoxChooseInfo {
  std::string choose_name;
  std::vector<int32_t> chooseid;
  std::vector<int32_t> choose_rate;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(ItemBoxChooseInfo, choose_name, chooseid, choose_rate, rewards)
};

struct ItemLookupScheduleInfo {
  ContentType type{};
  int32_t contentid = 0;
  // Wider than contentid: copying it into an int32_t would lose values above 2147483647.
  int64_t content_param1 = 0;
  std::vector<int8_t> is_hide;
  std::vector<cache::ScheduleSimple> schedule;
  DESCRIBE(ItemLookupScheduleInfo, type, contentid, content_param1, is_hide, schedule)
};

struct UsePowerUpItemInfo {
  int32_t itemid = 0;
  int32_t num = 0;
  DESCRIBE(UsePowerUpItemInfo, itemid, num)
};

struct ReceivedMissionRewardInfo {
  int32_t missionid = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(ReceivedMissionRewardInfo, missionid, rewards)
};

} // namespace proto
