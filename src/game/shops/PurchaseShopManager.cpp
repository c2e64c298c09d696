#include "game/shops/PurchaseShopManager.h"

#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Shops.h"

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
