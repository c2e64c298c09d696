#pragma once

#include <vector>

#include "pages/shops/ShopBuyDialog.h"

class Icon;

// Buys pieces that break a card's limit and get dearer the more of them were bought. All steps of the price are listed.
class ShopBuyQuantityConfirm : public ShopBuyDialog {
 public:
  struct BuyMaxCountList {
    engine::Ref<engine::SceneObject> go_ListItem;
    engine::Ref<Icon> cmp_ItemNum;
    engine::Ref<engine::Text> txt_Num;
    engine::Ref<engine::Text> txt_BuyMinNum;
    engine::Ref<engine::Text> txt_BuyMaxNum;
    engine::Ref<ImageEx> img_Price;
    engine::Ref<engine::Text> txt_price;
    DESCRIBED_IN_SOURCE(BuyMaxCountList)
  };

  engine::Ref<Icon> cmp_Item;
  engine::Ref<Icon> cmp_ItemNum; // beside what they have
  engine::Ref<engine::Text> txt_BuyItemType;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_NeedNum;
  engine::Ref<engine::Text> txt_BuyCountMax;
  engine::Ref<engine::Text> txt_TotalNum;
  engine::Ref<engine::Text> txt_NowMoney;
  engine::Ref<engine::Text> txt_TotalMoney;
  engine::Ref<engine::Text> txt_Info;
  engine::Ref<engine::Text> txt_Warning;
  engine::Ref<engine::Text> go_BuyLimitOver; // the card has all that it needs then
  engine::Ref<ImageEx> img_Money;
  engine::Ref<ImageEx> img_Price;
  std::vector<BuyMaxCountList> list_BuyMaxCount;

  COMPONENT_CLASS(ShopBuyQuantityConfirm, ShopBuyDialog)

 private:
  void ShowWare() override;
  void ShowCount() override;
  void ShowSteps();
};
