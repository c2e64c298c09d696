#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"

namespace proto {
struct PurchaseShopLineupOneInfo;
}

// What the page that explains goods of the shop for real money is filled with, as JSON. Its script knows these names.
struct PurchaseShopReplace {
  struct PurchaseItemInfo {
    std::string name;
    int32_t num = 0;
    DESCRIBE(PurchaseItemInfo, name, num)
  };
  using Items = std::vector<PurchaseItemInfo>;
  struct ProductInfo {
    int32_t price = 0;
    Items items;
    DESCRIBE(ProductInfo, price, items)
  };
  struct PaypointInfo {
    int32_t price = 0;
    int8_t is_free = 0;
    Items items;
    DESCRIBE(PaypointInfo, price, is_free, items)
  };
  struct PurchaseStepBonusItemInfo {
    int32_t step = 0;
    int32_t get_max = 0;
    Items items;
    DESCRIBE(PurchaseStepBonusItemInfo, step, get_max, items)
  };

  std::vector<ProductInfo> products;
  std::vector<PaypointInfo> paypoints;
  Items bonuses;
  std::vector<PurchaseStepBonusItemInfo> step_bonuses;

  // Empty for what no shop sells.
  static PurchaseShopReplace build(int32_t shopid);
  static PurchaseShopReplace build(const proto::PurchaseShopLineupOneInfo& lineup);
  DESCRIBE(PurchaseShopReplace, products, paypoints, bonuses, step_bonuses)

 private:
  void AddProducts(const proto::PurchaseShopLineupOneInfo& lineup);
  void AddBonuses(const proto::PurchaseShopLineupOneInfo& lineup);
};
