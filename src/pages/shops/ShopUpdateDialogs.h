#pragma once

#include "ui/navigation/Page.h"

// Asks before all wares of the shop are changed for others.
class ShopUpdateDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_Message;

  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ShopUpdateDialog, Page)
};

// For the shop's money.
class ShopResetConfirm : public ShopUpdateDialog {
 public:
  engine::Ref<engine::Text> txt_NowMoney;
  engine::Ref<engine::Text> txt_AfterMoney;
  engine::Ref<ImageEx> img_MoneyIcon;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ShopResetConfirm, ShopUpdateDialog)
};

// In the limited shop, for points that come back with time.
class ShopLimitedUpdate : public ShopUpdateDialog {
 public:
  engine::Ref<engine::Text> txt_PointNum;
  engine::Ref<engine::Text> txt_PointAfterNum;
  engine::Ref<engine::RectTransform> img_GaugeDrop;
  engine::Ref<engine::RectTransform> img_GaugeBody;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ShopLimitedUpdate, ShopUpdateDialog)
};
