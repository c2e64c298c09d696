#pragma once

#include <cstdint>
#include <string>

#include "data/tables/ShopTables.h"
#include "records/enums/Users.h"

namespace proto {
struct ShopQuantityLineupDealInfo;
struct ShopQuantityLineupInfo;
} // namespace proto

// The kinds of shops as the server numbers them: the order of their tabs.
enum class SHOP_TYPE : int32_t {
  None,
  Limited,
  Normal,
  Coop,
  Arena,
  Guild,
  LimitBreak,
  Competition,
  EventPoint,
  Event,
  RecaptureBattle,
  PurchaseEventPoint,
};

// What the kinds of shops have of their own.
namespace ShopUtility {

SHOP_TYPE ConvShopType2SHOPTYPE(const ShopRow& shop); // None for those that have no tab
bool HasTab(const ShopRow& shop);                     // of its own
std::string TabName(const ShopRow& shop);
TutorialType GetTutorialType(ShopType type); // that opens it
// Its wares may get dearer with each purchase. The others have a line-up that begins anew.
bool IsQuantityShop(ShopType type);
// Its wares are there for some days, and cost points that count only then.
bool IsEventShop(ShopType type);

// What the event "Tab" names a shop by.
int32_t GetShopTabButtonEventID(const ShopRow& shop);
int32_t GetShopID(int32_t eventId);

// The step of its price that counts now: the first one that wasn't all bought, or the last one. Null without any.
const proto::ShopQuantityLineupDealInfo* NowQuantityLineupDealInfo(const proto::ShopQuantityLineupInfo& lineup);

std::string MoneyName(RewardType money, int32_t param);
// How much of a reward the player can hold.
int64_t GetMaxPossessions(RewardType type);
bool IsTruncate(RewardType type); // what is above that is lost; the present box takes it of others
// Says that so many don't fit, or didn't when they were bought; empty for none.
std::string OverWarning(RewardType type, int64_t excess, bool isBought);

} // namespace ShopUtility
