#pragma once

#include "game/shops/PurchaseShopStart.h"
#include "shared/dialogs/CommonMessage.h"

// The player may buy now: they go on to the shop, or with the offer that they came from.
class PurchaseShopAgeVerificationCompleted : public CommonMessage {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT(PurchaseShopAgeVerificationCompleted, CommonMessage)

 private:
  PurchaseShopStart shop_;
};
