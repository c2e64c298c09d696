#include "game/shops/PurchaseShopManager.h"

#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Shops.h"
#include "ui/navigation/PageManager.h"

bool PurchaseShopManager::isAgeVerified() const {
  return check_ && check_->monthry_purchase.max_currency >= 0;
}

void PurchaseShopManager::SendCheck(const Done& success, const WarningCallback& warning) {
  SocialsvProtoGen::Send(proto::PurchaseCheckSendData(),
                         {this,
                          [this, success](std::shared_ptr<proto::PurchaseCheckReceiveData> reply) {
                            check_ = std::move(reply);
                            success();
                          }},
                         warning);
}

void PurchaseShopManager::OpenPurchaseShop(const Done& cb,
                                           const engine::Callback<void(int64_t error_code)>& cb_warning) {
  const engine::Hold blocker = PageManager::instance()->HoldBlocker(); // until the server has answered
  const auto open = [this, cb, blocker] {
    if (!GameManager::instance()->isHomeReturnOpen()) {
      PageManager::instance()->headerContext->Change(isAgeVerified() ? "PurchaseShopTop"
                                                                     : "PurchaseShopAgeVerification");
    }
    cb();
  };
  const auto warn = [cb_warning, blocker](int64_t error_code, const std::string&) { cb_warning(error_code); };
  SendCheck({this, open}, {this, warn});
}
