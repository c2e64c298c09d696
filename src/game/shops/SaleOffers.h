#pragma once

namespace proto {
struct PurchaseShopLineupOneInfo;
}

// Offers that home shows by themselves. The player may have enough of one for the day.
namespace PurchaseShopLineupOneInfoEx {

bool IsShowSaleInfomation(const proto::PurchaseShopLineupOneInfo& lineup_info);
void RegistSaleInfomationShowTime(const proto::PurchaseShopLineupOneInfo& lineup_info); // enough for today

} // namespace PurchaseShopLineupOneInfoEx
