#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/ShopTables.h"
#include "engine/text/DateTime.h"
#include "records/data/Shops.h"

enum class PurchaseShopType : int32_t { None, Purchase, Paypoint };

// One thing that the shop for real money sells, for money or for the points that money buys. Rows and dialogs show it;
// whoever has bought it finds it with the server's new record.
struct PurchaseLineup {
  proto::PurchaseShopLineupOneInfo info;
  int32_t buyCount = -1;       // left; -1 without a limit
  engine::TimeSpan remainTime; // until it ends

  PurchaseShopType shopType() const;
  bool isPurchaseType() const { return shopType() == PurchaseShopType::Purchase; }
  bool isPaypointType() const { return shopType() == PurchaseShopType::Paypoint; }
  std::string GetProductId() const;
  int32_t GetPrice() const;
  const std::vector<cache::RewardSimple>& Rewards() const; // of what is paid for

  int64_t scheduleEnd() const; // 0 without an end
  bool isSoldOut() const { return buyCount == 0; }
  int32_t UpdateBuyCount(); // from the record
  int32_t GetBuyMax() const { return info.num_max.empty() ? 0 : info.num_max[0]; }
  bool isInfo() const { return !info.is_info.empty(); } // a web page tells more
  PurchaseShopBargainType isBargain() const;
  bool isHideDeadLine() const { return !info.is_hide_deadline.empty() && info.is_hide_deadline[0] == 1; }
  PurchaseDeadlineShowType deadlineShowType() const;
  // Until when it is sold, or when it can be bought anew: one of them is empty, and both without an end.
  std::string BuyLimitTime() const;
  std::string RemainResetTime() const;
  std::string Deadline() const { return BuyLimitTime() + RemainResetTime(); }

  // Passes are purchase items among the rewards. Null when it is none of that kind.
  const PurchaseItemRow* GetSelectPassData(SeasonPassType seasonPassType) const;
  SeasonPassType GetSeasonPassType() const;
  const PurchaseItemRow* GetLimitedPassData() const;
  bool IsLimitedPass() const { return GetLimitedPassData() != nullptr; }
  bool IsSeasonPass() const;
  bool IsPassItem() const { return IsSeasonPass() || IsLimitedPass(); }

  // When the purchases of a player come back.
  int32_t PointNextTime() const; // in days
  std::string CountDown() const;
};
