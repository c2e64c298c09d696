/*
 * Holds the records for presents, store purchases and shops, ids 224 to 240 and 253 to 257. A
 * store purchase takes several requests: the start sends a lineup and a product and gets a
 * gavrinTransId, then a complete sends the bill, or a cancel sends that id back with a reason. App
 * Store and Google Play have separate records for these steps even where the fields match, and
 * Google Play also has a comeback and a restore. The records remember nothing between calls, so
 * the caller keeps the transaction id. Buying from a shop takes a single request that states the
 * total price.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Shops.h"

// Presents, purchases and shops.

namespace proto {

struct GetPresentListSendData {
  static constexpr int Method = 224;
  using Reply = struct GetPresentListReceiveData;
  int32_t page = 0;
  DESCRIBE(GetPresentListSendData, page)
};

struct GetPresentListReceiveData {
  // The reply says which page it holds, so with several requests under way go by page_now rather
  // than by the order of the answers.
  int32_t page_now = 0;
  int32_t page_max = 0;
  std::vector<PresentInfo> presents;
  DESCRIBE(GetPresentListReceiveData, page_now, page_max, presents)
};

struct GetPresentSendData {
  static constexpr int Method = 225;
  using Reply = struct GetPresentReceiveData;
  std::vector<int64_t> presentids;
  DESCRIBE(GetPresentSendData, presentids)
};

struct GetPresentReceiveData {
  std::vector<int64_t> received_presentids;
  // A vector apart from received_presentids, with nothing that promises equal lengths; check its
  // own size before using an index from the other.
  std::vector<int32_t> received_error_codes;
  DESCRIBE(GetPresentReceiveData, received_presentids, received_error_codes)
};

struct GetPresentHistorySendData {
  static constexpr int Method = 226;
  using Reply = struct GetPresentHistoryReceiveData;
  int32_t page = 0;
  DESCRIBE(GetPresentHistorySendData, page)
};

struct GetPresentHistoryReceiveData {
  int32_t page_now = 0;
  int32_t page_max = 0;
  std::vector<PresentInfo> presents;
  DESCRIBE(GetPresentHistoryReceiveData, page_now, page_max, presents)
};

struct GetPurchaseShopLineupSendData {
  static constexpr int Method = 227;
  using Reply = struct GetPurchaseShopLineupReceiveData;
  DESCRIBE(GetPurchaseShopLineupSendData)
};

struct GetPurchaseShopLineupReceiveData {
  std::vector<PurchaseShopLineupOneInfo> lineups;
  DESCRIBE(GetPurchaseShopLineupReceiveData, lineups)
};

struct PurchaseCheckSendData {
  static constexpr int Method = 228;
  using Reply = struct PurchaseCheckReceiveData;
  DESCRIBE(PurchaseCheckSendData)
};

struct PurchaseCheckReceiveData {
  MonthryPurchaseInfo monthry_purchase;
  int32_t limit_currency = 0;
  // Text here, though the same date is sent as two numbers by PurchaseLimitSetBirthDate; it may be
  // empty, so test it before parsing.
  std::string birth_year_month;
  std::vector<cache::CesaLimitCache> cesalimits;
  DESCRIBE(PurchaseCheckReceiveData, monthry_purchase, limit_currency, birth_year_month, cesalimits)
};

struct PurchaseLimitSetBirthDateSendData {
  static constexpr int Method = 229;
  using Reply = struct PurchaseLimitSetBirthDateReceiveData;
  int16_t year = 0;
  // Starts at 0, which is no month, and the record checks no range, so the caller has to set 1 to
  // 12 and the full year.
  int8_t month = 0;
  DESCRIBE(PurchaseLimitSetBirthDateSendData, year, month)
};

struct PurchaseLimitSetBirthDateReceiveData {
  // Brings back just a part of what PurchaseCheck gives: limit_currency and birth_year_month
  // aren't here, so a client that shows them has to ask again.
  MonthryPurchaseInfo monthry_purchase;
  DESCRIBE(PurchaseLimitSetBirthDateReceiveData, monthry_purchase)
};

struct AppStorePurchaseStartSendData {
  static constexpr int Method = 230;
  using Reply = struct AppStorePurchaseStartReceiveData;
  int32_t shop_lineupid = 0;
  std::string productid;
  DESCRIBE(AppStorePurchaseStartSendData, shop_lineupid, productid)
};

struct AppStorePurchaseStartReceiveData {
  // Keep this until the purchase has ended, in 64 bits, since AppStorePurchaseCancel has to send
  // it back.
  int64_t gavrinTransId = 0;
  DESCRIBE(AppStorePurchaseStartReceiveData, gavrinTransId)
};

struct AppStorePurchaseProductCompleteSendData {
  static constexpr int Method = 231;
  using Reply = struct AppStorePurchaseProductCompleteReceiveData;
  // There is no gavrinTransId beside the bill, unlike in the cancel, so what this request says
  // about the purchase is in bill and price.
  AppStorePurchaseBillInfo bill;
  int32_t price = 0;
  DESCRIBE(AppStorePurchaseProductCompleteSendData, bill, price)
};

struct AppStorePurchaseProductCompleteReceiveData {
  PurchaseCompleteInfo comp;
  std::vector<PurchaseShopLineupOneInfo> lineup_info;
  DESCRIBE(AppStorePurchaseProductCompleteReceiveData, comp, lineup_info)
};

struct AppStorePurchaseCancelSendData {
  static constexpr int Method = 232;
  using Reply = struct AppStorePurchaseCancelReceiveData;
  // Copy it from the reply to the start; left alone it goes out as 0.
  int64_t gavrinTransId = 0;
  std::string failure_reason;
  DESCRIBE(AppStorePurchaseCancelSendData, gavrinTransId, failure_reason)
};

struct AppStorePurchaseCancelReceiveData {
  DESCRIBE(AppStorePurchaseCancelReceiveData)
};

struct GooglePlayPurchaseStartSendData {
  static constexpr int Method = 233;
  using Reply = struct GooglePlayPurchaseStartReceiveData;
  int32_t shop_lineupid = 0;
  std::string productid;
  DESCRIBE(GooglePlayPurchaseStartSendData, shop_lineupid, productid)
};

struct GooglePlayPurchaseStartReceiveData {
  int64_t gavrinTransId = 0;
  DESCRIBE(GooglePlayPurchaseStartReceiveData, gavrinTransId)
};

// Sends what the start sends and a receipt too, and gets a gavrinTransId as the start does. It can
// thus take the place of a start for a purchase whose receipt the client already holds.
struct GooglePlayPurchaseComebackSendData {
  static constexpr int Method = 234;
  using Reply = struct GooglePlayPurchaseComebackReceiveData;
  int32_t shop_lineupid = 0;
  std::string productid;
  std::string receipt;
  DESCRIBE(GooglePlayPurchaseComebackSendData, shop_lineupid, productid, receipt)
};

struct GooglePlayPurchaseComebackReceiveData {
  int64_t gavrinTransId = 0;
  DESCRIBE(GooglePlayPurchaseComebackReceiveData, gavrinTransId)
};

struct GooglePlayPurchaseProductCompleteSendData {
  static constexpr int Method = 235;
  using Reply = struct GooglePlayPurchaseProductCompleteReceiveData;
  GooglePlayPurchaseBillInfo bill;
  int32_t price = 0;
  DESCRIBE(GooglePlayPurchaseProductCompleteSendData, bill, price)
};

struct GooglePlayPurchaseProductCompleteReceiveData {
  PurchaseCompleteInfo comp;
  std::vector<PurchaseShopLineupOneInfo> lineup_info;
  DESCRIBE(GooglePlayPurchaseProductCompleteReceiveData, comp, lineup_info)
};

// Has the same fields as the App Store cancel but id 236 instead of 232, so the record has to be
// chosen by the store where the purchase began.
struct GooglePlayPurchaseCancelSendData {
  static constexpr int Method = 236;
  using Reply = struct GooglePlayPurchaseCancelReceiveData;
  int64_t gavrinTransId = 0;
  std::string failure_reason;
  DESCRIBE(GooglePlayPurchaseCancelSendData, gavrinTransId, failure_reason)
};

struct GooglePlayPurchaseCancelReceiveData {
  DESCRIBE(GooglePlayPurchaseCancelReceiveData)
};

struct GooglePlayPurchaseProductRestoreSendData {
  static constexpr int Method = 237;
  using Reply = struct GooglePlayPurchaseProductRestoreReceiveData;
  std::vector<GooglePlayPurchaseBillInfo> bill;
  // Matched with bill by position: for two bills, price[1] goes with bill[1]. The record doesn't
  // compare the lengths, so add to both vectors together.
  std::vector<int32_t> price;
  DESCRIBE(GooglePlayPurchaseProductRestoreSendData, bill, price)
};

struct GooglePlayPurchaseProductRestoreReceiveData {
  std::vector<int32_t> res_codes;
  std::vector<std::string> token;
  // Comes once for the whole batch, however many bills were sent, while the codes and tokens are
  // lists.
  MonthryPurchaseInfo monthry_purchase;
  DESCRIBE(GooglePlayPurchaseProductRestoreReceiveData, res_codes, token, monthry_purchase)
};

// BuyPurchaseItem has the same fields in both directions, so ids 238 and 239 alone tell the two
// apart. Neither request states a price, unlike those that buy from a shop.
struct BuyPaypointItemSendData {
  static constexpr int Method = 238;
  using Reply = struct BuyPaypointItemReceiveData;
  int32_t purchase_shop_lineupid = 0;
  DESCRIBE(BuyPaypointItemSendData, purchase_shop_lineupid)
};

struct BuyPaypointItemReceiveData {
  std::vector<PurchaseShopLineupOneInfo> lineup_info;
  DESCRIBE(BuyPaypointItemReceiveData, lineup_info)
};

struct BuyPurchaseItemSendData {
  static constexpr int Method = 239;
  using Reply = struct BuyPurchaseItemReceiveData;
  int32_t purchase_shop_lineupid = 0;
  DESCRIBE(BuyPurchaseItemSendData, purchase_shop_lineupid)
};

struct BuyPurchaseItemReceiveData {
  std::vector<PurchaseShopLineupOneInfo> lineup_info;
  DESCRIBE(BuyPurchaseItemReceiveData, lineup_info)
};

struct GetPayPointHistorySendData {
  static constexpr int Method = 240;
  using Reply = struct GetPayPointHistoryReceiveData;
  DESCRIBE(GetPayPointHistorySendData)
};

struct GetPayPointHistoryReceiveData {
  // Deposits and payments have the same element type, so the compiler won't notice if the two
  // lists are swapped.
  std::vector<PayPointHistoryInfo> deposit_historys;
  std::vector<PayPointHistoryInfo> payment_historys;
  int32_t history_max = 0;
  std::vector<cache::CesaLimitCache> cesalimits;
  DESCRIBE(GetPayPointHistoryReceiveData, deposit_historys, payment_historys, history_max, cesalimits)
};

struct GetShopListSendData {
  // Ids 241 to 252 don't occur in this header; renumbering to close the gap would break the match
  // with the method table.
  static constexpr int Method = 253;
  using Reply = struct GetShopListReceiveData;
  DESCRIBE(GetShopListSendData)
};

struct GetShopListReceiveData {
  // The two kinds of shop stay apart in later replies: UpdateShop and BuyShopLineups return one
  // ShopInfo, BuyShopLineupQuantity one ShopQuantityInfo, so each can replace an entry of the
  // matching list.
  std::vector<ShopInfo> shop_info_list;
  std::vector<ShopQuantityInfo> quantity_shop_info_list;
  DESCRIBE(GetShopListReceiveData, shop_info_list, quantity_shop_info_list)
};

struct BuyShopLineupLimitBreakSendData {
  static constexpr int Method = 254;
  using Reply = struct BuyShopLineupLimitBreakReceiveData;
  int32_t shopid = 0;
  int32_t cardid = 0;
  int32_t num = 0;
  int32_t total_price = 0;
  DESCRIBE(BuyShopLineupLimitBreakSendData, shopid, cardid, num, total_price)
};

// Nothing comes back about the shop or the card, so a client has to refresh what it shows of them
// by other means.
struct BuyShopLineupLimitBreakReceiveData {
  DESCRIBE(BuyShopLineupLimitBreakReceiveData)
};

struct UpdateShopSendData {
  static constexpr int Method = 255;
  using Reply = struct UpdateShopReceiveData;
  int32_t shopid = 0;
  int32_t cost = 0;
  DESCRIBE(UpdateShopSendData, shopid, cost)
};

struct UpdateShopReceiveData {
  ShopInfo shop_info;
  DESCRIBE(UpdateShopReceiveData, shop_info)
};

struct BuyShopLineupsSendData {
  static constexpr int Method = 256;
  using Reply = struct BuyShopLineupsReceiveData;
  int32_t shopid = 0;
  int32_t update_idx = 0;
  // Matched with buy_nums by position: {0, 2} with {1, 3} asks for one of lineup 0 and three of
  // lineup 2. At 100 and 50 each, total_price is 100 + 150 = 250. These are places rather than
  // ids, so take them from the ShopInfo held now; UpdateShop returns a new one, in which a place
  // may mean something else.
  std::vector<int32_t> lineup_idxs;
  std::vector<int32_t> buy_nums;
  int32_t total_price = 0;
  DESCRIBE(BuyShopLineupsSendData, shopid, update_idx, lineup_idxs, buy_nums, total_price)
};

struct BuyShopLineupsReceiveData {
  ShopInfo shop_info;
  DESCRIBE(BuyShopLineupsReceiveData, shop_info)
};

struct BuyShopLineupQuantitySendData {
  static constexpr int Method = 257;
  using Reply = struct BuyShopLineupQuantityReceiveData;
  // An id this time, not a place in a shop's list, and no shopid goes with it; one request buys
  // from one lineup.
  int32_t lineupid = 0;
  int32_t buy_num = 0;
  int32_t total_price = 0;
  DESCRIBE(BuyShopLineupQuantitySendData, lineupid, buy_num, total_price)
};

struct BuyShopLineupQuantityReceiveData {
  ShopQuantityInfo quantity_shop_info;
  DESCRIBE(BuyShopLineupQuantityReceiveData, quantity_shop_info)
};

} // namespace proto
