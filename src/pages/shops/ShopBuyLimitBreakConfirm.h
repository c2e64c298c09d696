#pragma once

#include <vector>

#include "pages/shops/ShopBuyDialog.h"

class Icon;

// Exchanges pieces of one card, all at the price that they have now.
class ShopBuyLimitBreakConfirm : public ShopBuyDialog {
 public:
  engine::Ref<Icon> itemIcon;
  engine::Ref<Icon> itemIconNow; // beside what they have
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_AfterNum;
  engine::Ref<engine::Text> txt_Price;
  engine::Ref<engine::Text> txt_ItemPriceNum;
  engine::Ref<engine::Text> txt_Quantity;
  engine::Ref<engine::Text> txt_TotalPrice;
  engine::Ref<engine::Text> txt_Piece; // the money
  engine::Ref<engine::Text> txt_AfterPiece;
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<ImageEx> img_Money;
  engine::Ref<ImageEx> img_Total;
  engine::Ref<ImageEx> img_Price;

  void OnQuery(PageEvent& ev) override;

  COMPONENT_CLASS(ShopBuyLimitBreakConfirm, ShopBuyDialog)

 private:
  void ShowWare() override;
  void ShowCount() override;
};

// The page of their prices is opened with the money that pays them.
struct LimitBreakPrices {
  RewardType money{};
};

// What the pieces of a card cost, step by step.
class ShopBuyLimitBreakCost : public Page {
 public:
  std::vector<engine::Ref<engine::Text>> txt_Left; // the first and the last piece at that price
  std::vector<engine::Ref<engine::Text>> txt_Right;
  std::vector<engine::Ref<engine::Text>> txt_Price;
  std::vector<engine::Ref<ImageEx>> img_Icon;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ShopBuyLimitBreakCost, Page)
};
