#include "game/shops/SaleOffers.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "engine/text/Numbers.h"
#include "game/shops/PurchaseShopManager.h"

namespace {

// Holds when the player had enough, in seconds since 1970.
std::string KeyOf(const proto::PurchaseShopLineupOneInfo& lineup) {
  return "sale_" + std::to_string(lineup.id);
}

} // namespace

// Who has yet to tell their age learns then whether they may buy it; who has too few gems is led to more of them.
bool PurchaseShopLineupOneInfoEx::IsShowSaleInfomation(const proto::PurchaseShopLineupOneInfo& lineup_info) {
  const bool isClosed = !lineup_info.is_close.empty() && lineup_info.is_close[0] == 1;
  if (isClosed || (lineup_info.purchase_product.empty() && lineup_info.paypoint_product.empty())) return false;
  const auto closed = engine::ParseInt<int64_t>(PlayerPrefsWrapper::GetString(KeyOf(lineup_info)));
  if (closed && SvTime::IsSameDateToday(UnixTime::FromUnixTime(*closed))) return false;
  if (!lineup_info.schedule.empty() && !ScheduleSimpleEx::Available(lineup_info.schedule[0])) return false;
  const auto shop = PurchaseShopManager::instance();
  if (!shop || !shop->isAgeVerified() || lineup_info.purchase_product.empty()) return true;
  return shop->CheckBuy(lineup_info.purchase_product[0]).empty();
}

void PurchaseShopLineupOneInfoEx::RegistSaleInfomationShowTime(const proto::PurchaseShopLineupOneInfo& lineup_info) {
  PlayerPrefsWrapper::SetString(KeyOf(lineup_info), std::to_string(UnixTime::Now()));
}
