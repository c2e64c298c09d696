/*
 * Maps shops to what the screens need to know of them: their tab, tutorial, kind of sale, current
 * price step and limits of possession. The functions keep no state; they work from the row or type
 * they are given, and the limits also from the server's constants. The tab functions all rest on
 * ConvShopType2SHOPTYPE, whose numbers go into both the text index and the tab's event ID. Before
 * those constants are there, nothing is truncated and the limit is the largest 32-bit number.
 */
#include "game/shops/ShopUtility.h"

#include <algorithm>
#include <limits>

#include "data/player/ServerConstants.h"
#include "data/tables/MoneyLimit.h"
#include "data/tables/TextTables.h"
#include "game/rewards/RewardManager.h"
#include "records/data/Shops.h"
#include "records/player/ServerConst.h"

namespace {

// Room for shop keys below each tab number. Keys must stay under this value, or GetShopID can't
// get them back.
constexpr int32_t TAB_ID_SHOP_TYPE_NUM = 1000000;

} // namespace

SHOP_TYPE ShopUtility::ConvShopType2SHOPTYPE(const ShopRow& shop) {
  switch (shop.shopType) {
    case ShopType::Normal:
      return SHOP_TYPE::Normal;
    case ShopType::LimitBreak:
      return SHOP_TYPE::LimitBreak;
    case ShopType::Limited:
      return SHOP_TYPE::Limited;
    case ShopType::Arena:
      return SHOP_TYPE::Arena;
    case ShopType::Guild:
      return SHOP_TYPE::Guild;
    case ShopType::Competition:
      return SHOP_TYPE::Competition;
    case ShopType::Coop:
      return SHOP_TYPE::Coop;
    case ShopType::Event:
      return SHOP_TYPE::Event;
    case ShopType::RecaptureBattle:
      return SHOP_TYPE::RecaptureBattle;
    case ShopType::EventPoint:
      // One shop type becomes two kinds here, which is why the whole row is needed and not just
      // its type.
      return shop.isPurchase == 1 ? SHOP_TYPE::PurchaseEventPoint : SHOP_TYPE::EventPoint;
    default:
      return SHOP_TYPE::None;
  }
}

// The second stall of an event lies behind the tab of the first.
bool ShopUtility::HasTab(const ShopRow& shop) {
  return shop.isPurchase != 1 && ConvShopType2SHOPTYPE(shop) != SHOP_TYPE::None;
}

std::string ShopUtility::TabName(const ShopRow& shop) {
  // The texts count from 0 and the kinds from 1: Limited is 1 and takes text 0. None would ask for
  // -1, so check HasTab first.
  return Words("shop_tab", int32_t(ConvShopType2SHOPTYPE(shop)) - 1);
}

TutorialType ShopUtility::GetTutorialType(ShopType type) {
  switch (type) {
    case ShopType::Arena:
    case ShopType::ArenaTrinity:
      return TutorialType::Arena;
    case ShopType::Guild:
      return TutorialType::Guild;
    case ShopType::Competition:
      return TutorialType::Competition;
    case ShopType::Coop:
      return TutorialType::Coop;
    case ShopType::RecaptureBattle:
    case ShopType::EventPoint:
      return TutorialType::Event;
    default:
      return TutorialType::None;
  }
}

bool ShopUtility::IsQuantityShop(ShopType type) {
  switch (type) {
    case ShopType::Guild:
    case ShopType::GuildBattle:
    case ShopType::Competition:
    case ShopType::Republish:
    case ShopType::Event:
    case ShopType::RecaptureBattle:
      return true;
    default:
      return false;
  }
}

bool ShopUtility::IsEventShop(ShopType type) {
  return type == ShopType::EventPoint || type == ShopType::Event;
}

int32_t ShopUtility::GetShopTabButtonEventID(const ShopRow& shop) {
  // Kind and key share one number: a Limited shop, kind 1, with key 12 gives 1000012, and
  // GetShopID takes the remainder, 12.
  return int32_t(ConvShopType2SHOPTYPE(shop)) * TAB_ID_SHOP_TYPE_NUM + shop.key;
}

int32_t ShopUtility::GetShopID(int32_t eventId) {
  return eventId % TAB_ID_SHOP_TYPE_NUM;
}

const proto::ShopQuantityLineupDealInfo* ShopUtility::NowQuantityLineupDealInfo(
    const proto::ShopQuantityLineupInfo& lineup) {
  if (lineup.deals.empty()) return nullptr;
  // Each buy_count_max is compared with the total of purchases, so the steps are cumulative and
  // must stand in rising order. With steps up to 5 and 10, a total of 4 finds the first, 5 the
  // second, and 10 falls back to the last. The pointer leads into the lineup and is valid no
  // longer than its deals.
  const auto step =
      std::ranges::find_if(lineup.deals, [&](const auto& deal) { return deal.buy_count_max > lineup.buy_total; });
  return step != lineup.deals.end() ? &*step : &lineup.deals.back();
}

std::string ShopUtility::MoneyName(RewardType money, int32_t param) {
  return RewardManager::instance()->GetRewardName(cache::RewardSimple{.type = money, .param1 = param});
}

int64_t ShopUtility::GetMaxPossessions(RewardType type) {
  const auto* constants = ServerConstants();
  if (!constants) return std::numeric_limits<int32_t>::max();
  // Items have one common limit of their own; other types look theirs up in MoneyLimit.
  return type == RewardType::Item ? constants->inventory_item_max : MoneyLimit::Of(*constants, type).most;
}

bool ShopUtility::IsTruncate(RewardType type) {
  return ServerConstants() && MoneyLimit::Of(*ServerConstants(), type).isCut;
}

std::string ShopUtility::OverWarning(RewardType type, int64_t excess, bool isBought) {
  enum Text : int32_t { IntoPresentBox = 100, CoinsCut = 200, MoneyCut = 201, PiecesCut = 202, Bought = 100 };
  if (excess <= 0) return "";
  // Nothing is lost here, so the text needs no number. The two tables tell the time before the
  // purchase from the time after it.
  if (!IsTruncate(type)) return Words(isBought ? "shop_buy_atfer" : "shop_buy", IntoPresentBox);
  // Relies on the piece types lying next to each other in RewardType; a type put between these two
  // would get the text for pieces.
  const bool isPieces =
      type >= RewardType::MoneyLimitBreakPieceBattle && type <= RewardType::MoneyLimitBreakPieceAssistShopLimited;
  const Text text = type == RewardType::Money ? CoinsCut : isPieces ? PiecesCut : MoneyCut;
  // The texts for after the purchase lie 100 higher: coins that are cut take 200 before and 300
  // after.
  return Words("shop_buy", text + (isBought ? Bought : 0), excess);
}
