/*
 * Names the shop and purchase tables, and finds a shop by its type and purchase flag instead of
 * its key.
 */
#include "data/tables/ShopTables.h"

namespace {

const TableClass<ShopContainer> shops("shop");
const TableClass<PurchaseItemContainer> purchaseItems("purchaseitem");
const TableClass<PurchaseItemEffectGroupContainer> purchaseItemEffects("purchaseitemeffectgroup");
const TableClass<PurchaseShopTabContainer> purchaseShopTabs("purchaseshoptab");

} // namespace

Found<ShopRow> ShopContainerEx::GetShop(const ShopContainer* shop, ShopType shop_type, int32_t purchaseFlag) {
  if (!shop) return nullptr;
  for (const ShopRow& row : shop->items) {
    // The rows are sorted by key, so the first match has the smallest.
    if (row.shopType == shop_type && row.isPurchase == purchaseFlag) return &row;
  }
  return nullptr;
}
