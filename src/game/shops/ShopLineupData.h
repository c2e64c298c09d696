#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/data/Shops.h"

struct ItemRow;
struct LimitBreakItemData;

// One ware on a shelf, as it was when the list was made.
struct ShopLineupData {
  int32_t index = -1;             // its place in the server's list
  cache::ShopLineupDealInfo info; // what it costs now, and how often it can be bought at that price
  const ItemRow* item = nullptr;  // null for what is no item
  std::string name;
  RewardType money{};
  int32_t moneyParam = 0;
  int64_t haveNum = -1;  // -1 where that can't be counted
  bool is_limit = false; // the player can't use or hold any more of it
  bool isBuyCart = true; // chosen in the cart's dialog

  // Looks at what the player has.
  static std::shared_ptr<ShopLineupData> Of(int32_t index, const cache::ShopLineupDealInfo& deal, RewardType money,
                                            int32_t moneyParam);

  bool isStamp() const { return info.reward.type == RewardType::Stamp; }
  // The card that it breaks the limits of; 0 for all else.
  int32_t cardID() const;
  LimitBreakItemData Piece() const; // as lists of such pieces sort and filter them

  bool IsUnlimited() const { return info.buy_count_max < 1; }
  bool IsSoldOut() const { return !IsUnlimited() && info.remain_buy_count < 1; }
  bool CanBuy(int64_t money) const { return !is_limit && !IsSoldOut() && info.need_price <= money; }
  // At the price that it has now: no more than is left, and than the player can use and hold.
  int32_t MostWanted() const;
  int32_t MostAtOnce() const; // of these, what they can pay
  // Says that not all fits when so many are bought, or what didn't once they are; empty when all does.
  std::string OverWarning(int32_t num, bool isBought) const;
  int64_t GetNowMoney() const; // what the player has to pay with
  std::string MoneyName() const;
  std::string LackMoneyText() const; // says that it isn't enough
};

using ShopLineup = std::vector<std::shared_ptr<ShopLineupData>>;
