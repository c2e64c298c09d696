#pragma once

#include "ui/navigation/Page.h"

class Icon;

// The ware was bought: what the player had, and what they have now.
class ShopBought : public Page {
 public:
  engine::Ref<engine::Text> txt_Message;
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<engine::SceneObject> go_Have; // where it can be counted
  engine::Ref<Icon> img_ItemNumIcon;
  engine::Ref<engine::Text> txt_NowNum;
  engine::Ref<engine::Text> txt_AfterNum;
  engine::Ref<ImageEx> img_Money;
  engine::Ref<engine::Text> txt_MoneyName;
  engine::Ref<engine::Text> txt_NowMoney;
  engine::Ref<engine::Text> txt_AfterMoney;
  engine::Ref<engine::SceneObject> go_OverWarning;
  engine::Ref<engine::Text> txt_OverWarning;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ShopBought, Page)
};
