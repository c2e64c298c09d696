/*
 * Declares the plain data exchanged for home screen loading, login bonuses, item selling and
 * exchange, item boxes and mission rewards. A SendData struct carries its Method number and,
 * through Reply, the type of its answer, so the two halves of a call stay linked at compile time.
 * Home data is split over two calls with separate replies, GetHome and GetHome2. Login bonuses
 * travel in three replies built on the same LoginBonusInfo type. Numbers run from 203 to 213, one
 * for each call.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/GuildBattles.h"
#include "records/data/Guilds.h"
#include "records/data/Home.h"
#include "records/data/Rankings.h"
#include "records/data/Shops.h"
#include "records/enums/Arena.h"

// The home screen, login bonuses, items and missions.

namespace proto {

struct GetHomeSendData {
  static constexpr int Method = 203;
  using Reply = struct GetHomeReceiveData;
  // The flag is optional by way of a vector: leaving it empty is different from adding a 0.
  std::vector<int8_t> is_logined_first;
  DESCRIBE(GetHomeSendData, is_logined_first)
};

struct GetHomeReceiveData {
  // Single flags and real lists share the vector form, so the type does not say which is which.
  // Test for empty before calling front(), which is undefined on an empty vector.
  std::vector<int8_t> date_changed;
  std::vector<LoginBonusInfo> login_bonuses;
  std::vector<BannerInfo> banners;
  std::vector<NoticeInfo> login_bonus_before_notices;
  std::vector<NoticeInfo> notices;
  std::vector<NoticeInfo> gacha_movie_after_notices;
  std::vector<int8_t> executable_normal_gacha;
  std::vector<InformationMessageInfo> info;
  std::vector<GachaPointResetInfo> gacha_point_resets;
  std::vector<RankingResultInfo> ranking_results;
  std::vector<CeremonyInfo> ceremony_info;
  std::vector<ShortComebackLoginInfo> short_comeback_login;
  std::vector<cache::RewardSimple> mission_expired_reward;
  std::vector<SeasonPassExpiredNotifyInfo> season_pass_expired_notifies;
  std::vector<int8_t> exists_coop_rescue;
  std::vector<PurchaseShopLineupOneInfo> sale_lineups;
  // The only field here that is not a vector, so its absence cannot be seen: an unfilled reply
  // simply reads as 0.
  int32_t gacha_title_imageid = 0;
  std::vector<int32_t> seasonids;
  DESCRIBE(GetHomeReceiveData, date_changed, login_bonuses, banners, login_bonus_before_notices, notices,
           gacha_movie_after_notices, executable_normal_gacha, info, gacha_point_resets, ranking_results, ceremony_info,
           short_comeback_login, mission_expired_reward, season_pass_expired_notifies, exists_coop_rescue, sale_lineups,
           gacha_title_imageid, seasonids)
};

struct GetHome2SendData {
  static constexpr int Method = 204;
  using Reply = struct GetHome2ReceiveData;
  DESCRIBE(GetHome2SendData)
};

// Has no field in common with GetHomeReceiveData, so code that needs data from both has to wait
// for two replies.
struct GetHome2ReceiveData {
  std::vector<int8_t> new_guild_info;
  std::vector<GuildEncourageRewardInfo> guild_encourage_rewards;
  std::vector<int32_t> event_guild_member_num;
  std::vector<int8_t> is_event_guild_battle_predicted;
  std::vector<int32_t> request_guild_num;
  std::vector<int32_t> recruit_guild_num;
  std::vector<ArenaSeasonState> close_arena_season_state;
  std::vector<InstantGuildJoinInfo> instant_guild_join_list;
  std::vector<PurchaseItemCoverInfo> purchase_item_cover_infos;
  DESCRIBE(GetHome2ReceiveData, new_guild_info, guild_encourage_rewards, event_guild_member_num,
           is_event_guild_battle_predicted, request_guild_num, recruit_guild_num, close_arena_season_state,
           instant_guild_join_list, purchase_item_cover_infos)
};

struct GetLoginBonusInfoSendData {
  static constexpr int Method = 205;
  using Reply = struct GetLoginBonusInfoReceiveData;
  DESCRIBE(GetLoginBonusInfoSendData)
};

struct GetLoginBonusInfoReceiveData {
  std::vector<LoginBonusInfo> login_bonuses;
  DESCRIBE(GetLoginBonusInfoReceiveData, login_bonuses)
};

struct SelectLoginBonusSendData {
  static constexpr int Method = 206;
  using Reply = struct SelectLoginBonusReceiveData;
  int32_t login_bonus_id = 0;
  int32_t select_idx = 0;
  DESCRIBE(SelectLoginBonusSendData, login_bonus_id, select_idx)
};

struct SelectLoginBonusReceiveData {
  // One entry rather than a list; a caller holding the list from GetLoginBonusInfo has to replace
  // the matching element itself.
  LoginBonusInfo login_bonus;
  DESCRIBE(SelectLoginBonusReceiveData, login_bonus)
};

struct SellItemSendData {
  static constexpr int Method = 207;
  using Reply = struct SellItemReceiveData;
  int32_t itemid = 0;
  int32_t sell_num = 0;
  // The total is a field of its own and is not worked out here. An int32_t ends at 2147483647, so
  // 50000 items at 50000 each, 2500000000, would not fit.
  int32_t total_price = 0;
  DESCRIBE(SellItemSendData, itemid, sell_num, total_price)
};

struct SellItemReceiveData {
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(SellItemReceiveData, rewards)
};

struct SellItemLimitBreakMultipleSendData {
  static constexpr int Method = 208;
  using Reply = struct SellItemLimitBreakMultipleReceiveData;
  int32_t itemid = 0;
  // Three separate vectors follow, whose lengths the struct does not tie together. If entries are
  // matched by index, code that fills one must push to all three, or later entries shift.
  std::vector<int32_t> limit_break_params;
  std::vector<int32_t> total_nums;
  std::vector<int32_t> total_prices;
  DESCRIBE(SellItemLimitBreakMultipleSendData, itemid, limit_break_params, total_nums, total_prices)
};

struct SellItemLimitBreakMultipleReceiveData {
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(SellItemLimitBreakMultipleReceiveData, rewards)
};

struct GetItemBoxDetailSendData {
  static constexpr int Method = 209;
  using Reply = struct GetItemBoxDetailReceiveData;
  int32_t itemid = 0;
  DESCRIBE(GetItemBoxDetailSendData, itemid)
};

struct GetItemBoxDetailReceiveData {
  std::vector<ItemBoxChooseInfo> chooses;
  DESCRIBE(GetItemBoxDetailReceiveData, chooses)
};

// Uses the same itemid as GetItemBoxDetailSendData, whose reply lists the choices, so fetch those
// first when the caller still needs a chooseid.
struct UseItemBoxSendData {
  static constexpr int Method = 210;
  using Reply = struct UseItemBoxReceiveData;
  int32_t itemid = 0;
  int32_t chooseid = 0;
  DESCRIBE(UseItemBoxSendData, itemid, chooseid)
};

struct UseItemBoxReceiveData {
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(UseItemBoxReceiveData, rewards)
};

struct GetItemLookupScheduleListSendData {
  static constexpr int Method = 211;
  using Reply = struct GetItemLookupScheduleListReceiveData;
  DESCRIBE(GetItemLookupScheduleListSendData)
};

struct GetItemLookupScheduleListReceiveData {
  std::vector<ItemLookupScheduleInfo> list;
  DESCRIBE(GetItemLookupScheduleListReceiveData, list)
};

struct ExchangePowerUpItemSendData {
  static constexpr int Method = 212;
  using Reply = struct ExchangePowerUpItemReceiveData;
  int32_t exchange_itemid = 0;
  int32_t exchange_rate = 0;
  int32_t exchange_num = 0;
  std::vector<UsePowerUpItemInfo> use_items;
  DESCRIBE(ExchangePowerUpItemSendData, exchange_itemid, exchange_rate, exchange_num, use_items)
};

struct ExchangePowerUpItemReceiveData {
  DESCRIBE(ExchangePowerUpItemReceiveData)
};

struct ReceiveMissionRewardSendData {
  static constexpr int Method = 213;
  using Reply = struct ReceiveMissionRewardReceiveData;
  std::vector<int32_t> missionids;
  DESCRIBE(ReceiveMissionRewardSendData, missionids)
};

struct ReceiveMissionRewardReceiveData {
  std::vector<ReceivedMissionRewardInfo> received_mission_reward_infos;
  // The codes are plain numbers with no mission id attached, and they arrive beside the rewards,
  // not in place of them. One request can name several missions, so look at both vectors before
  // treating the call as done.
  std::vector<int32_t> received_error_codes;
  DESCRIBE(ReceiveMissionRewardReceiveData, received_mission_reward_infos, received_error_codes)
};

} // namespace proto
