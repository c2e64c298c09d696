/*
 * Covers three flows. Presents are single records with their own times and state. Purchases run
 * from a shop lineup entry, which nests products, bonuses, popups and mission pass data, through
 * store-specific bill records to a completion record. In-game shops hold deals, either in grouped
 * lists or under a lineup that states the currency. The records only hold data: prices, counts and
 * receipts have to be checked by the code that uses them.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"
#include "records/enums/Shops.h"

// Presents, purchases and shops.

namespace cache {

struct ShopLineupDealInfo {
  int64_t id = 0;
  RewardSimple reward;
  // No currency is stored with the price, so the user of a deal has to know it from elsewhere.
  int32_t need_price = 0;
  int32_t buy_count_max = 0;
  int32_t remain_buy_count = 0;
  std::vector<ScheduleSimple> schedule;
  DESCRIBE(ShopLineupDealInfo, id, reward, need_price, buy_count_max, remain_buy_count, schedule)
};

// Has no key, so its position in ShopInfo::deals is all that distinguishes one group from another.
// Keep the order when filtering, or carry the index along.
struct ShopLineupDealInfoList {
  std::vector<ShopLineupDealInfo> deals;
  DESCRIBE(ShopLineupDealInfoList, deals)
};

struct CesaLimitCache {
  int32_t age = 0;
  int32_t limit = 0;
  DESCRIBE(CesaLimitCache, age, limit)
};

} // namespace cache

namespace proto {

struct PresentInfo {
  int64_t presentid = 0;
  // Unsigned, like the other times here, so a difference can't go negative: 100 - 160 gives
  // 4294967236. Compare two times first, or widen to int64_t, before subtracting.
  uint32_t add_tm = 0;
  uint32_t begin_tm = 0;
  uint32_t limit_tm = 0;
  uint32_t receive_tm = 0;
  cache::RewardCommon reward;
  std::string comment;
  PresentBoxReason reason{};
  PresentBoxState state{};
  std::vector<int8_t> is_popup;
  DESCRIBE(PresentInfo, presentid, add_tm, begin_tm, limit_tm, receive_tm, reward, comment, reason, state, is_popup)
};

// The paid and the free part each have a type, an id and a count. Update all three of a set
// together, since a type combined with another product's id describes something else.
struct PurchaseProductInfo {
  std::string productid;
  std::string product_name;
  PurchaseServiceType service_type{};
  PurchaseProductType product_type{};
  int32_t product_type_id = 0;
  int32_t product_type_num = 0;
  PurchaseProductType free_product_type{};
  int32_t free_product_type_id = 0;
  int32_t free_product_type_num = 0;
  int32_t price = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(PurchaseProductInfo, productid, product_name, service_type, product_type, product_type_id, product_type_num,
           free_product_type, free_product_type_id, free_product_type_num, price, rewards)
};

struct PaypointProductInfo {
  std::string productid;
  int32_t paypoint_num = 0;
  int8_t is_permit_free = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(PaypointProductInfo, productid, paypoint_num, is_permit_free, rewards)
};

// Differs from the Google Play record below: it has product and transaction ids and a receipt
// version, whereas the other has a signature. Code handling both stores can share little beyond
// receipt and gavrinTransId.
struct AppStorePurchaseBillInfo {
  std::string productid;
  std::string transactionid;
  std::string receipt;
  uint32_t cl_receipt_ver = 0;
  int64_t gavrinTransId = 0;
  DESCRIBE(AppStorePurchaseBillInfo, productid, transactionid, receipt, cl_receipt_ver, gavrinTransId)
};

struct GooglePlayPurchaseBillInfo {
  std::string signature;
  std::string receipt;
  int64_t gavrinTransId = 0;
  DESCRIBE(GooglePlayPurchaseBillInfo, signature, receipt, gavrinTransId)
};

struct MonthryPurchaseInfo {
  int32_t now_currency = 0;
  int32_t max_currency = 0;
  DESCRIBE(MonthryPurchaseInfo, now_currency, max_currency)
};

struct PurchaseShopBonusInfo {
  int32_t step = 0;
  int32_t switch_count = 0;
  std::vector<cache::RewardSimple> bonus_rewards;
  DESCRIBE(PurchaseShopBonusInfo, step, switch_count, bonus_rewards)
};

struct PurchaseShopPickupInfo {
  std::string tabid;
  int32_t pickupbg_imageid = 0;
  DESCRIBE(PurchaseShopPickupInfo, tabid, pickupbg_imageid)
};

struct PurchaseShopPopupInfo {
  int32_t popup_imageid = 0;
  HomePopupType home_popup_type{};
  DESCRIBE(PurchaseShopPopupInfo, popup_imageid, home_popup_type)
};

struct MissionPassMissionOneInfo {
  int32_t missionid = 0;
  std::vector<cache::RewardSimple> rewards;
  DESCRIBE(MissionPassMissionOneInfo, missionid, rewards)
};

// A wrapper around a list, held in turn by a list in PurchaseShopLineupOneInfo. Either level may
// be empty, so reaching a mission takes two checks.
struct MissionPassLineupOneInfo {
  std::vector<MissionPassMissionOneInfo> mission_infos;
  DESCRIBE(MissionPassLineupOneInfo, mission_infos)
};

// One shop entry may offer both purchase_product and paypoint_product, or neither, and the type
// doesn't force a choice. Most of the other options are vectors that may be empty. The exceptions
// need care: season_pass_expired_notify and buy_count are plain values, so unset and zero look
// alike.
struct PurchaseShopLineupOneInfo {
  int32_t id = 0;
  std::string name;
  std::string description;
  std::vector<PurchaseProductInfo> purchase_product;
  std::vector<PaypointProductInfo> paypoint_product;
  int32_t sort_num = 0;
  int32_t iconid = 0;
  std::vector<int8_t> is_info;
  std::vector<PurchaseShopBargainType> is_bargain;
  std::vector<int8_t> is_hide_deadline;
  std::vector<PurchaseDeadlineShowType> deadline_show_type;
  std::vector<LimitedPointIntervalType> buy_count_interval_type;
  std::vector<PurchaseShopBonusInfo> bonus_infos;
  int32_t buy_count = 0;
  std::vector<cache::ScheduleSimple> schedule;
  std::vector<PurchaseShopPickupInfo> pickup_info;
  std::vector<PurchaseShopPopupInfo> popup_info;
  std::vector<int8_t> is_close;
  // remain_num and num_max are independent lists; one can hold a value while the other is empty.
  // Check both before showing a ratio or working out how many were sold.
  std::vector<int32_t> remain_num;
  std::vector<int32_t> num_max;
  SeasonPassExpiredNotifyType season_pass_expired_notify{};
  std::vector<MissionPassLineupOneInfo> missionpass_mission_info;
  DESCRIBE(PurchaseShopLineupOneInfo, id, name, description, purchase_product, paypoint_product, sort_num, iconid,
           is_info, is_bargain, is_hide_deadline, deadline_show_type, buy_count_interval_type, bonus_infos, buy_count,
           schedule, pickup_info, popup_info, is_close, remain_num, num_max, season_pass_expired_notify,
           missionpass_mission_info)
};

struct PurchaseCompleteInfo {
  int32_t limit_currency = 0;
  MonthryPurchaseInfo monthry_purchase;
  DESCRIBE(PurchaseCompleteInfo, limit_currency, monthry_purchase)
};

struct PayPointHistoryInfo {
  std::string name;
  int32_t history_time = 0;
  int32_t pay_point = 0;
  DESCRIBE(PayPointHistoryInfo, name, history_time, pay_point)
};

// The field names match the keys of Apple's receipt JSON, where these values arrive as strings.
// Even quantity is text, so "10" sorts before "9" until it is converted.
struct AppStorePurchaseReceiptInApp {
  std::string quantity;
  std::string product_id;
  std::string transaction_id;
  std::string purchase_date;
  // Milliseconds as decimal text. Convert to a 64-bit integer: a value such as 1000000000000 is
  // far beyond the int32_t maximum of 2147483647.
  std::string purchase_date_ms;
  std::string original_transaction_id;
  std::string original_purchase_date;
  std::string original_purchase_date_ms;
  DESCRIBE(AppStorePurchaseReceiptInApp, quantity, product_id, transaction_id, purchase_date, purchase_date_ms,
           original_transaction_id, original_purchase_date, original_purchase_date_ms)
};

struct AppStorePurchaseReceipt {
  int32_t app_item_id = 0;
  int32_t version_external_identifier = 0;
  std::string bid;
  std::string bvrs;
  std::vector<AppStorePurchaseReceiptInApp> in_app;
  DESCRIBE(AppStorePurchaseReceipt, app_item_id, version_external_identifier, bid, bvrs, in_app)
};

struct AppStorePurchaseReceiptVerify {
  AppStorePurchaseReceipt receipt;
  // Apple reports a valid receipt as 0, which is also the value in a fresh object. Read it only
  // once the reply has been parsed successfully.
  int32_t status = 0;
  DESCRIBE(AppStorePurchaseReceiptVerify, receipt, status)
};

struct ShopInfo {
  int32_t shopid = 0;
  int32_t update_cost = 0;
  int32_t update_idx = 0;
  std::vector<uint32_t> lineup_update_time;
  std::vector<cache::ScheduleSimple> schedule;
  // Two levels deep: deals[i].deals[j] is one deal, and the remaining buy count is kept on that
  // deal, not on the shop.
  std::vector<cache::ShopLineupDealInfoList> deals;
  DESCRIBE(ShopInfo, shopid, update_cost, update_idx, lineup_update_time, schedule, deals)
};

struct ShopQuantityLineupDealInfo {
  int32_t buy_count_max = 0;
  int32_t need_price = 0;
  cache::RewardSimple reward;
  DESCRIBE(ShopQuantityLineupDealInfo, buy_count_max, need_price, reward)
};

// Names the currency for its deals: need_price in a ShopQuantityLineupDealInfo is an amount of the
// reward given by need_reward_type and need_reward_type_param. A deal copied out of its lineup
// loses that meaning. buy_total is kept for the lineup as a whole, while buy_count_max belongs to
// a single deal.
struct ShopQuantityLineupInfo {
  int32_t lineupid = 0;
  RewardType need_reward_type{};
  int32_t need_reward_type_param = 0;
  ShopQuantityLimitType limit_type{};
  int32_t buy_total = 0;
  std::vector<ShopQuantityLineupDealInfo> deals;
  std::vector<cache::ScheduleSimple> schedule;
  DESCRIBE(ShopQuantityLineupInfo, lineupid, need_reward_type, need_reward_type_param, limit_type, buy_total, deals,
           schedule)
};

struct ShopQuantityInfo {
  int32_t shopid = 0;
  std::vector<ShopQuantityLineupInfo> lineups;
  // An empty list can express that no reset time is given, which a 0 in a plain uint32_t could not
  // do clearly.
  std::vector<uint32_t> reset_time;
  DESCRIBE(ShopQuantityInfo, shopid, lineups, reset_time)
};

} // namespace proto
