#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/data/Shops.h"

namespace proto {
struct PurchaseCheckReceiveData;
}

// The shop for real money. Start-up adds it to the main object.
class PurchaseShopManager : public ComponentSingleton<PurchaseShopManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t error_code, const std::string& error_string)>;

  // One thing to buy.
  struct LineupData {
    proto::PurchaseShopLineupOneInfo info;

    int32_t GetPrice() const { return info.paypoint_product.empty() ? 0 : info.paypoint_product[0].paypoint_num; }
    int32_t GetBuyMax() const { return info.num_max.empty() ? 0 : info.num_max[0]; }
    bool isHideDeadLine() const { return !info.is_hide_deadline.empty() && info.is_hide_deadline[0] == 1; }
    std::string Deadline() const { return ""; }
  };
  std::vector<std::shared_ptr<LineupData>> purchaseItemList; // for real money
  std::vector<std::shared_ptr<LineupData>> paypointItemList; // for the points that real money buys

  // The player has told when he was born: by that he may spend so much a month.
  bool isAgeVerified() const;
  // Before the shop opens.
  void SendCheck(const Done& success, const WarningCallback& warning);

  // Opens the shop once the server has been asked; before the first time the player tells his age.
  void OpenPurchaseShop(const Done& cb, const engine::Callback<void(int64_t error_code)>& cb_warning);

  COMPONENT(PurchaseShopManager, ComponentSingleton<PurchaseShopManager>)

 private:
  std::shared_ptr<const proto::PurchaseCheckReceiveData> check_; // null until the first one
};
