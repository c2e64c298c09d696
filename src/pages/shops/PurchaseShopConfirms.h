#pragma once

#include <string>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// Pages of the shop for real money that only tell something.

// When the player was born, and what they have spent this month.
class PurchaseShopShopConfirm : public Page {
 public:
  engine::Ref<engine::Text> txt_BirthInfoText;
  engine::Ref<engine::Text> txt_AgeText;
  engine::Ref<engine::Text> txt_PaidText;
  std::vector<engine::Ref<engine::Text>> txt_CesalimitAge;
  std::vector<engine::Ref<engine::Text>> txt_CesalimitMoney;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopShopConfirm, Page)
};

// A purchase would pass the month's limit.
class PurchaseShopBuyError : public Page {
 public:
  std::vector<engine::Ref<engine::Text>> txt_CesalimitAge;
  std::vector<engine::Ref<engine::Text>> txt_CesalimitMoney;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopBuyError, Page)
};

// All that a line-up gives, line by line. Its id is the event's.
class PurchaseShopBuyConfirm : public Page {
 public:
  engine::Ref<DynamicList> lst_RewardList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  std::vector<std::string> rewardListText;

  COMPONENT_CLASS(PurchaseShopBuyConfirm, Page)
};

class PurchaseShopBuyConfirmListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_RewardText;

  COMPONENT_CLASS(PurchaseShopBuyConfirmListItem, FilledListItem)
};

// The gems that were paid for, the others, and all together.
class PurchaseShopPossessionPayPoint : public Page {
 public:
  engine::Ref<engine::Text> txt_Paid;
  engine::Ref<engine::Text> txt_Free;
  engine::Ref<engine::Text> txt_Total;
  std::vector<engine::Ref<ImageEx>> img_MoneyIcon;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(PurchaseShopPossessionPayPoint, Page)
};
