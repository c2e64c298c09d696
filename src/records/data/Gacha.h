/*
 * Describes gachas from three sides: stored settings and play history in cache, what a player can
 * draw now in GachaInfo, and the odds in GachaDetailPlayInfo. The proto records reuse the cache
 * ones by value, so a change to a cache record also changes what the proto side describes.
 * Optional parts are vectors that may be empty. The odds nest as play_steps, play_lots,
 * play_rarities, then lineups. Nothing here draws or checks that rates add up.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/Gacha.h"
#include "records/enums/Rewards.h"

// Gachas, their line-ups and history.

namespace cache {

// An id has to be read together with type, since the same number may occur under different reward
// types.
struct UserGachaHistory_Reward {
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  int32_t param_1st = 0;
  int32_t param_2nd = 0;
  int32_t param_3rd = 0;
  DESCRIBE(UserGachaHistory_Reward, type, id, num, param_1st, param_2nd, param_3rd)
};

struct UserGachaHistory {
  int64_t id = 0;
  int32_t userid = 0;
  int32_t gachaid = 0;
  int32_t history_idx = 0;
  std::string history_time;
  GachaPayType pay_type{};
  int32_t pay_typeid = 0;
  int8_t play_index = 0;
  // Uses the full unsigned range. Copied into an int32_t, 3000000000 would become -1294967296, so
  // keep the type when passing it on.
  uint32_t seed = 0;
  int32_t gacha_point = 0;
  std::vector<UserGachaHistory_Reward> rewards;
  DESCRIBE(UserGachaHistory, id, userid, gachaid, history_idx, history_time, pay_type, pay_typeid, play_index, seed,
           gacha_point, rewards)
};

struct Gacha_Base {
  int32_t gachaid = 0;
  std::string name;
  int32_t priority = 0;
  GachaType gacha_type{};
  int8_t is_time_limit_view = 0;
  int32_t title_imageid = 0;
  int32_t promotionid = 0;
  GachaSpecialType special_type{};
  std::string movie_name;
  std::string notice_movie_name;
  int32_t notice_movie_bgm = 0;
  int32_t bgm = 0;
  int32_t result_bgm = 0;
  int32_t imageid = 0;
  int8_t is_full_bg = 0;
  // Belongs with def_pay_typeid. GachaPayReplace_Info has the same kind of pair, and comparing
  // means of payment takes both halves.
  GachaPayType def_pay_type{};
  int32_t def_pay_typeid = 0;
  int32_t point_iconid = 0;
  int32_t point_gachaid = 0;
  GachaSetSaleManagementType set_sale_management_type{};
  DESCRIBE(Gacha_Base, gachaid, name, priority, gacha_type, is_time_limit_view, title_imageid, promotionid,
           special_type, movie_name, notice_movie_name, notice_movie_bgm, bgm, result_bgm, imageid, is_full_bg,
           def_pay_type, def_pay_typeid, point_iconid, point_gachaid, set_sale_management_type)
};

struct GachaBonus_Bonus {
  GachaBonusSendType send_type{};
  // Text and not a number, so it cannot be compared with the integer times elsewhere without being
  // parsed.
  std::string limit_tm;
  DESCRIBE(GachaBonus_Bonus, send_type, limit_tm)
};

struct GachaBonus {
  std::string gacha_bonusid;
  int32_t play_idx = 0;
  int32_t idx = 0;
  RewardCommon reward;
  GachaBonus_Bonus bonus;
  DESCRIBE(GachaBonus, gacha_bonusid, play_idx, idx, reward, bonus)
};

struct GachaPayReplace_Info {
  GachaPayType replace_pay_type{};
  int32_t replace_pay_typeid = 0;
  int32_t num = 0;
  DESCRIBE(GachaPayReplace_Info, replace_pay_type, replace_pay_typeid, num)
};

// Several records can share one rarity and differ in pickup_group or reward_type, so a lookup by
// rarity alone may find the wrong rate.
struct GachaRarity {
  std::string gacha_rarityid;
  Rarity rarity{};
  RewardType reward_type{};
  int32_t pickup_group = 0;
  int32_t rate = 0;
  DESCRIBE(GachaRarity, gacha_rarityid, rarity, reward_type, pickup_group, rate)
};

} // namespace cache

namespace proto {

struct GachaPlayInfo {
  GachaPlayBalloon balloon{};
  int32_t lot_num = 0;
  // A separate list beside the single lot_num, and the names differ by one letter. Setting one
  // leaves the other unchanged.
  std::vector<int32_t> lots_num;
  int32_t out_num_max = 0;
  int32_t set_stock_max = 0;
  // Read it with set_stock_max: 0 left of 10 means the stock is used up, while 0 of 0 is also what
  // an unfilled record shows.
  int32_t set_stock_remain = 0;
  int32_t step_max = 0;
  int32_t step_now = 0;
  int32_t next_reset_time = 0;
  int8_t is_pay = 0;
  int32_t pay_point_num = 0;
  int32_t max_pay_point_num = 0;
  std::vector<cache::GachaPayReplace_Info> pay_replace_infos;
  std::vector<cache::RewardSimple> bonuses;
  std::vector<int32_t> gacha_point;
  DESCRIBE(GachaPlayInfo, balloon, lot_num, lots_num, out_num_max, set_stock_max, set_stock_remain, step_max, step_now,
           next_reset_time, is_pay, pay_point_num, max_pay_point_num, pay_replace_infos, bonuses, gacha_point)
};

// Keeps the plays of one group together, so step_play_info_lists in GachaInfo is a list of lists,
// while play_infos beside it is flat.
struct GachaPlayInfoList {
  std::vector<GachaPlayInfo> play_infos;
  DESCRIBE(GachaPlayInfoList, play_infos)
};

struct GachaBoxInfo {
  int8_t is_box_reset = 0;
  int32_t remain_num = 0;
  DESCRIBE(GachaBoxInfo, is_box_reset, remain_num)
};

struct GachaPointTradeLineupOneInfo {
  int64_t lineupid = 0;
  cache::RewardCommon reward;
  int32_t price = 0;
  int32_t buy_count_max = 0;
  int32_t remain_num = 0;
  DESCRIBE(GachaPointTradeLineupOneInfo, lineupid, reward, price, buy_count_max, remain_num)
};

struct GachaPointShareInfo {
  int32_t gachaid = 0;
  std::string gacha_name;
  int32_t title_imageid = 0;
  DESCRIBE(GachaPointShareInfo, gachaid, gacha_name, title_imageid)
};

struct GachaPointInfo {
  int32_t point = 0;
  std::vector<GachaPointTradeLineupOneInfo> lineups;
  std::vector<GachaPointShareInfo> share_infos;
  DESCRIBE(GachaPointInfo, point, lineups, share_infos)
};

struct GachaInfo {
  cache::Gacha_Base gacha_base;
  cache::ScheduleSimple schedule;
  std::vector<cache::RewardSimple> pickups;
  std::vector<GachaPlayInfo> play_infos;
  std::vector<GachaPlayInfoList> step_play_info_lists;
  // A vector although the name is singular, so a gacha can come without box data. Check for empty
  // first, as with point_info.
  std::vector<GachaBoxInfo> box_info;
  std::vector<GachaPointInfo> point_info;
  std::vector<int8_t> is_open_effect;
  std::vector<int8_t> is_open_effect_schedule;
  DESCRIBE(GachaInfo, gacha_base, schedule, pickups, play_infos, step_play_info_lists, box_info, point_info,
           is_open_effect, is_open_effect_schedule)
};

struct GachaLineupInfo {
  cache::RewardSimple reward;
  int8_t is_new = 0;
  int8_t is_pickup = 0;
  // Spelled box_is_reset here but is_box_reset in GachaBoxInfo, so code written for one record
  // will not compile for the other.
  int8_t box_is_reset = 0;
  int32_t box_remain_num = 0;
  int32_t rate = 0;
  DESCRIBE(GachaLineupInfo, reward, is_new, is_pickup, box_is_reset, box_remain_num, rate)
};

struct GachaDetailPlayRarityInfo {
  cache::GachaRarity gacha_rarity;
  std::vector<GachaLineupInfo> lineups;
  DESCRIBE(GachaDetailPlayRarityInfo, gacha_rarity, lineups)
};

// One lot_num with its own rarity table. Rates are reached through the lot, so two lots of the
// same step can have different odds for the same rarity.
struct GachaDetailPlayLotInfo {
  std::vector<GachaDetailPlayRarityInfo> play_rarities;
  int32_t lot_num = 0;
  DESCRIBE(GachaDetailPlayLotInfo, play_rarities, lot_num)
};

struct GachaDetailPlayStepInfo {
  int32_t step = 0;
  int8_t is_pay = 0;
  std::vector<GachaDetailPlayLotInfo> play_lots;
  DESCRIBE(GachaDetailPlayStepInfo, step, is_pay, play_lots)
};

struct GachaDetailPlayInfo {
  std::vector<GachaDetailPlayStepInfo> play_steps;
  DESCRIBE(GachaDetailPlayInfo, play_steps)
};

// A shorter form of UserGachaHistory: it adds the gacha's name and leaves out fields such as the
// seed, the user id and the payment.
struct GachaHistoryInfo {
  int32_t gachaid = 0;
  std::string name;
  std::string history_time;
  std::vector<cache::UserGachaHistory_Reward> rewards;
  DESCRIBE(GachaHistoryInfo, gachaid, name, history_time, rewards)
};

} // namespace proto
