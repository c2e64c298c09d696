#pragma once

#include "pages/shops/ShopBuyDialog.h"

class Icon;

// Buys a ware that always costs the same.
class ShopBuyConfirm : public ShopBuyDialog {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<engine::SceneObject> go_Have; // what they have, where that can be counted
  engine::Ref<Icon> img_ItemNumIcon;
  engine::Ref<engine::Text> txt_AfterNum;
  engine::Ref<ImageEx> img_MoneyNumIcon;
  engine::Ref<engine::Text> txt_NowMoney;
  engine::Ref<engine::Text> txt_AfterMoney;
  engine::Ref<engine::SceneObject> go_NumButtonBase;
  engine::Ref<engine::SceneObject> go_WarningLackPrice; // why none can be bought
  engine::Ref<engine::Text> txt_WarningLackPrice;
  engine::Ref<engine::SceneObject> go_OverWarning;
  engine::Ref<engine::Text> txt_OverWarning;

  COMPONENT_CLASS(ShopBuyConfirm, ShopBuyDialog)

 private:
  void ShowWare() override;
  void ShowCount() override;
};
