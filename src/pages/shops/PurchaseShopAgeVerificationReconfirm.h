#pragma once

#include "game/shops/PurchaseShopStart.h"
#include "ui/navigation/Page.h"

// Shows the month of birth with what follows from it, and registers it for good.
class PurchaseShopAgeVerificationReconfirm : public Page {
 public:
  engine::Ref<engine::Text> txt_BirthText;
  engine::Ref<engine::Text> txt_AgeText;
  engine::Ref<engine::Text> txt_LimitText;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopAgeVerificationReconfirm, Page)

 private:
  BirthMonth birth_;
};
