#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "shared/dialogs/CountStepper.h"
#include "ui/navigation/Page.h"

class Icon;
class ItemIcon;
struct ItemRow;
namespace proto {
struct UserItemInfo;
}

// How many of an item are sold, or exchanged where it breaks limits, and what that brings. Opened with the item as the
// event's id, and with the card that pieces belong to.
class ItemInventorySale : public Page {
 public:
  engine::Ref<engine::Text> txt_TitleText;
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_SaleText;
  engine::Ref<engine::Text> txt_SaleLabel;
  engine::Ref<engine::Text> txt_SaleButton;
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<Icon> cmp_HaveItemIcon;
  engine::Ref<engine::Text> txt_ItemNumBefore;
  engine::Ref<engine::Text> txt_ItemNumAfter;
  engine::Ref<engine::Text> txt_Price;
  engine::Ref<engine::Text> txt_PriceAmonunt;
  engine::Ref<engine::Text> txt_PriceTotal;
  engine::Ref<engine::Text> txt_MoneyNumBefore;
  engine::Ref<engine::Text> txt_MoneyNumAfter;
  std::vector<engine::Ref<ImageEx>> img_MoneyIcon;
  engine::Ref<ButtonEx> btn_ResetButton;
  engine::Ref<ButtonEx> btn_MinusButton;
  engine::Ref<ButtonEx> btn_PlusButton;
  engine::Ref<ButtonEx> btn_MaxButton;
  engine::Ref<engine::InputField> txt_InputNum;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ItemInventorySale, Page)

 private:
  // What is gained, and how much of it the player can hold.
  struct Currency {
    int64_t before = 0;
    int64_t unit = 0; // for one item
    int64_t maximum = 0;
  };

  void ShowItem();
  Currency FindCurrency() const;
  int32_t HighestCount() const;
  void ShowCount();
  bool Sell(PageEvent& ev);

  const ItemRow* item_ = nullptr;
  std::shared_ptr<proto::UserItemInfo> itemInfo_;
  bool isLimitBreak_ = false;
  Currency currency_;
  CountStepper count_;
  engine::Connection typed_;
};
