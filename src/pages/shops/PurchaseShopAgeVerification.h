#pragma once

#include <optional>
#include <vector>

#include "game/shops/PurchaseShopStart.h"
#include "ui/navigation/Page.h"

// Asks for the year and month of birth, before the first purchase: by that the player may spend so much a month. The
// next page lets them look at it once more, and registers it.
class PurchaseShopAgeVerification : public Page {
 public:
  engine::Ref<InputFieldEx> ageInput; // four digits and two
  engine::Ref<ButtonEx> btn_Registration;
  std::vector<engine::Ref<engine::Text>> txt_CesalimitAge;
  std::vector<engine::Ref<engine::Text>> txt_CesalimitMoney;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopAgeVerification, Page)

 private:
  std::optional<BirthMonth> Typed() const; // nothing until it is a month that has passed

  PurchaseShopStart shop_;
  engine::Connection typed_;
};
